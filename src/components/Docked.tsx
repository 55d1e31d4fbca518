import { Observer } from 'mobx-react-lite'
import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { BottomDock } from './BottomDock'

interface DockedProps {
  /** The bottom safe area, in points. */
  inset: number
  /** The screen's main button, if it has one. */
  dock: ReactNode
  /**
   * `room` is the bottom padding that the scrolling content needs. Rendered inside an observer: MobX values may be read
   * here.
   */
  children(room: number): ReactNode
}

/** A screen's scrolling content with its main button docked above the lower end. */
export function Docked({ inset, dock, children }: DockedProps) {
  const [room, setRoom] = useState(0)
  return (
    <View style={styles.fill}>
      <Observer>{() => <>{children(dock ? room : 0)}</>}</Observer>
      {dock ? (
        <BottomDock inset={inset} onRoom={setRoom}>
          {dock}
        </BottomDock>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({ fill: { flex: 1 } })
