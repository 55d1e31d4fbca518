import { appEvents } from '../../core/AppEvents'

const told = new Set<string>()

/** Tells the app once of each purchase: one that a shop can't let go of is reported again, and credited already. */
export function tellCredited(purchase: string, userId?: string): void {
  if (told.has(purchase)) return
  told.add(purchase)
  appEvents.emit('DIAMONDS_CREDITED', userId)
}
