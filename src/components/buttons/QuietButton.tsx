import type { StyleProp, ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DiamondIcon } from '../DiamondIcon'
import { DebounceButton } from './DebounceButton'

interface QuietButtonProps {
  title: string
  /** Price in diamonds; undefined: the button has no price. */
  diamonds?: number
  isDisabled?: boolean
  style?: StyleProp<ViewStyle>
  onPress: () => void
  testID?: string
}

/** As large as the main button, but without gradient: for secondary actions and those that need a second thought. */
export function QuietButton({
  title,
  diamonds,
  isDisabled = false,
  style,
  onPress,
  testID,
}: QuietButtonProps) {
  return (
    <DebounceButton
      testID={testID}
      meaning={title}
      activeOpacity={0.7}
      disabled={isDisabled}
      style={[styles.body, isDisabled && styles.off, style]}
      onPress={() => onPress()}
    >
      {diamonds !== undefined && (
        <>
          <DiamondIcon />
          <Text style={styles.title}>{diamonds}</Text>
        </>
      )}
      <Text numberOfLines={1} style={[styles.title, styles.words]}>
        {title}
      </Text>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  body: {
    height: W(90),
    paddingHorizontal: W(32),
    borderRadius: W(45),
    borderWidth: 1,
    flexDirection: 'row',
    columnGap: W(12),
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: alpha(Palette.light, 0.3),
  },
  off: { opacity: 0.5 },
  words: { flexShrink: 1 },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
}))
