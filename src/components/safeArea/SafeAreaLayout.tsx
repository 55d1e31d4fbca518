import { Observer } from 'mobx-react-lite'
import { type ReactNode, useState } from 'react'
import { type LayoutRectangle, StyleSheet, useWindowDimensions, View, type ViewProps } from 'react-native'
import { isIOS } from '../../native/platform'
import { type Insets, safeArea } from '../../native/safeArea'
import { hasNavigationKeys } from './hasNavigationKeys'

export interface SafeAreaBox {
  /**
   * Notch and home bar on iOS, navigation bar on Android. Without Android's status bar, for which title bars make room.
   */
  insets: Insets
  width: number
  height: number
  /** Width without the insets at the sides. */
  contentWidth: number
}

interface SafeAreaLayoutProps {
  pointerEvents?: ViewProps['pointerEvents']
  /** Rendered inside an observer: MobX values may be read here. */
  children(box: SafeAreaBox): ReactNode
}

const NONE: Insets = { top: 0, bottom: 0, left: 0, right: 0 }

/** Points between the navigation keys and a button: a slip of the finger would leave the app. */
const ABOVE_KEYS = 8

function getNavigationBarRoom() {
  const { bottom } = safeArea.getInsets()
  return hasNavigationKeys(bottom) ? bottom + ABOVE_KEYS : bottom
}

const isSame = (one: LayoutRectangle | undefined, other: LayoutRectangle) =>
  one?.x === other.x && one.y === other.y && one.width === other.width && one.height === other.height

/** Fills its parent, and passes its size and the safe area insets to its content. */
export function SafeAreaLayout({ pointerEvents, children }: SafeAreaLayoutProps) {
  const window = useWindowDimensions()
  const [frame, setFrame] = useState<LayoutRectangle>()
  const insets = isIOS ? safeArea.getInsets() : { ...NONE, bottom: getNavigationBarRoom() }
  const { width, height } = frame ?? window
  const contentWidth = Math.max(1, width - insets.left - insets.right)
  return (
    <View
      pointerEvents={pointerEvents}
      style={styles.frame}
      onLayout={({ nativeEvent: { layout } }) =>
        setFrame(before => (isSame(before, layout) ? before : layout))
      }
    >
      <Observer>{() => <>{children({ insets, width, height, contentWidth })}</>}</Observer>
    </View>
  )
}

const styles = StyleSheet.create({ frame: { flex: 1, alignSelf: 'stretch' } })
