/*
 * Turns a strength into a vibration, where the platform offers one, and a glow that fades and
 * removes itself.
 */
import { element } from './element'

const LASTS = 140

/** Simulates vibration: the edge of the screen lights up, stronger with `strength` (0 to 1). */
export function shake(strength: number) {
  // Milliseconds: strength 0.5 gives 4 + 6 = 10. Without `navigator` or `vibrate` this does
  // nothing.
  globalThis.navigator?.vibrate?.(Math.round(4 + 12 * strength))
  if (typeof document === 'undefined') return
  const glow = `inset 0 0 ${Math.round(10 + 34 * strength)}px rgba(255, 218, 132, ${0.35 + 0.6 * strength})`
  const style = `position:fixed;inset:0;z-index:999999;border-radius:46px;pointer-events:none;box-shadow:${glow}`
  const edge = element('div', { 'aria-hidden': 'true', 'data-pulse': strength.toFixed(2), style })
  document.body.append(edge)
  edge.animate({ opacity: [1, 0] }, LASTS).onfinish = () => edge.remove()
}
