import { AsyncLock } from '../../core/AsyncLock'
import { createLog } from '../../core/log'
import type { KeyValueStorage } from '../../native/files/storage'
import type { StoredKey } from '../../native/files/storedKeys'

const log = createLog('StoredValue')

/** A value in the phone's storage, as JSON. Changes run one at a time, so that none is lost. */
export class StoredValue<Value> {
  readonly #storage: Pick<KeyValueStorage, 'getItem' | 'setItem'>
  readonly #key: StoredKey
  /** Converts whatever was stored, including null, to a valid value. */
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

  /** Rejects if the storage can't be read: treated as empty, the next change would overwrite the stored value. */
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
