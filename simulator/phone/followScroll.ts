import type { ScrollViewProps } from 'react-native'
import { addDraggable } from './dragging'
import { dismissKeyboard } from './keyboard'
import type { PullToRefresh } from './PullToRefresh'

/** The parts of a list's view that scrolling needs. */
interface ScrollHost {
  /** `FlatList` passes on `inverted`. */
  readonly props: ScrollViewProps & { inverted?: boolean | null }
  readonly pull?: PullToRefresh
  refresh(): void
}

/** Returns the nearest snap position, if the list has any. */
function restingPlace(props: ScrollViewProps, length: number, offset: number, from: number) {
  if (props.snapToOffsets?.length)
    return props.snapToOffsets.reduce((best, step) =>
      Math.abs(step - offset) < Math.abs(best - offset) ? step : best,
    )
  const step = props.snapToInterval ?? (props.pagingEnabled ? length : 0)
  if (!step) return offset
  const target = Math.round(offset / step)
  const before = Math.round(from / step)
  const isOneByOne = props.pagingEnabled || props.disableIntervalMomentum
  return step * (isOneByOne ? Math.min(before + 1, Math.max(before - 1, target)) : target)
}

/**
 * Fires a list's events for the start and end of drag and momentum, for touch and mouse, and stops it at snap
 * positions.
 */
export function followScroll(node: HTMLElement, host: ScrollHost) {
  const isHorizontal = host.props.horizontal === true
  const event = (velocity = 0) =>
    ({
      nativeEvent: {
        contentOffset: { x: node.scrollLeft, y: node.scrollTop },
        contentSize: { width: node.scrollWidth, height: node.scrollHeight },
        layoutMeasurement: { width: node.offsetWidth, height: node.offsetHeight },
        velocity: isHorizontal ? { x: velocity, y: 0 } : { x: 0, y: velocity },
      },
    }) as never
  const offset = () => (isHorizontal ? node.scrollLeft : node.scrollTop)
  const place = (to: number, from: number) =>
    restingPlace(host.props, isHorizontal ? node.clientWidth : node.clientHeight, to, from)

  let state: 'still' | 'touched' | 'dragged' | 'gliding' = 'still'
  let start = 0
  let moves = 0
  const began = () => {
    state = 'dragged'
    if (host.props.keyboardDismissMode === 'on-drag') dismissKeyboard()
    host.props.onScrollBeginDrag?.(event())
  }
  const ended = (velocity?: number) => {
    host.props.onScrollEndDrag?.(event(velocity))
    host.props.onMomentumScrollBegin?.(event(velocity))
  }
  const rested = () => {
    state = 'still'
    moves = 0
    host.props.onMomentumScrollEnd?.(event())
  }

  const listeners = {
    touchstart() {
      state = 'touched'
      start = offset()
    },
    // Arrow keys and the mouse wheel may scroll in a single event, too.
    keydown({ target }: Event) {
      if (target === node) moves++
    },
    wheel() {
      moves++
    },
    scroll() {
      moves++
      if (state === 'touched') began()
    },
    touchend() {
      const hasMoved = state === 'dragged'
      state = hasMoved ? 'gliding' : 'still'
      if (hasMoved) ended()
    },
    scrollend() {
      // While the mouse drags, each movement is a scroll of its own with its own end.
      if (state === 'touched' || state === 'dragged') return
      const rest = state === 'gliding' ? place(offset(), start) : offset()
      if (Math.abs(rest - offset()) > 1) {
        state = 'still'
        node.scroll({ [isHorizontal ? 'left' : 'top']: rest, behavior: 'smooth' })
      }
      // A single scroll event is a jump by script, not momentum.
      else if (moves > 1) rested()
      else moves = 0
    },
  }
  for (const [name, listener] of Object.entries(listeners))
    node.addEventListener(name, listener, { passive: true })
  const release = addDraggable({
    node,
    isHorizontal,
    isInverted: () => host.props.inverted === true,
    isEnabled: () => host.props.scrollEnabled !== false,
    glide: () => (host.props.decelerationRate === 'fast' ? 0.985 : 0.996),
    restingPlace: place,
    began,
    ended,
    rested,
    pull: () => host.pull,
    refresh: host.refresh,
  })
  return () => {
    release()
    for (const [name, listener] of Object.entries(listeners)) node.removeEventListener(name, listener)
  }
}
