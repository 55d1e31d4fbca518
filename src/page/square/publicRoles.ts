import { appEvents } from '../../core/AppEvents'
import { sameId } from '../../core/ids'
import { askForUser } from '../../services/account/askForUser'
import { UserCenter } from '../../services/account/UserCenter'
import { PAGE_SIZE, type PagedList } from '../../services/lists/PagedList'
import { ApiClient } from '../../services/requests/ApiClient'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import type { SquareRole } from './SquareVM'

/** A source text: what people could look for, until the servers name something else. */
export const EXAMPLES = '艾莉西亚/甜妹/帅气战斗系'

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
      pageSize: PAGE_SIZE,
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

/** Marks a role that was unlocked on its page in these lists. Returns the function that stops listening. */
export const hearOfUnlocked = <Card extends object>(lists: () => Iterable<PagedList<Card>>) =>
  appEvents.on('ROLE_UNLOCK_SUCCESS', ({ roleId }) => {
    const mark = (card: Card) =>
      'id' in card && sameId(card.id, roleId) ? { ...card, unLocked: true, currentRoleExpired: false } : card
    for (const list of lists()) list.change(cards => cards.map(mark))
  })
