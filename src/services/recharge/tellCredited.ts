import { appEvents } from '../../core/AppEvents'

const told = new Set<string>()

/**
 * Emits `DIAMONDS_CREDITED` once for each purchase: one that couldn't be finished in the store is reported and
 * confirmed again.
 */
export function tellCredited(purchase: string, userId?: string): void {
  if (told.has(purchase)) return
  told.add(purchase)
  appEvents.emit('DIAMONDS_CREDITED', userId)
}
