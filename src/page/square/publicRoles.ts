import { tryFetchUser } from '../../services/account/fetchUser'
import { UserCenter } from '../../services/account/UserCenter'
import { PAGE_SIZE } from '../../services/lists/PagedList'
import { ApiClient } from '../../services/requests/ApiClient'
import type { toastError } from '../../services/Toast'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import type { SquareRole } from './SquareVM'

/** Chinese source text of the search field's placeholder, until the server sends another. */
export const EXAMPLES = '艾莉西亚/甜妹/帅气战斗系'

interface Wanted {
  sortBy?: string
  keyword?: string
  categoryList?: string[]
  /** The user's gender; left out while unknown. */
  audienceGender?: string
}

/** Loads a page of public roles. */
export async function publicRoles(
  pageNum: number,
  { audienceGender, ...wanted }: Wanted,
): Promise<SquareRole[]> {
  const { data } = await ApiClient.query<{ resultList?: SquareRole[] }>('/api/character/getCharacterList', {
    pageNum,
    pageSize: PAGE_SIZE,
    sizeType: ImageUrlUtil.getCompressParams(345),
    ...wanted,
    ...(audienceGender && { audienceGender }),
  })
  return data?.resultList ?? []
}

/**
 * Returns the user's gender: empty for guests and for users without one, undefined after a failure, which `onError` shows.
 */
export async function audienceGender(onError?: typeof toastError): Promise<string | undefined> {
  if (UserCenter.isNotLogin()) return ''
  const user = await tryFetchUser(onError)
  return user && String(user.audienceGender ?? '')
}
