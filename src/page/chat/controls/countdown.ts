import { serverNow } from '../../../services/requests/serverNow'

/** Returns the whole seconds until `time`; 0 if it has passed or was never set. */
export const secondsUntil = (time: number, now = serverNow()) =>
  time > 0 ? Math.max(0, Math.floor((time - now) / 1000)) : 0

/** Joins the parts by a no-break space and word joiners, so that a line never breaks within the time. */
export function countdownText(seconds: number): string {
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60]
  const parts = hours ? [hours, minutes, seconds % 60] : [minutes, seconds % 60]
  return `\u00a0${parts.map(part => String(part).padStart(2, '0')).join('\u2060:\u2060')}`
}
