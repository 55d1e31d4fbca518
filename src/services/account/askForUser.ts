import { MarketConfig } from '../../config/MarketConfig'
import { ApiClient } from '../requests/ApiClient'
import type { UserInfo } from '../saved/LocalCacheStore'
import type { toastError } from '../Toast'

const PATH = '/api/user/getUserInfo'

/** Loads the user's record. Rejects if the request fails. */
export const requireUser = async (): Promise<UserInfo> =>
  (await ApiClient.doPostRequest<UserInfo>(PATH, { params_encrypt: true })).data ?? {}

/** Loads the user's record. Resolves with undefined if the request fails, after `tell` has shown why. */
export async function askForUser(tell?: typeof toastError): Promise<UserInfo | undefined> {
  try {
    return await requireUser()
  } catch (error) {
    tell?.(error)
  }
}

/** Loads the record with the user's e-mail address or phone number. Rejects if the request fails. */
export async function askForContact(): Promise<UserInfo> {
  const { data } = await ApiClient.doPostRequest<UserInfo>(
    MarketConfig.isGlobal ? PATH : '/api/toy/user/info',
  )
  return data ?? {}
}

/** Undefined if the request failed, which shows a toast. */
export const changeUser = (change: { name?: string; avatar?: string; audienceGender?: string }) =>
  ApiClient.commonPost<{ success?: boolean }>('/api/user/change', change)
