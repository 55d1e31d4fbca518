import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Text } from '../../src/components/basic/Text'

/** The last event that a control has reported, and how many there were; shown at the top of the page. */
const heard = { last: '', count: 0 }

export function report(what: string) {
  heard.count = heard.last === what ? heard.count + 1 : 1
  heard.last = what
  const line = document.getElementById('heard')
  if (line) line.textContent = `${what} ×${heard.count}`
}

interface ExampleProps {
  /** Also the test id. */
  name: string
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** A control in one state, with its name. */
export const Example = ({ name, style, children }: ExampleProps) => (
  <View testID={name} style={styles.example}>
    <Text style={styles.name}>{name}</Text>
    <View style={style}>{children}</View>
  </View>
)

export const styles = StyleSheet.create({
  example: { marginBottom: 20 },
  name: { marginBottom: 6, fontSize: 11, color: 'rgba(255, 255, 255, 0.4)' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10 },
})
