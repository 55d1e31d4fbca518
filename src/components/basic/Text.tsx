import type { ComponentProps } from 'react'
import { Text as PlainText } from 'react-native'

/** Text at the size that the layout gives it: the phone's own font scaling would break every screen. */
export function Text(props: ComponentProps<typeof PlainText>) {
  return <PlainText allowFontScaling={false} {...props} />
}
export type Text = PlainText
