import {
  type ComponentType,
  type Ref,
  type RefObject,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import type { RefreshControlProps, ScrollViewInstance, ScrollViewProps } from 'react-native'
import original from 'react-native-web/dist/exports/ScrollView'
import { followScroll } from '../phone/followScroll'
import { adjustToKeyboard } from '../phone/keyboard'
import { PullToRefresh } from '../phone/PullToRefresh'

type Props = ScrollViewProps & { ref?: Ref<ScrollViewInstance> }
const Original = original as ComponentType<Props>

const nodeOf = (scroller: RefObject<ScrollViewInstance | null>) =>
  scroller.current!.getScrollableNode() as unknown as HTMLElement

/** Adds what react-native-web's version lacks: the end of a drag, dragging with the mouse, and pull to refresh. */
export default function ScrollView({ refreshControl, contentOffset, ref, ...props }: Props) {
  const scroller = useRef<ScrollViewInstance>(null)
  const refresher = refreshControl?.props as RefreshControlProps | undefined
  const host = useRef({
    props,
    pull: undefined as PullToRefresh | undefined,
    refresher,
    refresh() {
      host.current.refresher?.onRefresh?.()
      // Hides the spinner at once if the owner doesn't set `refreshing`.
      requestAnimationFrame(() => host.current.pull?.show(host.current.refresher?.refreshing === true))
    },
  })
  host.current.props = props
  host.current.refresher = refresher
  useImperativeHandle(ref, () => scroller.current!)

  // Phones scroll to each new value, even during a drag.
  const { x, y } = contentOffset ?? {}
  useLayoutEffect(() => {
    if (x !== undefined || y !== undefined) nodeOf(scroller).scroll(x ?? 0, y ?? 0)
  }, [x, y])

  // biome-ignore lint/correctness/useExhaustiveDependencies: a list with another direction needs new listeners
  useLayoutEffect(() => followScroll(nodeOf(scroller), host.current), [props.horizontal])

  const isAdjusting = props.automaticallyAdjustKeyboardInsets === true
  useLayoutEffect(() => {
    if (isAdjusting) return adjustToKeyboard(nodeOf(scroller))
  }, [isAdjusting])

  // Makes a list without controls focusable, so that it can be scrolled with the keyboard. Not if taps must keep the
  // phone's keyboard open: a tap on the list would take the focus.
  useLayoutEffect(() => {
    const node = nodeOf(scroller)
    const isReachable = node.querySelector('a, button, input, textarea, [tabindex="0"]') !== null
    if (isReachable || props.keyboardShouldPersistTaps) node.removeAttribute('tabindex')
    else node.tabIndex = 0
  })

  const canRefresh = refresher !== undefined && refresher.enabled !== false
  const color = String(refresher?.tintColor ?? refresher?.colors?.[0] ?? 'white')
  useLayoutEffect(() => {
    if (!canRefresh) return
    const content = scroller.current!.getInnerViewNode() as unknown as HTMLElement
    const pull = new PullToRefresh(content, color)
    host.current.pull = pull
    const end = pull.listen(nodeOf(scroller), host.current.refresh)
    return () => {
      host.current.pull = undefined
      end()
    }
  }, [canRefresh, color])
  const isRefreshing = refresher?.refreshing === true
  useLayoutEffect(() => host.current.pull?.show(isRefreshing), [isRefreshing])

  const pages = props.pagingEnabled ? (props.horizontal ? 'beside' : 'below') : undefined
  const dataSet = { taps: props.keyboardShouldPersistTaps ?? 'never', pages }
  // react-native-web closes the keyboard whenever the list scrolls; `followScroll` does so only for drags. For
  // `pagingEnabled` it wraps each page in another element, in which a nested list would grow to its full height: CSS
  // makes the pages instead.
  return (
    <Original {...props} {...{ dataSet }} pagingEnabled={false} keyboardDismissMode="none" ref={scroller} />
  )
}
