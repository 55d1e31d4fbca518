import { AsyncLock } from '../core/AsyncLock'
import { isRecord } from '../core/isRecord'
import { DAY } from '../core/time'
import { storage } from '../native/files/storage'
import { storedJson } from '../native/files/storedJson'
import type { StoredKey } from '../native/files/storedKeys'
import { uuid } from '../native/host/uuid'
import type { AnalyticsEvent } from './AnalyticsEvent'

/** An event that waits for the server. */
interface QueuedEvent {
  /** Id of the signed-in user; empty for a guest. */
  owner: string
  sessionId: string
  event: AnalyticsEvent
}

const OLDEST = 7 * DAY
const MOST = 300

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

const isQueued = (entry: unknown): entry is QueuedEvent =>
  isRecord(entry) &&
  typeof entry.owner === 'string' &&
  UUID.test(String(entry.sessionId)) &&
  isRecord(entry.event) &&
  UUID.test(String(entry.event.eventId)) &&
  typeof entry.event.occurredAtMs === 'number'

/**
 * The queue on disk, in which events wait for the server across restarts. Only the newest ones of the last days are
 * kept.
 */
export class EventQueue {
  readonly #keys: { queue: StoredKey; anonymousId: StoredKey }
  #entries: QueuedEvent[] = []
  #anonymousId = ''
  #loaded?: Promise<void>
  readonly #changes = new AsyncLock()

  constructor(keys: { queue: StoredKey; anonymousId: StoredKey }) {
    this.#keys = keys
  }

  get entries(): readonly QueuedEvent[] {
    return this.#entries
  }

  /** Id of this installation, created with the first event. */
  get anonymousId(): string {
    return this.#anonymousId
  }

  load(): Promise<void> {
    this.#loaded ??= this.#load()
    return this.#loaded
  }

  /** Updates the queue. Updates run one after the other, and each stores the whole queue. */
  change(update: (entries: QueuedEvent[]) => QueuedEvent[]): Promise<void> {
    return this.#changes.synchronized(async () => {
      await this.load()
      this.#entries = this.#recent(update(this.#entries))
      if (this.#entries.length && !this.#anonymousId) {
        this.#anonymousId = uuid()
        await storage.setItem(this.#keys.anonymousId, this.#anonymousId)
      }
      await storage.setItem(this.#keys.queue, JSON.stringify(this.#entries))
    })
  }

  async #load() {
    const [id, entries] = await Promise.all([
      storage.getItem(this.#keys.anonymousId).catch(() => null),
      storedJson(this.#keys.queue),
    ])
    if (id && UUID.test(id)) this.#anonymousId = id
    this.#entries = this.#recent(Array.isArray(entries) ? entries.filter(isQueued) : [])
  }

  #recent(entries: QueuedEvent[]): QueuedEvent[] {
    const oldest = Date.now() - OLDEST
    return entries.filter(({ event }) => event.occurredAtMs >= oldest).slice(-MOST)
  }
}
