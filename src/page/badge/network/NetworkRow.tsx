import type { ReactNode } from 'react'
import { Image, type ImageSourcePropType, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { DayRow } from '../day/DayPage'

interface NetworkRowProps {
  title: string
  note?: string
  icon: ImageSourcePropType
  isChecked?: boolean
  /** A Wi-Fi out of range: drawn grey. */
  isGone?: boolean
  onPress?: () => void
  /** Shown at the right end, outside of the row's own button. */
  children?: ReactNode
  testID?: string
}

/** A network, or one of the modes 4G and Wi-Fi, to select. */
export const NetworkRow = ({
  title,
  note,
  icon,
  isChecked = false,
  isGone = false,
  onPress,
  children,
  testID,
}: NetworkRowProps) => (
  <DayRow style={styles.row}>
    <DebounceButton
      testID={testID}
      accessibilityRole="radio"
      accessibilityLabel={title}
      aria-checked={isChecked}
      activeOpacity={0.6}
      style={styles.choice}
      onPress={onPress}
    >
      <View style={[styles.mark, isChecked && styles.checked, isGone && styles.hidden]} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={[styles.title, isGone && styles.gone]}>
          {title}
        </Text>
        {!!note && <Text style={styles.note}>{note}</Text>}
      </View>
      <Image source={icon} style={styles.icon} />
    </DebounceButton>
    {children}
  </DayRow>
)

const UNCHOSEN = '#8B88A0'
const GONE = '#6F7186'

const styles = responsiveStyles(() => ({
  row: { paddingVertical: 0 },
  choice: {
    flex: 1,
    minHeight: W(112),
    paddingVertical: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(24),
  },
  mark: { width: W(40), height: W(40), borderRadius: W(20), borderWidth: 1.5, borderColor: UNCHOSEN },
  checked: { borderWidth: W(12), borderColor: Palette.accent },
  hidden: { opacity: 0 },
  words: { flex: 1 },
  title: { fontSize: W(32), lineHeight: W(46), color: Palette.ink },
  gone: { color: GONE },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
  icon: { width: W(40), height: W(40), tintColor: Palette.inkQuiet },
}))
