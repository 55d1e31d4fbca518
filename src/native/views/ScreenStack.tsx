import { type ReactNode, useEffect, useState } from 'react'
import { StyleSheet } from 'react-native'
import { FullWindowOverlay, ScreenStack as NativeStack, ScreenStackItem } from 'react-native-screens'
import { Emitter } from '../../core/Emitter'
import { Scope } from '../../core/Scope'
import { isIOS } from '../platform'

export interface ScreenView {
  id: string
  content: ReactNode
  /** How the screen covers those beneath it. */
  kind: 'screen' | 'modal' | 'transparentModal'
  /** The user can swipe the screen away, but only from its left edge. */
  isSwipeable: boolean
  /** After such a swipe the screen returns to its place, and decides itself whether it closes. */
  isGuarded: boolean
  /** "both": portrait and landscape. "all": also upside down. */
  orientation: 'portrait' | 'landscape' | 'both' | 'all'
}

export interface ScreenStackProps {
  /** From the root to the top. */
  screens: ScreenView[]
  /** Whether the latest change of screens is animated. */
  isAnimated: boolean
  /** Called with the top screen once a change is drawn and its animation has ended. */
  onRest(top: string | undefined): void
  /** Called when the user has swiped a screen away. */
  onSwipedAway(id: string): void
  /** Called when the user has tried to swipe away a guarded screen, and it is back in its place. */
  onSwipeRefused(id: string): void
}

/**
 * Milliseconds, longer than any transition. Not every system reports the end of one, and the app must not wait for
 * ever.
 */
const MAX_WAIT = 1000

/** The system's "portrait" includes upside down. */
const WAYS_UP = { portrait: 'portrait_up', landscape: 'landscape', both: 'default', all: 'all' } as const

const stack = new Emitter<{ rested: [topModal: string | undefined] }>()

const sameScreens = (one: ScreenView[], other: ScreenView[]) =>
  one.length === other.length && one.every(({ id }, index) => id === other[index]!.id)

/** The system's native screens, with its transitions and its swipe to go back. */
export function ScreenStack({ screens, isAnimated, onRest, onSwipedAway, onSwipeRefused }: ScreenStackProps) {
  const [drawn, setDrawn] = useState(screens)
  const isChanging = !sameScreens(screens, drawn)
  // A screen closes with the settings of its last render. So the old screens are rendered once more with the new
  // `isAnimated`, before the list changes.
  useEffect(() => {
    if (isChanging) setDrawn(screens)
  }, [isChanging, screens])
  const shown = isChanging ? drawn : screens
  const ids = shown.map(({ id }) => id).join()
  const rest = () => {
    stack.emit('rested', shown.findLast(({ kind }) => kind !== 'screen')?.id)
    onRest(shown.at(-1)?.id)
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once for each change of screens
  useEffect(() => {
    if (isChanging) return
    const scope = new Scope()
    scope.after(isAnimated ? MAX_WAIT : 0, rest)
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
          // From iOS 26 on this would take every drag to the right, even on sliders and pictures.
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

/** Lies over all screens and modals. VoiceOver still reads what is beneath. */
export function OverScreens({ children }: { children: ReactNode }) {
  const [topModal, setTopModal] = useState<string>()
  useEffect(() => stack.on('rested', setTopModal), [])
  if (!isIOS) return children
  return (
    // iOS puts the overlay on top only when it is mounted. The key mounts it again for each new modal, which would
    // otherwise cover it.
    <FullWindowOverlay key={topModal} unstable_accessibilityContainerViewIsModal={false}>
      {children}
    </FullWindowOverlay>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
