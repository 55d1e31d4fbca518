import type { ComponentProps } from 'react'
import { Text as PlainText } from 'react-native'

/** Text that ignores the phone's font scaling, which would break every layout. */
export function Text(props: ComponentProps<typeof PlainText>) {
  return <PlainText allowFontScaling={false} {...props} />
}
export type Text = PlainText
