import { ApiClient } from '../requests/ApiClient'
import type { UserInfo } from '../saved/LocalCacheStore'

/** What the server knows of the user now. Nothing when it doesn't say, of which the user hears unless `isSilent`. */
export const askForUser = (isSilent = false): Promise<UserInfo | undefined> =>
  ApiClient.commonPost<UserInfo>('/api/user/getUserInfo', { params_encrypt: true }, isSilent)
