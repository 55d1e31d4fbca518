import { askForUser } from '../../services/account/askForUser'
import { UserCenter } from '../../services/account/UserCenter'
import { ApiClient } from '../../services/requests/ApiClient'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import type { SquareRole } from './SquareVM'

interface Wanted {
  sortBy?: string
  keyword?: string
  categoryList?: string[]
  /** Who asks; left out when it isn't known. */
  audienceGender?: string
}

/** A page of the roles that everybody can see. */
export async function publicRoles(
  pageNum: number,
  { audienceGender, ...wanted }: Wanted,
): Promise<SquareRole[]> {
  const { data } = await ApiClient.doPostRequest<{ resultList?: SquareRole[] }>(
    '/api/character/getCharacterList',
    {
      pageNum,
      pageSize: 20,
      sizeType: ImageUrlUtil.getCompressParams(345),
      ...wanted,
      ...(audienceGender && { audienceGender }),
    },
  )
  return data?.resultList ?? []
}

/** Who the user is to the roles: empty for a guest and for who hasn't said it, undefined when the server doesn't answer. */
export async function audienceGender(isSilent = false): Promise<string | undefined> {
  if (UserCenter.isNotLogin()) return ''
  const user = await askForUser(isSilent)
  return user && String(user.audienceGender ?? '')
}
