import { MarketConfig } from '../../config/MarketConfig'
import { ApiClient } from '../requests/ApiClient'
import type { UserInfo } from '../saved/LocalCacheStore'

const PATH = '/api/user/getUserInfo'

/** What the server knows of the user now. Nothing when it doesn't say, of which the user hears unless `isSilent`. */
export const askForUser = (isSilent = false): Promise<UserInfo | undefined> =>
  ApiClient.commonPost<UserInfo>(PATH, { params_encrypt: true }, isSilent)

/** The same for a `ServerRecord`: it fails when the server doesn't say. */
export const requireUser = async (): Promise<UserInfo> =>
  (await ApiClient.doPostRequest<UserInfo>(PATH, { params_encrypt: true })).data ?? {}

/** The same for the address or number with which the user signs in. It fails when the server refuses. */
export async function askForContact(): Promise<UserInfo> {
  const { data } = await ApiClient.doPostRequest<UserInfo>(
    MarketConfig.isGlobal ? PATH : '/api/toy/user/info',
  )
  return data ?? {}
}

/** Nothing when the server refuses, of which the user hears. */
export const changeUser = (change: { name?: string; avatar?: string; audienceGender?: string }) =>
  ApiClient.commonPost<{ success?: boolean }>('/api/user/change', change)
