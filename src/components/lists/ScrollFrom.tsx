import { type ComponentProps, useState } from 'react'
import { ScrollView } from 'react-native'

type Props = Omit<ComponentProps<typeof ScrollView>, 'contentOffset' | 'horizontal'> & {
  /** Initial scroll position in points. */
  start: number
}

/**
 * A horizontal `ScrollView` that starts at an offset. The offset is set only once: React Native scrolls to each new
 * `contentOffset`.
 */
export function ScrollFrom({ start, ...props }: Props) {
  const [contentOffset] = useState({ x: start, y: 0 })
  return <ScrollView horizontal contentOffset={contentOffset} {...props} />
}
