import { Image, type ImageStyle, type StyleProp } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { Res } from '../../look/Res'
import { DebounceButton, type DebounceButtonProps } from './DebounceButton'

type CloseButtonProps = Omit<DebounceButtonProps, 'children'> & { crossStyle: StyleProp<ImageStyle> }

/** The cross that closes a dialog or a sheet. */
export const CloseButton = ({ crossStyle, ...button }: CloseButtonProps) => (
  <DebounceButton accessibilityLabel={t('homeStyleSetting.toggle.off')} {...button}>
    <Image source={Res.icon.close} style={crossStyle} />
  </DebounceButton>
)
