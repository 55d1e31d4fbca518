import { useWindowDimensions, View, type ViewProps } from 'react-native'
import { isIOS } from '../../native/platform'
import { safeArea } from '../../native/safeArea'

type Edge = 'top' | 'bottom' | 'left' | 'right'

type SafeAreaProps = ViewProps & {
  /** The edges of the screen that the view touches; all when absent. */
  edges?: readonly Edge[]
}

const EVERY_EDGE = ['top', 'bottom', 'left', 'right'] as const

/** Keeps its content clear of the notch and the home bar on iOS; Android's screens lay out around their bars themselves. */
export function SafeArea({ edges = EVERY_EDGE, style, ...view }: SafeAreaProps) {
  // Turning the phone moves the notch.
  useWindowDimensions()
  const insets = safeArea.getInsets()
  const room = (edge: Edge) => (isIOS && edges.includes(edge) ? insets[edge] : 0)
  const padding = {
    paddingTop: room('top'),
    paddingBottom: room('bottom'),
    paddingLeft: room('left'),
    paddingRight: room('right'),
  }
  return <View {...view} style={[style, padding]} />
}
