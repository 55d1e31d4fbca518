import { Scope } from '../../src/core/Scope'

/** How far apart the two fingers come down, in points. */
const APART = 160
/** The fingers leave when the wheel has rested so long, in milliseconds. */
const REST = 160
/** A turn of the wheel by so many points makes the distance e times as large. */
const TURN = 160

/**
 * A wheel with ctrl, which is also what a touchpad makes of a pinch, is two fingers at the mouse. With alt held the
 * mouse itself is: they slide the same way.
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
  const begin = ({ target, clientX: x, clientY: y }: MouseEvent) => {
    fingers = { target: target as Element, x, y, apart: APART }
    tell('touchstart')
  }
  const end = () => {
    tell('touchend')
    fingers = undefined
  }

  document.addEventListener(
    'wheel',
    event => {
      if (!event.ctrlKey) return
      // The browser would zoom the whole phone.
      event.preventDefault()
      if (!fingers) begin(event)
      fingers!.apart *= Math.exp(-event.deltaY / TURN)
      tell('touchmove')
      resting()
      resting = time.after(REST, end)
    },
    { passive: false },
  )

  let isSliding = false
  // The app hears of the fingers, not of the mouse.
  const instead = (type: 'mousedown' | 'mousemove' | 'mouseup', act: (event: MouseEvent) => void) =>
    window.addEventListener(
      type,
      event => {
        if (!isSliding && (type !== 'mousedown' || !event.altKey)) return
        event.stopPropagation()
        act(event)
      },
      { capture: true },
    )
  instead('mousedown', event => {
    isSliding = true
    begin(event)
  })
  instead('mousemove', ({ clientX, clientY }) => {
    Object.assign(fingers!, { x: clientX, y: clientY })
    tell('touchmove')
  })
  instead('mouseup', () => {
    isSliding = false
    end()
  })
}
