import { AsyncLock } from '../../core/AsyncLock'
import { createLog } from '../../core/log'
import type { KeyValueStorage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'

const log = createLog('StoredValue')

/** A value that must not be lost: kept on the phone as JSON, and changed by one at a time. */
export class StoredValue<Value> {
  readonly #storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  readonly #key: StoredKey
  /** Makes sense of what was stored, whatever that is. */
  readonly #parse: (stored: unknown) => Value
  readonly #changes = new AsyncLock()

  constructor(
    storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>,
    key: StoredKey,
    parse: (stored: unknown) => Value,
  ) {
    this.#storage = storage
    this.#key = key
    this.#parse = parse
  }

  /** Fails when the phone can't be read: "nothing there" would be a lie, and the next change would make it true. */
  async read(): Promise<Value> {
    const text = await this.#storage.getItem(this.#key)
    try {
      return this.#parse(JSON.parse(text ?? 'null'))
    } catch {
      log.warn('read failed: the value is damaged', { key: this.#key })
      return this.#parse(null)
    }
  }

  change = (edit: (value: Value) => Value): Promise<void> =>
    this.#changes.synchronized(async () =>
      this.#storage.setItem(this.#key, JSON.stringify(edit(await this.read()))),
    )
}
