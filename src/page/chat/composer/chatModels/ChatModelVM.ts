import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { MarketConfig } from '../../../../config/MarketConfig'
import { background } from '../../../../core/background'
import { Latest } from '../../../../core/Latest'
import { createLog } from '../../../../core/log'
import { storage } from '../../../../native/files/storage'
import { UserCenter } from '../../../../services/account/UserCenter'
import { ApiClient } from '../../../../services/requests/ApiClient'
import { toast } from '../../../../services/Toast'
import type { ChatScreenModel } from '../../ChatScreenModel'
import type { Connection } from '../../connection/Connection'
import { type ChatModelInfo, type ChatModelItem, serverDay } from './ChatModelInfo'
import { countText } from './ChatModelTexts'
import { ChatPasses } from './ChatPasses'

const log = createLog('ChatModelVM')

const storageKey = () => `chatModel:selected:${UserCenter.userId() || 'guest'}` as const

/** What this part may ask of the home store. */
interface ChatModelHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getToySn'>
}

/** Which model answers the user. Only abroad, and only for who is signed in. */
export class ChatModelVM {
  readonly #chat: ChatModelHost
  readonly #loading = new Latest()
  #answer?: Promise<void>
  /** The models that the user's pass covered when they were last asked for. */
  #unlimited = new Set<string>()

  info: ChatModelInfo | null = null
  /** The last question about the models had no answer. */
  hasFailed = false
  selectedModelId = ''
  readonly passes = new ChatPasses(this)

  constructor(chat: ChatModelHost) {
    this.#chat = chat
    makeAutoObservable(this, { info: observableRef, passes: false }, { autoBind: true })
  }

  /** The user may choose a model at all. */
  get isOffered() {
    return MarketConfig.isGlobal && this.#chat.model.isLoggedIn
  }

  get enabled() {
    return this.isOffered && this.info?.enabled === true && this.models.length > 0
  }

  get models(): ChatModelItem[] {
    return this.info?.models ?? []
  }

  /** A choice that is no longer offered gives way to the server's. */
  get selectedModel(): ChatModelItem | undefined {
    const find = (id?: string) => this.models.find(({ modelId }) => modelId === id)
    return find(this.selectedModelId) ?? find(this.info?.defaultModelId) ?? this.models[0]
  }

  // Loading

  /** Asks for models and passes. Who comes while it runs waits for the same answer; it never fails. */
  load(): Promise<void> {
    if (!MarketConfig.isGlobal || UserCenter.isNotLogin()) return Promise.resolve()
    if (!this.#answer || !this.#loading.isRunning) this.#answer = this.#ask()
    return this.#answer
  }

  /** What was asked before knows nothing of a pass that has just been bought. */
  loadAnew(): Promise<void> {
    this.#loading.cancel()
    return this.load()
  }

  /** The device that a pass is bought on. */
  getToySn() {
    return this.#chat.connection.getToySn()
  }

  async #ask() {
    this.hasFailed = false
    const before = this.selectedModelId
    try {
      await this.#loading.run(
        () =>
          Promise.all([
            ApiClient.doPostRequest<ChatModelInfo>('/api/badge/chatModel/info'),
            storage.getItem(storageKey()).catch(() => null),
          ]),
        ([{ data }, stored]) => {
          this.info = data ?? null
          // A choice that was made meanwhile is newer than the stored one.
          if (this.selectedModelId === before) this.selectedModelId = stored ?? ''
          this.selectedModelId = this.selectedModel?.modelId ?? ''
          this.#tellLostPass()
        },
      )
    } catch (error) {
      log.warn('chatModel load failed', { error })
      runInAction(() => {
        this.hasFailed = true
      })
    }
  }

  /** The chosen model costs diamonds again. */
  #tellLostPass() {
    const model = this.selectedModel
    if (model && !model.unlimited && this.#unlimited.has(model.modelId)) {
      const { name, diamondPerRound: price = 0 } = model
      toast(
        countText(price, 'chat.toast.your_chat_pass_has_expired', 'chat.text.your_chat_pass_has_expired', {
          model: name,
          price,
        }),
      )
    }
    this.#unlimited = new Set(this.models.filter(one => one.unlimited === true).map(one => one.modelId))
  }

  /** The model for the next round; nothing where nobody chooses. */
  listenModelId(): string | undefined {
    if (!this.enabled) return
    const { currentTier } = this.passes
    // The pass should be over: the server knows whether a newer one has taken its place.
    if (currentTier && serverDay() > currentTier.endDate) background(this.load(), 'ask about the pass')
    return this.selectedModel?.modelId
  }

  selectModel(modelId: string) {
    if (!this.models.some(model => model.modelId === modelId)) return
    this.selectedModelId = modelId
    background(storage.setItem(storageKey(), modelId), 'remember the model')
  }

  /** Another user, or none. */
  reset() {
    this.#loading.cancel()
    this.#unlimited = new Set()
    this.info = null
    this.hasFailed = false
    this.selectedModelId = ''
    this.passes.reset()
  }

  end() {
    this.#loading.cancel()
  }
}
