import { Scope } from '../../src/core/Scope'

/** Initial distance between the fingers, in points. */
const APART = 160
/** Milliseconds without a wheel event after which the fingers are lifted. */
const REST = 160
/** Wheel movement in points that multiplies the fingers' distance by e. */
const TURN = 160

/**
 * Simulates two fingers: Ctrl with the wheel pinches (browsers report pinches on a touchpad like this, too), Alt with
 * the mouse button held moves both.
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
      // Keeps the browser from zooming the page.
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
  // Replaces mouse events with touches.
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
