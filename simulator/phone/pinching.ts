import { Scope } from '../../src/core/Scope'

/** How far apart the two fingers come down, in points. */
const APART = 160
/** The fingers leave when the wheel has rested so long, in milliseconds. */
const REST = 160
/** A turn of the wheel by so many points makes the distance e times as large. */
const TURN = 160

/**
 * A wheel with ctrl, which is also what a touchpad makes of a pinch, is two fingers at the mouse. With alt they slide
 * the same way.
 */
export function installPinching() {
  let fingers: { target: Element; x: number; y: number; apart: number } | undefined
  let resting = () => {}
  const time = new Scope()

  const tell = (type: 'touchstart' | 'touchmove' | 'touchend') => {
    const { target, x, y, apart } = fingers!
    const changedTouches = [-1, 1].map(
      (side, identifier) =>
        new Touch({
          identifier,
          target,
          clientX: x + (side * apart) / 2,
          clientY: y,
          pageX: x + (side * apart) / 2,
          pageY: y,
        }),
    )
    const touches = type === 'touchend' ? [] : changedTouches
    target.dispatchEvent(
      new TouchEvent(type, {
        bubbles: true,
        cancelable: true,
        touches,
        targetTouches: touches,
        changedTouches,
      }),
    )
  }

  document.addEventListener(
    'wheel',
    event => {
      if (!event.ctrlKey && !event.altKey) return
      // The browser would zoom the whole phone.
      event.preventDefault()
      if (!fingers) {
        fingers = { target: event.target as Element, x: event.clientX, y: event.clientY, apart: APART }
        tell('touchstart')
      }
      if (event.ctrlKey) fingers.apart *= Math.exp(-event.deltaY / TURN)
      else {
        fingers.x -= event.deltaX
        fingers.y -= event.deltaY
      }
      tell('touchmove')
      resting()
      resting = time.after(REST, () => {
        tell('touchend')
        fingers = undefined
      })
    },
    { passive: false },
  )
}
