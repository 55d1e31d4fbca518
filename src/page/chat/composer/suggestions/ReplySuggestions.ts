import { makeAutoObservable, runInAction } from 'mobx'
import { AsyncLock } from '../../../../core/AsyncLock'
import { background } from '../../../../core/background'
import type { Id } from '../../../../core/ids'
import { LatestTask } from '../../../../core/LatestTask'
import { createLog } from '../../../../core/log'
import { SECOND } from '../../../../core/time'
import { storage } from '../../../../native/files/storage'
import { storedJson } from '../../../../native/files/storedJson'
import type { ChatVM } from '../../ChatVM'
import { AutoResetFlag } from '../../turn/AutoResetFlag'
import { isWritten, requestReplySuggestions } from './requestReplySuggestions'

const log = createLog('ReplySuggestions')

/** Time-out for the role's reply, after which suggestions are offered again. */
const REPLY_TIMEOUT = 30 * SECOND

interface StoredSuggestions {
  items: string[]
  selectedIndex: number
}

/** User and role of a context key, as text. */
const ownerOf = (contextKey: string): string => {
  const [userId, roleId] = JSON.parse(contextKey) as unknown[]
  return JSON.stringify([String(userId ?? ''), String(roleId ?? '')])
}
const storageKey = (owner: string) => `chat_reply_suggestions_v1:${owner}` as const

/**
 * Suggested replies to the role's last words. They are stored for each user and role until the user sends a message.
 */
export class ReplySuggestions {
  readonly #chat
  readonly #loading = new LatestTask()
  readonly #wait: AutoResetFlag
  /** Runs reads, writes and removals in order, so that a late write can't undo a removal. */
  readonly #storage = new AsyncLock()

  items: string[] = []
  selectedIndex = 0
  error = false
  /** The context for which `items` were loaded; null once they are outdated. */
  key: string | null = null
  /** The role is about to answer, so suggestions would be outdated at once. */
  waitingForReplySuggestion = false

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'round'>) {
    this.#chat = chat
    this.#wait = new AutoResetFlag(isWaiting => {
      this.waitingForReplySuggestion = isWaiting
    }, REPLY_TIMEOUT)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get loading() {
    return this.#loading.isRunning
  }

  /** Identifies user, role, session and reply: the panel loads again when one of them changes. */
  get contextKey() {
    const { currentRoleId, sessionId } = this.#chat.model
    const { replySuggestionRevision } = this.#chat.round
    return JSON.stringify([this.#chat.device.getUserId(), currentRoleId, sessionId, replySuggestionRevision])
  }

  /** Called when a reply is expected, and when it has begun or failed. */
  setWaiting(isWaiting: boolean) {
    this.#wait.set(isWaiting)
  }

  async load(contextKey: string): Promise<void> {
    const owner = ownerOf(contextKey)
    const isSameOwner = this.key !== null && ownerOf(this.key) === owner
    this.key = contextKey
    // Suggestions stay valid until the user sends a message.
    if (isSameOwner && (this.loading || this.items.length)) return
    this.items = []
    this.selectedIndex = 0
    this.error = false
    try {
      await this.#loading.run(
        async (_signal, wait) => {
          const stored = await wait(this.#read(owner))
          return stored ?? { items: await requestReplySuggestions(contextOf(contextKey)), selectedIndex: 0 }
        },
        found => {
          this.#show(found)
          const text = JSON.stringify(found)
          background(
            this.#storage.synchronized(() => storage.setItem(storageKey(owner), text)),
            'keep the suggestions',
          )
        },
      )
    } catch (error) {
      log.warn('no suggestions', { error })
      runInAction(() => (this.error = true))
    }
  }

  #show({ items, selectedIndex }: StoredSuggestions) {
    this.items = items
    this.selectedIndex = items[selectedIndex] === undefined ? 0 : selectedIndex
  }

  /** The user has sent a message: the suggestions are outdated. */
  invalidate() {
    const owner = ownerOf(this.contextKey)
    if (this.key !== null && ownerOf(this.key) === owner) {
      this.#loading.cancel()
      this.key = null
    }
    background(
      this.#storage.synchronized(() => storage.removeItem(storageKey(owner))),
      'forget the suggestions',
    )
  }

  async #read(owner: string): Promise<StoredSuggestions | undefined> {
    const stored = (await this.#storage.synchronized(() =>
      storedJson(storageKey(owner)),
    )) as StoredSuggestions | null
    return stored?.items?.length && isWritten(stored.items) ? stored : undefined
  }

  disconnected() {
    this.setWaiting(false)
  }

  end() {
    this.#loading.cancel()
    this.#wait.end()
  }
}

function contextOf(contextKey: string) {
  const [userId, roleId, conversationId] = JSON.parse(contextKey) as [Id, Id, string]
  return { userId, roleId, conversationId }
}
