import { appEvents } from '../../core/AppEvents'
import { sameId } from '../../core/ids'
import { Scope } from '../../core/Scope'
import type { PagedList } from '../lists/PagedList'

/**
 * Marks a role as unlocked in these lists once it is unlocked elsewhere, and drops one that its author has deleted.
 * Returns a function that stops it.
 */
export function syncRoleLists<Card extends object>(lists: () => Iterable<PagedList<Card>>) {
  const change = (edit: (card: Card) => Card | undefined) => {
    for (const list of lists()) list.change(cards => cards.flatMap(card => edit(card) ?? []))
  }
  const life = new Scope()
  life.own(
    appEvents.on('ROLE_UNLOCK_SUCCESS', ({ roleId }) =>
      change(card =>
        'id' in card && sameId(card.id, roleId)
          ? { ...card, unLocked: true, currentRoleExpired: false }
          : card,
      ),
    ),
  )
  life.own(
    appEvents.on('ROLE_DELETED', ({ characterNo }) =>
      change(card => ('characterNo' in card && card.characterNo === characterNo ? undefined : card)),
    ),
  )
  return life.end
}
