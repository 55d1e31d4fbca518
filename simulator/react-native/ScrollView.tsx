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

/** A list as on a phone: react-native-web's knows no end of a drag, no mouse that drags and no pulling to refresh. */
export default function ScrollView({ refreshControl, contentOffset, ref, ...props }: Props) {
  const scroller = useRef<ScrollViewInstance>(null)
  const refresher = refreshControl?.props as RefreshControlProps | undefined
  const host = useRef({
    props,
    pull: undefined as PullToRefresh | undefined,
    refresher,
    refresh() {
      host.current.refresher?.onRefresh?.()
      // Who doesn't say that it refreshes has nothing to wait for.
      requestAnimationFrame(() => host.current.pull?.show(host.current.refresher?.refreshing === true))
    },
  })
  host.current.props = props
  host.current.refresher = refresher
  useImperativeHandle(ref, () => scroller.current!)

  // Phones jump to every new value, also in the midst of a movement.
  const { x, y } = contentOffset ?? {}
  useLayoutEffect(() => {
    if (x !== undefined || y !== undefined) nodeOf(scroller).scroll(x ?? 0, y ?? 0)
  }, [x, y])

  // biome-ignore lint/correctness/useExhaustiveDependencies: a list that turns begins anew
  useLayoutEffect(() => followScroll(nodeOf(scroller), host.current), [props.horizontal])

  const isAdjusting = props.automaticallyAdjustKeyboardInsets === true
  useLayoutEffect(() => {
    if (isAdjusting) return adjustToKeyboard(nodeOf(scroller))
  }, [isAdjusting])

  // Where nothing else can be reached by keys, the list itself has to be, or nobody could scroll it with them. Beside an
  // open keyboard a tap on it would take the focus.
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
  // The original puts the keyboard away whenever the list moves; `followScroll` does when a finger moves it. And it puts
  // each page into one more box, in which a list is as high as all of its rows: the phone's own styles make the steps.
  return (
    <Original {...props} {...{ dataSet }} pagingEnabled={false} keyboardDismissMode="none" ref={scroller} />
  )
}
