import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { ScreenStackProps, ScreenView } from '../../../src/native/views/ScreenStack'
import { isAndroid } from '../../phone/address'
import { move, type Pair, SwipeBack } from '../../phone/transitions'
import { closePicker } from '../chooseFile'

const idsOf = (screens: ScreenView[]) => screens.map(({ id }) => id).join()

/** Excludes a covered screen from input and screen readers, and from drawing unless a modal leaves it visible. */
function setCovered(node: HTMLElement | undefined, covering: 'none' | 'modal' | 'screen') {
  if (!node) return
  node.inert = covering !== 'none'
  const isHidden = covering === 'screen'
  node.style.visibility = isHidden ? 'hidden' : ''
  // Unlike `display: none`, this keeps layout and scroll positions.
  node.style.setProperty('content-visibility', isHidden ? 'hidden' : '')
}

/** Renders the stack with plain views and animates the two topmost screens. */
export function ScreenStack({ screens, isAnimated, onRest, onSwipedAway, onSwipeRefused }: ScreenStackProps) {
  const ids = idsOf(screens)
  const [state, setState] = useState({ ids, screens, leaving: undefined as ScreenView | undefined })
  const top = screens.at(-1)
  const before = state.screens.at(-1)
  // A closed screen stays mounted until its animation has ended.
  if (state.ids !== ids) {
    const isLeaving = isAnimated && before && !screens.some(({ id }) => id === before.id)
    setState({ ids, screens, leaving: isLeaving ? before : undefined })
  }

  const nodes = useRef(new Map<string, HTMLElement>())
  const shown = useRef(top)
  const tellRest = useEffectEvent(onRest)
  const cover = () => {
    const covered = screens.findLastIndex(({ kind }) => kind !== 'transparentModal')
    screens.forEach(({ id }, index) => {
      const covering = index < covered ? 'screen' : index < screens.length - 1 ? 'modal' : 'none'
      setCovered(nodes.current.get(id), covering)
    })
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: must run once for each change of the stack
  useLayoutEffect(() => {
    const from = shown.current
    shown.current = top
    const node = (screen?: ScreenView) => (screen ? nodes.current.get(screen.id) : undefined)
    const isBack = state.leaving !== undefined
    if (!isBack && top?.kind !== 'screen') closePicker()
    const pair: Pair = isBack
      ? { over: node(state.leaving), under: node(top) }
      : { over: node(top), under: node(from) }
    const kind = (isBack ? state.leaving : top)?.kind
    if (!isAnimated || !pair.over || !pair.under || from?.id === top?.id) {
      cover()
      // Deferred until the parents' effects have run.
      queueMicrotask(() => tellRest(top?.id))
      return
    }
    setCovered(pair.under, 'none')
    setCovered(pair.over, isBack ? 'modal' : 'none')
    return move(pair, kind === 'screen' ? 'beside' : 'below', isBack ? 'back' : 'forth', () => {
      cover()
      setState(current => ({ ...current, leaving: undefined }))
      tellRest(top?.id)
    })
  }, [ids])

  const swipe = useRef<HTMLElement>(null)
  const below = screens.at(-2)
  const canSwipe = !isAndroid && top?.kind === 'screen' && top.isSwipeable && below !== undefined
  const isGuarded = top?.isGuarded
  // biome-ignore lint/correctness/useExhaustiveDependencies: `ids` changes when the two topmost screens do
  useEffect(() => {
    if (!canSwipe || !swipe.current) return
    const pair = { over: nodes.current.get(top.id)!, under: nodes.current.get(below.id)! }
    return SwipeBack(swipe.current, pair, {
      begin: () => setCovered(pair.under, 'none'),
      cancel: cover,
      done: () => onSwipedAway(top.id),
      refused: isGuarded ? () => onSwipeRefused(top.id) : undefined,
    })
  }, [canSwipe, isGuarded, ids])

  const drawn = state.leaving ? [...screens, state.leaving] : screens
  return (
    <View style={styles.stack}>
      {drawn.map(({ id, content }) => (
        <View
          key={id}
          style={StyleSheet.absoluteFill}
          ref={node => {
            if (node) nodes.current.set(id, node as unknown as HTMLElement)
            else nodes.current.delete(id)
          }}
        >
          {content}
        </View>
      ))}
      {canSwipe && <div ref={swipe as never} style={EDGE} />}
    </View>
  )
}

/** Drawn above all screens and modals. */
export const OverScreens = ({ children }: { children: ReactNode }) => children

/** The area at the left edge from which the user can swipe back. */
const EDGE = { position: 'absolute', left: 0, top: 0, bottom: 0, width: 14, touchAction: 'none' } as const
const styles = StyleSheet.create({ stack: { flex: 1, overflow: 'hidden' } })
