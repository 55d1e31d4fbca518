import { StyleSheet } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { DebounceButton, type DebounceButtonProps } from './DebounceButton'

type BackdropProps = Pick<DebounceButtonProps, 'testID' | 'accessibilityLabel' | 'onPress'>

/** The space around a dialog or a menu: a press on it closes them. */
export const Backdrop = (button: BackdropProps) => (
  <DebounceButton
    accessibilityLabel={t('homeStyleSetting.toggle.off')}
    {...button}
    style={StyleSheet.absoluteFill}
  />
)
