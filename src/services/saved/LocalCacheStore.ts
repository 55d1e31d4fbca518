import { AppConfig } from '../../config/AppConfig'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { storage } from '../../native/files/storage'
import { storedJson } from '../../native/files/storedJson'
import type { StoredKey } from '../../native/files/storedKeys'
import { debugTool } from '../../native/host/debugTool'
import { isAndroid } from '../../native/platform'

const log = createLog('LocalCacheStore')

/** The signed-in user as returned by the login. Screens read further fields. */
export interface UserInfo {
  userId?: number | string
  token?: string
  displayId?: string
  [field: string]: unknown
}

export interface StoredUser {
  /** Empty once the server has ended the session; then `user` has only the id. */
  token: string
  user: UserInfo
}

const USER = 'user_info_cache_key3'
const LANGUAGE = 'app_language_key'
const PENDING_LANGUAGE = 'pending_app_language_key:'
const TIMEZONE = 'app_timezone_key'

/** Returns '' if the read fails, so that the app still starts. */
async function read(key: StoredKey): Promise<string> {
  try {
    return (await storage.getItem(key)) ?? ''
  } catch (error) {
    log.warn('a value could not be read', { key, error })
    return ''
  }
}

/** Resolves with false if the write failed. */
async function write(...pairs: [key: StoredKey, value: string][]): Promise<boolean> {
  try {
    await storage.multiSet(pairs)
    return true
  } catch (error) {
    log.warn('a value could not be written', { keys: pairs.map(([key]) => key), error })
    return false
  }
}

/**
 * The session's data in the phone's storage. A language that the server doesn't know yet is stored by account, which is
 * a server and a user.
 */
export const LocalCacheStore = {
  /** In debug builds a tester's token replaces the stored one. */
  async loadUserInfo(): Promise<StoredUser | undefined> {
    const stored = await storedJson(USER)
    const isWhole = isRecord(stored) && typeof stored.token === 'string' && isRecord(stored.user)
    const known = isWhole ? (stored as unknown as StoredUser) : undefined
    const token = AppConfig.IS_DEBUG && isAndroid && (await debugTool.getTestUserToken())
    return token ? { user: known?.user ?? {}, token } : known
  },
  /** Without a user, stores an empty record. */
  cacheUserInfo(stored?: StoredUser): Promise<boolean> {
    if (AppConfig.IS_DEBUG) debugTool.setTestUserToken(stored?.token ?? '')
    return write([USER, JSON.stringify(stored ?? {})])
  },

  loadLanguage: () => read(LANGUAGE),
  /** Rejects if the write failed. */
  cacheLanguage: (language: string, account = '') =>
    storage.multiSet([
      [LANGUAGE, language],
      ...(account ? [[`${PENDING_LANGUAGE}${account}`, language] as [StoredKey, string]] : []),
    ]),

  loadPendingAppLanguage: (account: string) => read(`${PENDING_LANGUAGE}${account}`),
  savePendingAppLanguage: (account: string, language: string) =>
    write([`${PENDING_LANGUAGE}${account}`, language]),
  clearPendingAppLanguage: (account: string) => storage.removeItem(`${PENDING_LANGUAGE}${account}`),

  loadTimezone: () => read(TIMEZONE),
  cacheTimezone: (timezone: string) => write([TIMEZONE, timezone]),
}
