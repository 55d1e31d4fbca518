import { appEvents } from '../../core/AppEvents'
import { sameId } from '../../core/ids'
import type { PagedList } from '../lists/PagedList'

/** Marks a role as unlocked in these lists once it is unlocked elsewhere. Returns a function that stops it. */
export const hearOfUnlocked = <Card extends object>(lists: () => Iterable<PagedList<Card>>) =>
  appEvents.on('ROLE_UNLOCK_SUCCESS', ({ roleId }) => {
    const mark = (card: Card) =>
      'id' in card && sameId(card.id, roleId) ? { ...card, unLocked: true, currentRoleExpired: false } : card
    for (const list of lists()) list.change(cards => cards.map(mark))
  })
