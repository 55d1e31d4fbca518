import { useEffect, useState } from 'react'
import type { StyleProp, TextStyle } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { useReducedMotion } from '../../../look/useReducedMotion'

/** Types its text letter by letter, in a loop. */
export function TypewriterText({ text, style }: { text: string; style?: StyleProp<TextStyle> }) {
  const [length, setLength] = useState(text.length)
  const isStill = useReducedMotion()
  useEffect(() => {
    setLength(text.length)
    if (isStill) return
    const scope = new Scope()
    scope.every((2 * SECOND) / text.length, () => setLength(now => (now % text.length) + 1))
    return scope.end
  }, [text, isStill])
  return (
    <Text role="heading" accessibilityLabel={text} style={style}>
      {text.slice(0, length)}
    </Text>
  )
}
