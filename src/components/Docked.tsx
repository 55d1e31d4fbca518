import { Observer } from 'mobx-react-lite'
import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { BottomDock } from './BottomDock'

interface DockedProps {
  /** The system's bar below the button. */
  inset: number
  /** The screen's main button, if there is something to do. */
  dock: ReactNode
  /** What scrolls beneath keeps the room free at its end. Runs again whenever something changes that it read. */
  children(room: number): ReactNode
}

/** A screen's content with its main button over it: everything can be read above that. */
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
