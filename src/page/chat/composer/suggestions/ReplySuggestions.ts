import { makeAutoObservable, runInAction } from 'mobx'
import { AsyncLock } from '../../../../core/AsyncLock'
import { background } from '../../../../core/background'
import type { Id } from '../../../../core/ids'
import { Latest } from '../../../../core/Latest'
import { createLog } from '../../../../core/log'
import { SECOND } from '../../../../core/time'
import { storage } from '../../../../native/files/storage'
import { storedJson } from '../../../../native/files/storedJson'
import type { ChatScreenModel } from '../../ChatScreenModel'
import { AutoResetFlag } from '../../turn/AutoResetFlag'
import type { Round } from '../../turn/Round'
import { isWritten, requestReplySuggestions } from './requestReplySuggestions'

const log = createLog('ReplySuggestions')

/** A role that hasn't answered by then won't. */
const LONGEST_WAIT = 30 * SECOND

/** What this part may ask of the home store. */
interface ReplySuggestionsHost {
  readonly model: ChatScreenModel
  readonly round: Pick<Round, 'replySuggestionRevision'>
  readonly connection: { getUserId(): Id | null }
}

interface StoredSuggestions {
  items: string[]
  selectedIndex: number
}

/** Whose suggestions they are: the first two elements of a context key, as text. */
const ownerOf = (contextKey: string): string => {
  const [userId, roleId] = JSON.parse(contextKey) as unknown[]
  return JSON.stringify([String(userId ?? ''), String(roleId ?? '')])
}
const storageKey = (owner: string) => `chat_reply_suggestions_v1:${owner}` as const

/**
 * Ready-made answers to the role's last words. They stand for a user and a role until the user says something, and
 * survive a restart.
 */
export class ReplySuggestions {
  readonly #chat: ReplySuggestionsHost
  readonly #loading = new Latest()
  readonly #wait: AutoResetFlag
  /** Reads, writes and removals run one after the other, so that none overtakes a removal. */
  readonly #storage = new AsyncLock()

  items: string[] = []
  selectedIndex = 0
  loading = false
  error = false
  /** What the items were loaded for; null when they are no answer to anything any more. */
  key: string | null = null
  /** The role is about to answer: suggestions would come too early. */
  waitingForReplySuggestion = false

  constructor(chat: ReplySuggestionsHost) {
    this.#chat = chat
    this.#wait = new AutoResetFlag(isWaiting => {
      this.waitingForReplySuggestion = isWaiting
    }, LONGEST_WAIT)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** User, role, session and reply: the panel loads again when one of them changes. */
  get contextKey() {
    const { currentRoleId, sessionId } = this.#chat.model
    const { replySuggestionRevision } = this.#chat.round
    return JSON.stringify([
      this.#chat.connection.getUserId(),
      currentRoleId,
      sessionId,
      replySuggestionRevision,
    ])
  }

  /** The role is about to answer: suggestions would come too early. */
  setWaiting(isWaiting: boolean) {
    this.#wait.set(isWaiting)
  }

  async load(contextKey: string): Promise<void> {
    const owner = ownerOf(contextKey)
    const isSameOwner = this.key !== null && ownerOf(this.key) === owner
    this.key = contextKey
    // What stands there is still good: only the user's own words make it stale.
    if (isSameOwner && (this.loading || this.items.length)) return
    this.items = []
    this.selectedIndex = 0
    this.loading = true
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
      runInAction(() => {
        this.error = true
        this.loading = false
      })
    }
  }

  #show({ items, selectedIndex }: StoredSuggestions) {
    this.items = items
    this.selectedIndex = items[selectedIndex] === undefined ? 0 : selectedIndex
    this.loading = false
  }

  /** The user has said something: what was suggested answers words of the past. */
  invalidate() {
    const owner = ownerOf(this.contextKey)
    if (this.key !== null && ownerOf(this.key) === owner) {
      this.#loading.cancel()
      this.key = null
      this.loading = false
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
