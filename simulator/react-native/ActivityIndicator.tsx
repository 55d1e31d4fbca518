import type { ComponentProps, ComponentType } from 'react'
import type { ActivityIndicator as PhoneIndicator } from 'react-native'
import original from 'react-native-web/dist/exports/ActivityIndicator'
import { inPhonesLanguage } from '../phone/inPhonesLanguage'

type Props = ComponentProps<typeof PhoneIndicator>
const Original = original as ComponentType<Props>

/** Adds the label that phones give spinners by default. */
export default function ActivityIndicator(props: Props) {
  const words = inPhonesLanguage({ en: 'In progress', zh: '进行中' })
  return <Original accessibilityLabel={words} {...props} />
}
