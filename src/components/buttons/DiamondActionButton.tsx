import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DiamondIcon } from '../DiamondIcon'
import { DebounceButton } from './DebounceButton'

interface DiamondActionButtonProps {
  title?: string
  /** Price in diamonds; hidden if 0. */
  diamond?: number
  backgroundColor?: string
  /** The bottom safe area, in points. */
  bottomInset?: number
  enable?: boolean
  disabledOpacity?: number
  onPress?: () => void
  testID?: string
}

/** The wide button above the lower end of lists and forms. */
export function DiamondActionButton({
  title,
  diamond = 0,
  backgroundColor,
  bottomInset = 0,
  enable = true,
  disabledOpacity = 0.5,
  onPress,
  testID,
}: DiamondActionButtonProps) {
  return (
    <View pointerEvents="box-none" style={[styles.place, { paddingBottom: bottomInset }]}>
      <DebounceButton
        testID={testID}
        meaning={title}
        activeOpacity={0.8}
        disabled={!enable}
        style={[
          styles.body,
          backgroundColor ? { backgroundColor } : null,
          !enable && { opacity: disabledOpacity },
        ]}
        onPress={() => onPress?.()}
      >
        <Text style={styles.text}>{title}</Text>
        {diamond > 0 && (
          <>
            <DiamondIcon style={styles.diamond} />
            <Text style={styles.text}>{diamond}</Text>
          </>
        )}
      </DebounceButton>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingHorizontal: W(42) },
  body: {
    height: W(90),
    borderRadius: W(45),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.accent,
  },
  text: { fontSize: W(28), fontWeight: '600', color: Palette.text },
  diamond: { marginLeft: W(12), marginRight: W(6) },
}))
