import { isRecord } from '../core/isRecord'
import { createLog } from '../core/log'
import { storage } from '../native/files/storage'
import { storedJson } from '../native/files/storedJson'

const log = createLog('RemoteTexts')

const RECORD = 'i18n_cache_v2:lang:'
const INDEX = 'i18n_cache_v2:index'
const VERSION = '__version__'

/** The server's texts for the app's language. They take precedence over the app's own, and survive a restart. */
export class RemoteTexts {
  #texts = new Map<string, unknown>()

  get version(): string {
    return String(this.#texts.get(VERSION) ?? '')
  }

  find(key: string): string | undefined {
    const text = this.#texts.get(key)
    return typeof text === 'string' ? text : undefined
  }

  async load(language: string) {
    const record = await storedJson(`${RECORD}${language}`)
    if (isRecord(record)) this.#texts = new Map(Object.entries(record))
  }

  /** Stores the new texts; without any, the current ones get the new version. */
  async store(language: string, version: string, texts?: Record<string, unknown>) {
    const record = { ...(texts ?? Object.fromEntries(this.#texts)), [VERSION]: version }
    this.#texts = new Map(Object.entries(record))
    const index = await storedJson(INDEX)
    const languages = new Set(Array.isArray(index) ? index : []).add(language)
    const write = storage.multiSet([
      [`${RECORD}${language}`, JSON.stringify(record)],
      // Needed by older scripts, to which an update may be rolled back: they find the texts by this list.
      [INDEX, JSON.stringify([...languages])],
    ])
    await write.catch(error => log.warn('the texts could not be stored', { error }))
  }
}
