import { type ReactNode, useEffect, useState } from 'react'
import { StyleSheet } from 'react-native'
import { FullWindowOverlay, ScreenStack as NativeStack, ScreenStackItem } from 'react-native-screens'
import { Emitter } from '../../core/Emitter'
import { Scope } from '../../core/Scope'
import { isIOS } from '../platform'

export interface ScreenView {
  id: string
  content: ReactNode
  /** How it lies over what is below it. */
  kind: 'screen' | 'modal' | 'transparentModal'
  /** A finger can pull it away from the left edge, and from nowhere else. */
  isSwipeable: boolean
  /** It comes back from such a pull: it decides itself how it is left. */
  isGuarded: boolean
  /** "both" is upright and on either side; "all" also upside down. */
  orientation: 'portrait' | 'landscape' | 'both' | 'all'
}

export interface ScreenStackProps {
  /** From the root upwards; the last one is on top. */
  screens: ScreenView[]
  /** Whether the latest change of screens moves. */
  isAnimated: boolean
  /** A change has been drawn with this screen on top, and nothing moves any more. */
  onRest(top: string | undefined): void
  /** A finger has already moved this screen away. */
  onSwipedAway(id: string): void
  /** A finger tried to, but the screen is guarded and in its place again. */
  onSwipeRefused(id: string): void
}

/** Longer than any transition: a system that doesn't report its end must not keep the app waiting. */
const PATIENCE = 1000

/** The system's "portrait" would let the phone stand on its head. */
const WAYS_UP = { portrait: 'portrait_up', landscape: 'landscape', both: 'default', all: 'all' } as const

const stack = new Emitter<{ rested: [topModal: string | undefined] }>()

const sameScreens = (one: ScreenView[], other: ScreenView[]) =>
  one.length === other.length && one.every(({ id }, index) => id === other[index]!.id)

/** The phone's own screens, with its transitions and its gesture for going back. */
export function ScreenStack({ screens, isAnimated, onRest, onSwipedAway, onSwipeRefused }: ScreenStackProps) {
  const [drawn, setDrawn] = useState(screens)
  const isChanging = !sameScreens(screens, drawn)
  // A screen leaves in the way it was last drawn: before it goes without moving, it must have been told so.
  useEffect(() => {
    if (isChanging) setDrawn(screens)
  }, [isChanging, screens])
  const shown = isChanging ? drawn : screens
  const ids = shown.map(({ id }) => id).join()
  const rest = () => {
    stack.emit('rested', shown.findLast(({ kind }) => kind !== 'screen')?.id)
    onRest(shown.at(-1)?.id)
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: every change of screens comes to rest once
  useEffect(() => {
    if (isChanging) return
    const scope = new Scope()
    scope.after(isAnimated ? PATIENCE : 0, rest)
    return scope.end
  }, [ids])

  return (
    <NativeStack style={styles.fill} onFinishTransitioning={rest}>
      {shown.map(({ id, content, kind, isSwipeable, isGuarded, orientation }) => (
        <ScreenStackItem
          key={id}
          screenId={id}
          style={StyleSheet.absoluteFill}
          stackPresentation={kind === 'screen' ? 'push' : kind === 'modal' ? 'fullScreenModal' : kind}
          stackAnimation={isAnimated ? 'default' : 'none'}
          gestureEnabled={isSwipeable}
          // From iOS 26 on it would take every drag to the right, on sliders and pictures, too.
          fullScreenSwipeEnabled={false}
          preventNativeDismiss={isGuarded}
          screenOrientation={WAYS_UP[orientation]}
          headerConfig={{ hidden: true }}
          onDismissed={() => onSwipedAway(id)}
          onNativeDismissCancelled={() => onSwipeRefused(id)}
        >
          {content}
        </ScreenStackItem>
      ))}
    </NativeStack>
  )
}

/** Lies over every screen and modal. VoiceOver still reads what is below, as if nothing were there. */
export function OverScreens({ children }: { children: ReactNode }) {
  const [topModal, setTopModal] = useState<string>()
  useEffect(() => stack.on('rested', setTopModal), [])
  if (!isIOS) return children
  return (
    // An iPhone puts it on top once: each newer modal would lie over it.
    <FullWindowOverlay key={topModal} unstable_accessibilityContainerViewIsModal={false}>
      {children}
    </FullWindowOverlay>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
