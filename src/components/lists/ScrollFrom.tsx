import { type ComponentProps, useState } from 'react'
import { ScrollView } from 'react-native'

type Props = Omit<ComponentProps<typeof ScrollView>, 'contentOffset' | 'horizontal'> & {
  /** How far from its first thing the row begins. */
  start: number
}

/** A row that begins in its midst. Where it is later is up to fingers: React Native jumps to every new `contentOffset`. */
export function ScrollFrom({ start, ...props }: Props) {
  const [contentOffset] = useState({ x: start, y: 0 })
  return <ScrollView horizontal contentOffset={contentOffset} {...props} />
}
