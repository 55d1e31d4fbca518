import { createLog } from '../../../core/log'
import { type KeyValueStorage, storage } from '../../../native/files/storage'
import type { StoredKey } from '../../../native/files/storedKeys'

const log = createLog('VariantHistory')

/** Ids of the user, the role, the character and the outfit. */
export type ReactionScope = readonly [user: unknown, role: unknown, characterNo: unknown, cloth: unknown]

export interface VariantEntry {
  readonly key: StoredKey
  /** Number of usual reactions since the last variant. */
  misses: number
  saved: Promise<void>
}

/**
 * Counts each slot's usual reactions since its last variant, which raise the chance of the next one. Survives restarts.
 */
export class VariantMemory {
  readonly #storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  readonly #entries = new Map<string, Promise<VariantEntry>>()

  constructor(storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>) {
    this.#storage = storage
  }

  load(scope: ReactionScope, slotId: string): Promise<VariantEntry> {
    const key = `@sorvik/outfit/reactions/v1/${JSON.stringify([...scope, slotId])}` as const
    const entry = this.#entries.get(key) ?? this.#read(key)
    this.#entries.set(key, entry)
    return entry
  }

  /** Counts a reaction that was shown. `steps` is the length of the slot's `chanceSteps`. */
  shown(entry: VariantEntry, alternate: boolean, steps: number) {
    entry.misses = alternate ? 0 : Math.min(entry.misses + 1, steps - 1)
    const value = String(entry.misses)
    entry.saved = entry.saved
      .then(() => this.#storage.setItem(entry.key, value))
      .catch(error => log.warn('the reactions could not be kept', { error }))
  }

  async #read(key: StoredKey): Promise<VariantEntry> {
    const stored = Number(await this.#storage.getItem(key).catch(() => null))
    const misses = Number.isSafeInteger(stored) && stored >= 0 ? stored : 0
    return { key, misses, saved: Promise.resolve() }
  }
}

export const VariantHistory = new VariantMemory(storage)
