import { makeAutoObservable, observableRef, runInAction } from 'mobx'
import { MarketConfig } from '../../../../config/MarketConfig'
import { background } from '../../../../core/background'
import { LatestTask } from '../../../../core/LatestTask'
import { createLog } from '../../../../core/log'
import { parseJson } from '../../../../core/parseJson'
import { storage } from '../../../../native/files/storage'
import { UserCenter } from '../../../../services/account/UserCenter'
import { ApiClient } from '../../../../services/requests/ApiClient'
import { toast } from '../../../../services/Toast'
import type { ChatVM } from '../../ChatVM'
import { type ChatModelInfo, type ChatModelItem, serverDay } from './ChatModelInfo'
import { countText } from './ChatModelTexts'
import { ChatPasses } from './ChatPasses'

const log = createLog('ChatModelVM')

const storageKey = () => `chatModel:selected:${UserCenter.userId() || 'guest'}` as const
const unlimitedKey = () => `chatModel:unlimited:${UserCenter.userId()}` as const

/** Which chat model answers. Only signed-in users of the global market can choose. */
export class ChatModelVM {
  readonly #chat
  readonly #loading = new LatestTask()
  #answer?: Promise<void>
  /** Ids of the models that the user's pass included at the last request, which an earlier run may have made. */
  #unlimited?: readonly string[]
  /** The user's choice in this session: newer than the stored one, which a full phone doesn't replace. */
  #chosen?: string

  info: ChatModelInfo | null = null
  /** The last request failed. */
  hasFailed = false
  selectedModelId = ''
  readonly passes = new ChatPasses(this)

  constructor(chat: Pick<ChatVM, 'model'>) {
    this.#chat = chat
    makeAutoObservable(this, { info: observableRef }, { autoBind: true })
  }

  /** Whether the user may choose a model at all. */
  get isOffered() {
    return MarketConfig.isGlobal && this.#chat.model.isLoggedIn
  }

  get enabled() {
    return this.isOffered && this.info?.enabled === true && this.models.length > 0
  }

  get models(): ChatModelItem[] {
    return this.info?.models ?? []
  }

  /** Falls back to the server's default if the selected model is no longer offered. */
  get selectedModel(): ChatModelItem | undefined {
    const find = (id?: string) => this.models.find(({ modelId }) => modelId === id)
    return find(this.selectedModelId) ?? find(this.info?.defaultModelId) ?? this.models[0]
  }

  // Loading

  /** Loads models and passes. Never rejects; concurrent calls share one request. */
  load(): Promise<void> {
    if (!MarketConfig.isGlobal || UserCenter.isNotLogin()) return Promise.resolve()
    if (!this.#answer || !this.#loading.isRunning) this.#answer = this.#ask()
    return this.#answer
  }

  /** Cancels a running request, whose answer wouldn't include a pass bought since. */
  loadAnew(): Promise<void> {
    this.#loading.cancel()
    return this.load()
  }

  async #ask() {
    this.hasFailed = false
    try {
      await this.#loading.run(
        () =>
          Promise.all([
            ApiClient.query<ChatModelInfo>('/api/badge/chatModel/info'),
            storage.getItem(storageKey()).catch(() => null),
            storage.getItem(unlimitedKey()).catch(() => null),
          ]),
        ([{ data }, stored, unlimited]) => {
          const { info } = this
          this.info = data ?? null
          if (this.passes.isBehind()) {
            this.info = info
            return
          }
          this.#unlimited ??= (parseJson(unlimited) ?? []) as string[]
          this.selectedModelId = this.#chosen ?? stored ?? ''
          this.selectedModelId = this.selectedModel?.modelId ?? ''
          this.#tellLostPass()
        },
      )
    } catch (error) {
      log.warn('chatModel load failed', { error })
      runInAction(() => (this.hasFailed = true))
    }
  }

  /** Tells the user that the selected model costs diamonds again. */
  #tellLostPass() {
    const model = this.selectedModel
    if (model && !model.unlimited && this.#unlimited?.includes(model.modelId)) {
      const { name, diamondPerRound: price = 0 } = model
      toast(
        countText(price, 'chat.toast.your_chat_pass_has_expired', 'chat.text.your_chat_pass_has_expired', {
          model: name,
          price,
        }),
      )
    }
    const unlimited = this.models.filter(one => one.unlimited === true).map(one => one.modelId)
    if (String(unlimited) !== String(this.#unlimited))
      background(storage.setItem(unlimitedKey(), JSON.stringify(unlimited)), 'remember the pass')
    this.#unlimited = unlimited
  }

  /** The model for the next message; undefined if the user can't choose. */
  listenModelId(): string | undefined {
    if (!this.enabled) return
    const { currentTier } = this.passes
    // The current pass should have expired: asks the server whether it was renewed.
    if (currentTier && serverDay() > currentTier.endDate) background(this.load(), 'ask about the pass')
    return this.selectedModel?.modelId
  }

  selectModel(modelId: string) {
    if (!this.models.some(model => model.modelId === modelId)) return
    this.#chosen = modelId
    this.selectedModelId = modelId
    background(storage.setItem(storageKey(), modelId), 'remember the model')
  }

  end() {
    this.#loading.cancel()
    // A purchase without an answer still looks for its pass, perhaps in the next user's.
    this.#unlimited = []
    this.passes.end()
  }
}
