import { observer } from 'mobx-react-lite'
import { createContext, type ReactNode, useContext, useEffect, useId, useLayoutEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Scope } from '../../core/Scope'
import { Boundary } from './Boundary'
import type { StackedScreen } from './StackedScreen'

/** The screen that a component stands on. */
export const ScreenContext = createContext<StackedScreen | null>(null)

interface LayerProps {
  children: ReactNode
  /** The back key; without it the layer swallows the key. */
  onBack?(): void
  /** It is on its way out: the back key belongs to what lies below. */
  isLeaving?: boolean
}

/**
 * Draws its children over the whole screen that it stands on, wherever in the screen it is written. Outside of a screen
 * they are drawn in place.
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

/** Who touches something so soon after it came, in milliseconds, can't have meant it: they saw what stood there before. */
const UNSEEN = 400

/** Keeps touches from what has only just come to the front, a screen or a dialog on it, and from what leaves. */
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
  // A phone would leave out a view that shows nothing.
  return <View collapsable={false} style={StyleSheet.absoluteFill} />
}

/** What a screen's layers draw, the newest on top; the screen may itself lie below another one. */
export const Layers = observer(
  ({ screen, isInFront = true }: { screen: StackedScreen; isInFront?: boolean }) => (
    <>
      {[...screen.layers].map(([key, { content }]) => (
        <Boundary key={key} screen={screen.name}>
          {content}
        </Boundary>
      ))}
      <Threshold front={isInFront ? (screen.frontLayer ?? screen.id) : undefined} />
    </>
  ),
)
