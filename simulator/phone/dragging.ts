import type { PullToRefresh } from './PullToRefresh'

/** A list that can be dragged with the mouse. */
interface Draggable {
  node: HTMLElement
  isHorizontal: boolean
  /** True if the list is drawn upside down. */
  isInverted(): boolean
  isEnabled(): boolean
  /** Part of the speed that remains after each millisecond of momentum. */
  glide(): number
  /** Returns the offset at which the list stops, if its momentum leads to `offset` and the drag began at `from`. */
  restingPlace(offset: number, from: number): number
  began(): void
  ended(velocity: number): void
  /** The momentum has ended. */
  rested(): void
  pull(): PullToRefresh | undefined
  refresh(): void
}

/** Points; a press that moves less is a click. */
const SLACK = 6

const lists = new Map<Element, Draggable>()

export function addDraggable(list: Draggable) {
  lists.set(list.node, list)
  return () => void lists.delete(list.node)
}

/** Returns the innermost list that scrolls in this direction; none if an element below it handles touches itself. */
function listUnder(target: EventTarget | null, isHorizontal: boolean, isPullingDown: boolean) {
  for (let node = target as Element | null; node; node = node.parentElement) {
    const list = lists.get(node)
    if (list?.isHorizontal === isHorizontal && list.isEnabled()) {
      const { scrollWidth, clientWidth, scrollHeight, clientHeight } = list.node
      const canScroll = isHorizontal ? scrollWidth > clientWidth : scrollHeight > clientHeight
      if (canScroll || (list.pull() && isPullingDown)) return list
    }
    if (getComputedStyle(node).touchAction === 'none') return
  }
}

/** Makes the mouse drag lists as a finger does, with momentum, and drops the click that follows. */
export function installDragging() {
  document.addEventListener('pointerdown', down => {
    if (
      down.pointerType !== 'mouse' ||
      down.button !== 0 ||
      (down.target as Element).closest('input, textarea')
    )
      return
    let list: Draggable | undefined
    let start = 0
    let velocity = 0
    let last = down
    const along = ({ clientX, clientY }: PointerEvent) =>
      (list!.isHorizontal ? clientX : clientY) * (list!.isInverted() ? -1 : 1)
    // react-native-web replaces the element's `scrollTo` with one that ignores `left` and `top`.
    const scrollTo = (offset: number) =>
      list!.node.scroll({ [list!.isHorizontal ? 'left' : 'top']: offset, behavior: 'instant' })
    const offset = () => (list!.isHorizontal ? list!.node.scrollLeft : list!.node.scrollTop)

    const move = (event: PointerEvent) => {
      const x = event.clientX - down.clientX
      const y = event.clientY - down.clientY
      if (!list) {
        if (Math.hypot(x, y) < SLACK) return
        list = listUnder(down.target, Math.abs(x) > Math.abs(y), y > 0)
        if (!list) return stop()
        start = offset()
        list.node.style.scrollSnapType = 'none'
        list.began()
      }
      const time = Math.max(1, event.timeStamp - last.timeStamp)
      velocity = 0.6 * velocity + (0.4 * (along(last) - along(event))) / time
      last = event
      const wanted = start + along(down) - along(event)
      scrollTo(wanted)
      list.pull()?.pull(Math.max(0, -wanted))
    }
    const up = (event: PointerEvent) => {
      stop()
      if (!list) return
      // No momentum if the mouse rested before the button was released.
      if (event.timeStamp - last.timeStamp > 60) velocity = 0
      swallowClick()
      if (list.pull()?.release()) list.refresh()
      list.ended(velocity)
      glide(list, offset(), list.restingPlace(offset() - velocity / Math.log(list.glide()), start), scrollTo)
    }
    const stop = () => {
      window.removeEventListener('pointermove', move)
      window.removeEventListener('pointerup', up)
      window.removeEventListener('pointercancel', up)
    }
    window.addEventListener('pointermove', move)
    window.addEventListener('pointerup', up)
    window.addEventListener('pointercancel', up)
  })
  // The browser would start to drag pictures and links.
  document.addEventListener('dragstart', event => event.preventDefault())
}

const swallow = (event: Event) => {
  event.stopPropagation()
  event.preventDefault()
}

/** Drops the click that follows a drag. */
export function swallowClick() {
  window.addEventListener('click', swallow, { capture: true, once: true })
  requestAnimationFrame(() =>
    requestAnimationFrame(() => window.removeEventListener('click', swallow, { capture: true })),
  )
}

/** Scrolls on with momentum until `to`, or until the next press. */
function glide(list: Draggable, from: number, to: number, scrollTo: (offset: number) => void) {
  const begin = performance.now()
  let isCaught = false
  const catchIt = () => (isCaught = true)
  window.addEventListener('pointerdown', catchIt, { capture: true, once: true })
  const step = (now: number) => {
    const rest = (to - from) * list.glide() ** Math.max(0, now - begin)
    const hasArrived = Math.abs(rest) < 0.5
    if (!isCaught) scrollTo(hasArrived ? to : to - rest)
    if (!isCaught && !hasArrived) return requestAnimationFrame(step)
    window.removeEventListener('pointerdown', catchIt, { capture: true })
    list.node.style.scrollSnapType = ''
    list.rested()
  }
  requestAnimationFrame(step)
}
