import { Scope } from '../../src/core/Scope'
import { isAndroid } from './address'

/** The screen that opens or closes, and the one below it. */
export interface Pair {
  over: HTMLElement | undefined
  under: HTMLElement | undefined
}

const FORTH = isAndroid ? 240 : 320
/**
 * Milliseconds: a busy browser reports the end of an animation seconds late, so after this delay it counts as ended.
 */
const MAX_WAIT = 300
/** Decelerates. */
const EASING = 'cubic-bezier(0.2, 0.85, 0.25, 1)'
/** How far the screen below moves aside, as a part of its width. */
const GIVES_WAY = 0.3

const wantsStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches

type Looks = Record<'over' | 'under', Keyframe>
const AT_REST: Looks = { over: { transform: 'none', opacity: 1 }, under: { transform: 'none', opacity: 1 } }
const away = (side: 'beside' | 'below'): Looks => {
  const under = { transform: 'none', opacity: 1 }
  if (wantsStillness()) return { over: { opacity: 0 }, under: {} }
  if (side === 'below') return { over: { transform: 'translateY(100%)' }, under }
  if (isAndroid) return { over: { transform: 'translateY(6%)', opacity: 0 }, under }
  return {
    over: { transform: 'translateX(100%)' },
    under: { transform: `translateX(${-GIVES_WAY * 100}%)`, opacity: 0.6 },
  }
}

/** Calls `run` when the animation has ended, then ends `moving`. Does nothing if `moving` has ended before. */
function atEnd(motion: Animation, moving: Scope, run: () => void) {
  const arrive = () => {
    if (moving.isEnded) return
    run()
    moving.end()
  }
  motion.onfinish = arrive
  moving.after(Number(motion.effect!.getTiming().duration) + MAX_WAIT, arrive)
}

/** Animates two screens. Returns the function that ends the animation at once. */
export function move(pair: Pair, side: 'beside' | 'below', way: 'forth' | 'back', done: () => void) {
  const duration = way === 'forth' ? FORTH : (FORTH * 2) / 3
  const left = away(side)
  const motions = (['over', 'under'] as const).map(name => {
    const steps = way === 'forth' ? [left[name], AT_REST[name]] : [AT_REST[name], left[name]]
    // The screen below moves in the opposite direction.
    if (name === 'under') steps.reverse()
    return pair[name]?.animate(steps, { duration, easing: EASING, fill: 'forwards' })
  })
  const moving = new Scope()
  for (const motion of motions) moving.own(() => motion?.cancel())
  atEnd(motions[0]!, moving, done)
  return moving.end
}

/**
 * Lets the user swipe the top screen away from the left edge. If `refused` is given, the screen always returns, and
 * `refused` is called instead of `done`. Returns the function that stops it.
 */
export function SwipeBack(
  edge: HTMLElement,
  { over, under }: { over: HTMLElement; under: HTMLElement },
  on: { begin(): void; cancel(): void; done(): void; refused?(): void },
) {
  const place = (share: number, duration = 0) => {
    const transition = duration ? `transform ${duration}ms ${EASING}` : 'none'
    over.style.transition = under.style.transition = transition
    over.style.transform = `translateX(${share * 100}%)`
    under.style.transform = `translateX(${(share - 1) * GIVES_WAY * 100}%)`
  }
  const clear = () => {
    for (const { style } of [over, under]) style.transform = style.transition = ''
  }
  edge.onpointerdown = down => {
    // Ignores touches while the screen is still moving.
    if (over.getAnimations().length) return
    edge.setPointerCapture(down.pointerId)
    const width = over.clientWidth
    const shareOf = (event: PointerEvent) => Math.min(1, Math.max(0, (event.clientX - down.clientX) / width))
    on.begin()
    place(0)
    edge.onpointermove = event => place(shareOf(event))
    edge.onpointerup = edge.onpointercancel = event => {
      edge.onpointermove = edge.onpointerup = edge.onpointercancel = null
      const share = shareOf(event)
      const speed = (event.clientX - down.clientX) / (event.timeStamp - down.timeStamp)
      const isFar = event.type === 'pointerup' && (share > 0.5 || (share > 0.05 && speed > 0.5))
      const isAway = isFar && !on.refused
      const end = () => {
        if (isAway) on.done()
        else on.cancel()
        clear()
        if (isFar) on.refused?.()
      }
      place(isAway ? 1 : 0, 80 + 160 * (isAway ? 1 - share : share))
      const [motion] = over.getAnimations()
      if (motion) atEnd(motion, new Scope(), end)
      // The screen is already in place.
      else end()
    }
  }
  return () => {
    edge.onpointerdown = null
  }
}
