import { observer } from 'mobx-react-lite'
import { createContext, type ReactNode, useContext, useId, useLayoutEffect } from 'react'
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

/** What a screen's layers draw, the newest on top. */
export const Layers = observer(({ screen }: { screen: StackedScreen }) =>
  [...screen.layers].map(([key, { content }]) => (
    <Boundary key={key} screen={screen.name}>
      {content}
    </Boundary>
  )),
)
