import type { StyleProp, ViewStyle } from 'react-native'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

export const SavePhotoButton = ({ style, onPress }: { style?: StyleProp<ViewStyle>; onPress(): void }) => (
  <DebounceButton testID="photo-save" activeOpacity={0.8} style={[styles.button, style]} onPress={onPress}>
    <Text style={styles.text}>{FitStr('保存原图')}</Text>
  </DebounceButton>
)

const styles = responsiveStyles(() => ({
  button: {
    height: W(64),
    paddingHorizontal: W(28),
    borderRadius: W(32),
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.62),
  },
  text: { fontSize: W(26), lineHeight: W(36), fontWeight: '600', color: Palette.text },
}))
