import { createContext, type ReactNode, useContext, useEffect, useId, useLayoutEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { UNSEEN } from '../../components/basic/TapTarget'
import { Scope } from '../../core/Scope'
import { observer } from '../../look/observer'
import { ErrorBoundary } from './ErrorBoundary'
import type { StackedScreen } from './StackedScreen'

/** The screen that a component belongs to. */
export const ScreenContext = createContext<StackedScreen | null>(null)

/** False in whatever a dialog, sheet or other screen covers. */
const HeardContext = createContext(true)
export const useIsInteractive = () => useContext(HeardContext)

interface HeardProps {
  screen: StackedScreen
  isInFront: boolean
  /** The layer that the children belong to. Without it they are the screen itself. */
  layer?: string
  children: ReactNode
}

/** Hides a part of a screen from VoiceOver and TalkBack, and ignores touches on it, while something covers it. */
export const InertWhenCovered = observer(({ screen, isInFront, layer, children }: HeardProps) => {
  const isHeard = isInFront && screen.frontLayer === layer
  return (
    <HeardContext value={isHeard}>
      {/* Without `collapsable={false}` the system would leave out the view while it hides nothing. Each dialog would
      then move all views beneath it to another parent, which stops films and closes the keyboard. */}
      <View
        collapsable={false}
        aria-hidden={!isHeard}
        // A slow phone hears of a second tap after the first has opened something.
        onStartShouldSetResponderCapture={() => !isHeard}
        style={StyleSheet.absoluteFill}
      >
        {children}
      </View>
    </HeardContext>
  )
})

interface LayerProps {
  children: ReactNode
  /** Called for the back key. Without it the key does nothing. */
  onBack?(): void
  /** The layer is closing: the back key goes to what is beneath it. */
  isLeaving?: boolean
}

/**
 * Renders its children over the whole screen that it belongs to, wherever it is in the component tree. Outside of a
 * screen they are rendered in place.
 */
export function Layer({ children, onBack, isLeaving }: LayerProps) {
  const screen = useContext(ScreenContext)
  const key = useId()
  useLayoutEffect(
    () => screen?.setLayer(key, { content: children, onBack, isLeaving }),
    [screen, key, children, onBack, isLeaving],
  )
  useLayoutEffect(() => () => screen?.removeLayer(key), [screen, key])
  return screen ? null : children
}

/** Blocks touches on a screen or dialog that has only just come to the front, and on one that is closing. */
function Threshold({ front }: { front: string | undefined }) {
  const [seen, setSeen] = useState<string>()
  useEffect(() => {
    const scope = new Scope()
    scope.after(UNSEEN, () => setSeen(front))
    return () => {
      scope.end()
      setSeen(undefined)
    }
  }, [front])
  if (front && front === seen) return null
  // Without `collapsable={false}` the system would leave out the empty view.
  return <View collapsable={false} style={StyleSheet.absoluteFill} />
}

/** Renders a screen's layers, the newest on top. `isInFront` is false if another screen covers this one. */
export const Layers = observer(
  ({ screen, isInFront = true }: { screen: StackedScreen; isInFront?: boolean }) => (
    <>
      {[...screen.layers].map(([key, { content }]) => (
        <InertWhenCovered key={key} screen={screen} isInFront={isInFront} layer={key}>
          <ErrorBoundary screen={screen.name} onFailure={() => screen.dropLayer(key)}>
            {content}
          </ErrorBoundary>
        </InertWhenCovered>
      ))}
      <Threshold front={isInFront ? (screen.frontLayer ?? screen.id) : undefined} />
    </>
  ),
)
