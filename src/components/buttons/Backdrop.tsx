import { useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { type TapEvent, TapTarget } from '../basic/TapTarget'
import { Timeout_of_Debounce } from './DebounceButton'

interface BackdropProps {
  testID?: string
  accessibilityLabel?: string
  onPress?: () => void
}

/** The space around a dialog or a menu: a press on it closes them. */
export function Backdrop({
  accessibilityLabel = t('homeStyleSetting.toggle.off'),
  onPress,
  ...view
}: BackdropProps) {
  const [target] = useState(() => new TapTarget())
  const press = (event?: TapEvent) => {
    if (target.accepts(event, Timeout_of_Debounce)) onPress?.()
  }
  return (
    <Pressable
      {...view}
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      style={StyleSheet.absoluteFill}
      onPress={press}
      // Otherwise VoiceOver touches the middle of the screen, where the dialog or menu lies.
      onAccessibilityTap={press}
    />
  )
}
