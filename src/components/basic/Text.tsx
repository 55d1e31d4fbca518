import type { ComponentProps } from 'react'
import { Text as PlainText } from 'react-native'

/**
 * Text that ignores the phone's font scaling, which would break every layout. A single line begins at the left in each
 * script: names stand beside a picture or above a note, and Arabic ones would be at the far end.
 */
export function Text({ style, ...props }: ComponentProps<typeof PlainText>) {
  const aligned = props.numberOfLines === 1 ? [LINE, style] : style
  return <PlainText allowFontScaling={false} {...props} style={aligned} />
}
export type Text = PlainText

const LINE = { textAlign: 'left' } as const
