import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native'
import { t } from '../i18n/KeyedI18n'
import { W } from '../look/LayoutScale'
import { overScene } from '../look/overScene'
import { alpha, Palette } from '../look/Palette'
import { responsiveStyles } from '../look/responsiveStyles'
import { useLayoutScaleWidth } from '../look/useLayoutScaleWidth'
import { isAndroid } from '../native/platform'
import { safeArea } from '../native/safeArea'
import { LinearGradient } from '../native/views/LinearGradient'
import { Text } from './basic/Text'
import { hasNavigationKeys } from './safeArea/hasNavigationKeys'

interface AIContentWatermarkProps {
  position?: 'bottom' | 'topRight'
  /** False where nothing scrolls behind it. */
  haze?: boolean
  style?: StyleProp<TextStyle>
}

const HAZE = [alpha(Palette.night, 0), Palette.night, Palette.night]
/** What scrolls past fades out over this height, above the words and the air around them. */
const FADE = 68
const WORDS = 40

/** What it covers at the lower end of a list. */
export const watermarkRoom = () => (isAndroid ? W(60) : 0)

/** Says that what is shown was made by AI. Android's stores ask for it. */
export function AIContentWatermark({ position = 'bottom', haze = true, style }: AIContentWatermarkProps) {
  useLayoutScaleWidth()
  if (!isAndroid) return null
  const insets = safeArea.getInsets()
  const isBelow = position === 'bottom'
  const bottom = hasNavigationKeys(insets.bottom) ? insets.bottom : insets.bottom > 0 ? W(27) : 0
  const place = isBelow ? { bottom } : { top: insets.top || W(20) }
  const hazeHeight = bottom + W(WORDS) + W(FADE)
  return (
    // Android's texts would keep touches from what is below.
    <View style={styles.layer}>
      {isBelow && haze && (
        <LinearGradient
          colors={HAZE}
          locations={[0, W(FADE) / hazeHeight, 1]}
          style={[styles.haze, { height: hazeHeight }]}
        />
      )}
      <Text style={[styles.text, isBelow ? styles.bottom : styles.topRight, place, style]}>
        {t('aIContentWatermark.text.content_generated_by_ai')}
      </Text>
    </View>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    layer: { ...StyleSheet.absoluteFill, zIndex: 3, pointerEvents: 'none' },
    text: {
      position: 'absolute',
      fontSize: W(20),
      textAlign: 'center',
      color: Palette.textSoft,
      ...overScene(),
    },
    haze: { position: 'absolute', left: 0, right: 0, bottom: 0 },
    bottom: { left: 0, right: 0 },
    topRight: { right: W(27), textAlign: 'right' },
  }),
)
