import { useWindowDimensions, View, type ViewProps } from 'react-native'
import { isIOS } from '../../native/platform'
import { safeArea } from '../../native/safeArea'

export type Edge = 'top' | 'bottom' | 'left' | 'right'

type SafeAreaProps = ViewProps & {
  /** The edges of the screen that the view touches; all when absent. */
  edges?: readonly Edge[]
}

const EVERY_EDGE = ['top', 'bottom', 'left', 'right'] as const

/** Keeps its content clear of notch, home bar and Android's navigation bar. Android's status bar is left to title bars. */
export function SafeArea({ edges = EVERY_EDGE, style, ...view }: SafeAreaProps) {
  // Turning the phone moves the notch.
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
