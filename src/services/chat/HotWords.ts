import { createLog } from '../../core/log'
import { storage } from '../../native/files/storage'
import { storedJson } from '../../native/files/storedJson'
import { ApiClient } from '../requests/ApiClient'

const log = createLog('HotWords')

const STORAGE_KEY = 'tolvi_local_asr_hotwords_'
/** Storage key for a chat without a role; its words are never requested. */
const NO_ROLE = 'default'

/** Decoder settings: how strongly hot words are preferred, and how many hypotheses are kept. */
const HOTWORDS_SCORE = 12
const MAX_ACTIVE_PATHS = 12

/** Characters; Whisper ignores the rest of a longer prompt. */
const LONGEST_PROMPT = 500

type RoleId = number | string | null | undefined

/** Loads the role's hot words. Each text may contain several. Undefined if the response has no data. */
export async function queryHotWords(roleId: RoleId, api: Pick<typeof ApiClient, 'query'> = ApiClient) {
  const { data } = await api.query<{ hotWords?: string[] }>('/api/user/queryHotWord', { roleId })
  return data && (data.hotWords ?? [])
}

interface LocalAsrStartOptions {
  hotwords?: string[]
  hotwordsScore?: number
  maxActivePaths?: number
}

interface WhisperStartOptions {
  initialPrompt?: string
  hotwordsCount?: number
  /** "cache_fallback" means that the request failed. */
  hotwordsSource: 'remote' | 'cache' | 'cache_fallback'
}

interface Words {
  words: string[]
  source: WhisperStartOptions['hotwordsSource']
}

/** Splits a text into words. Of words that differ only in case, the first is kept. */
function parseLocalAsrHotwords(text: string): string[] {
  const words = new Map<string, string>()
  for (const word of text.split(/[，,\s]+/u)) {
    const name = word.toLowerCase()
    if (word && !words.has(name)) words.set(name, word)
  }
  return [...words.values()]
}

export const normalizeLocalAsrHotwords = (texts: unknown): string[] =>
  Array.isArray(texts) ? parseLocalAsrHotwords(texts.join('\n')) : []

const buildLocalAsrStartOptions = (hotwords: string[]): LocalAsrStartOptions =>
  hotwords.length ? { hotwords, hotwordsScore: HOTWORDS_SCORE, maxActivePaths: MAX_ACTIVE_PATHS } : {}

/** Joins words to a prompt until it is full. */
export function buildWhisperStartOptions({ words, source }: Words): WhisperStartOptions {
  let initialPrompt = ''
  let hotwordsCount = 0
  for (const word of words) {
    const longer = initialPrompt ? `${initialPrompt} ${word}` : word
    if (longer.length > LONGEST_PROMPT) break
    initialPrompt = longer
    hotwordsCount++
  }
  return { ...(hotwordsCount && { initialPrompt, hotwordsCount }), hotwordsSource: source }
}

/**
 * Words that local speech recognition should expect in a chat with a role, mostly names. If the request fails, the
 * stored words are used.
 */
export class HotWords {
  readonly #api: Pick<typeof ApiClient, 'query'>
  #known = new Map<string, string[]>()

  constructor(api: Pick<typeof ApiClient, 'query'>) {
    this.#api = api
  }

  getLocalAsrStartOptions = async (roleId: RoleId) =>
    buildLocalAsrStartOptions((await this.#fetch(roleId)).words)
  getWhisperStartOptions = async (roleId: RoleId) => buildWhisperStartOptions(await this.#fetch(roleId))

  /** Without a request to the server. */
  getCachedLocalAsrStartOptions = async (roleId: RoleId) =>
    buildLocalAsrStartOptions(await this.#remembered(roleId))
  getCachedWhisperStartOptions = async (roleId: RoleId) =>
    buildWhisperStartOptions({ words: await this.#remembered(roleId), source: 'cache' })

  /** Called on logout. Responses that arrive later aren't stored. */
  forget = (): void => {
    this.#known = new Map()
  }

  async #fetch(roleId: RoleId): Promise<Words> {
    const role = String(roleId || NO_ROLE)
    if (role === NO_ROLE) return { words: await this.#stored(role), source: 'cache' }
    const known = this.#known
    try {
      const words = normalizeLocalAsrHotwords(await queryHotWords(roleId, this.#api))
      known.set(role, words)
      if (known === this.#known)
        storage
          .setItem(`${STORAGE_KEY}${role}`, JSON.stringify(words))
          .catch(error => log.warn('the words could not be stored', { error }))
      return { words, source: 'remote' }
    } catch {
      return { words: await this.#stored(role), source: 'cache_fallback' }
    }
  }

  async #remembered(roleId: RoleId) {
    const role = String(roleId || NO_ROLE)
    return this.#known.get(role) ?? this.#stored(role)
  }

  async #stored(role: string): Promise<string[]> {
    const known = this.#known
    const words = normalizeLocalAsrHotwords(await storedJson(`${STORAGE_KEY}${role}`))
    known.set(role, words)
    return words
  }
}
