import { useWindowDimensions, View, type ViewProps } from 'react-native'
import { isIOS } from '../../native/platform'
import { safeArea } from '../../native/safeArea'

export type Edge = 'top' | 'bottom' | 'left' | 'right'

type SafeAreaProps = ViewProps & {
  /** The screen edges that the view touches; all by default. */
  edges?: readonly Edge[]
}

const EVERY_EDGE = ['top', 'bottom', 'left', 'right'] as const

/**
 * Adds padding for notch, home bar and Android's navigation bar, but not for Android's status bar: title bars do that.
 */
export function SafeArea({ edges = EVERY_EDGE, style, ...view }: SafeAreaProps) {
  // Renders again after a rotation, which moves the notch.
  useWindowDimensions()
  const insets = safeArea.getInsets()
  const room = (edge: Edge) => ((isIOS || edge === 'bottom') && edges.includes(edge) ? insets[edge] : 0)
  const padding = {
    paddingTop: room('top'),
    paddingBottom: room('bottom'),
    paddingLeft: room('left'),
    paddingRight: room('right'),
  }
  return <View {...view} style={[style, padding]} />
}
