import { Image } from 'react-native'
import pause from '../../assets/voices/pause.png'
import play from '../../assets/voices/play.png'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

interface ListenPillProps {
  isPlaying: boolean
  /** Name of the voice, for screen readers. */
  name?: string
  onPress(): void
  testID?: string
}

/** A button that plays and stops a voice sample. */
export function ListenPill({ isPlaying, name, onPress, testID }: ListenPillProps) {
  const title = t('common.text.listen')
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={name ? `${title}, ${name}` : title}
      accessibilityState={{ selected: isPlaying }}
      activeOpacity={0.8}
      hitSlop={10}
      style={styles.pill}
      onPress={() => onPress()}
    >
      <Image source={isPlaying ? pause : play} style={styles.icon} />
      <Text style={styles.title}>{title}</Text>
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  pill: {
    height: W(48),
    paddingHorizontal: W(20),
    borderRadius: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(8),
    backgroundColor: Palette.accentGround,
  },
  icon: { width: W(24), height: W(24) },
  title: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
}))
