import { runInAction } from 'mobx'
import { MarketConfig } from '../../config/MarketConfig'
import { ServerRecord } from '../lists/ServerRecord'
import { ApiClient } from '../requests/ApiClient'
import { type ApiResponse, NoAnswer } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'
import { verifyOnFailure } from '../requests/verifyOnFailure'
import type { UserInfo } from '../saved/LocalCacheStore'
import { toastError } from '../Toast'
import { UserCenter } from './UserCenter'

const PATH = '/api/user/getUserInfo'

/** A success without a record says nothing about the user. */
function recordIn({ data }: ApiResponse<UserInfo>): UserInfo {
  if (!Object.keys(data ?? {}).length) throw new NoAnswer({ code: ResponseCode.UNREADABLE })
  return data!
}

/** Loads the user's record. Rejects if the request fails. */
export const fetchUser = async (): Promise<UserInfo> =>
  recordIn(await ApiClient.query<UserInfo>(PATH, { params_encrypt: true }))

/** Loads the user's record. Resolves with undefined if the request fails, after `onError` has shown why. */
export async function tryFetchUser(onError?: typeof toastError): Promise<UserInfo | undefined> {
  try {
    return await fetchUser()
  } catch (error) {
    onError?.(error)
  }
}

let current: { token: string; record: ServerRecord<UserInfo> } | undefined

/**
 * The signed-in user's record, which screens share: each asks the server anew, and shows meanwhile what is known. Each
 * session has its own, so nobody sees that of the user before.
 */
export function userRecord(): ServerRecord<UserInfo> {
  const token = UserCenter.authToken()
  if (current?.token !== token) current = { token, record: new ServerRecord(fetchUser) }
  return current.record
}

/** Loads the record with the user's e-mail address or phone number. Rejects if the request fails. */
export const fetchContact = async (): Promise<UserInfo> =>
  recordIn(await ApiClient.query<UserInfo>(MarketConfig.isGlobal ? PATH : '/api/toy/user/info'))

/** Resolves with whether the value was saved; a failure shows a toast. A picture is named by its storage key. */
export async function changeUser(
  field: 'name' | 'avatar' | 'audienceGender',
  value: string,
): Promise<boolean> {
  const record = userRecord()
  const isSaved = async () => {
    const saved = String((await fetchUser())[field])
    // The record has a picture's address, which contains its key. Servers may trim a name.
    return field === 'avatar' ? saved.includes(value) : saved.trim() === value.trim()
  }
  try {
    const sent = ApiClient.mutate<{ success?: boolean }>('/api/user/change', { [field]: value })
    const reply = await verifyOnFailure(sent, isSaved, `${field} ${value}`)
    // Any successful response confirms a gender; it may be empty.
    if (reply && field !== 'audienceGender' && !reply.data?.success) return false
    // The screen may close before the record has loaded again. A picture's address is known only then.
    if (field !== 'avatar') runInAction(() => (record.value &&= { ...record.value, [field]: value }))
    return true
  } catch (error) {
    toastError(error, '未知异常，请稍后重试')
    return false
  }
}
