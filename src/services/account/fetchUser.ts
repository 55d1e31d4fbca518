import { MarketConfig } from '../../config/MarketConfig'
import { ApiClient } from '../requests/ApiClient'
import { type ApiResponse, NoAnswer } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'
import type { UserInfo } from '../saved/LocalCacheStore'
import type { toastError } from '../Toast'

const PATH = '/api/user/getUserInfo'

/** A success without a record says nothing about the user. */
function recordIn({ data }: ApiResponse<UserInfo>): UserInfo {
  if (!Object.keys(data ?? {}).length) throw new NoAnswer({ code: ResponseCode.UNREADABLE })
  return data!
}

/** Loads the user's record. Rejects if the request fails. */
export const fetchUser = async (): Promise<UserInfo> =>
  recordIn(await ApiClient.doPostRequest<UserInfo>(PATH, { params_encrypt: true }))

/** Loads the user's record. Resolves with undefined if the request fails, after `onError` has shown why. */
export async function tryFetchUser(onError?: typeof toastError): Promise<UserInfo | undefined> {
  try {
    return await fetchUser()
  } catch (error) {
    onError?.(error)
  }
}

/** Loads the record with the user's e-mail address or phone number. Rejects if the request fails. */
export const fetchContact = async (): Promise<UserInfo> =>
  recordIn(await ApiClient.doPostRequest<UserInfo>(MarketConfig.isGlobal ? PATH : '/api/toy/user/info'))

/** Undefined if the request failed, which shows a toast. */
export const changeUser = (change: { name?: string; avatar?: string; audienceGender?: string }) =>
  ApiClient.commonPost<{ success?: boolean }>('/api/user/change', change)
