import { Image, View } from 'react-native'
import remove from '../../../assets/voices/delete.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { ListenPill } from '../../../components/voices/ListenPill'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { formatDuration } from './formatDuration'
import type { VoiceCreateVM } from './VoiceCreateVM'

interface SampleBarProps {
  vm: VoiceCreateVM
  name: string
  seconds: number
}

/** The current sample, with buttons to play and delete it. */
export const SampleBar = observer(function SampleBar({ vm, name, seconds }: SampleBarProps) {
  return (
    <View testID="sample" style={styles.bar}>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <Text style={styles.time}>{formatDuration(seconds)}</Text>
      <ListenPill testID="sample-listen" isPlaying={vm.isPlaying} onPress={vm.onPlay} />
      <DebounceButton
        testID="sample-delete"
        meaning="delete"
        replaces="complete"
        accessibilityLabel={t('myVoice.title.delete_sound')}
        hitSlop={10}
        onPress={vm.onDelete}
      >
        <Image source={remove} style={styles.icon} />
      </DebounceButton>
    </View>
  )
})

const styles = responsiveStyles(() => ({
  bar: {
    minHeight: W(96),
    paddingHorizontal: W(24),
    borderRadius: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(16),
    backgroundColor: Palette.field,
  },
  name: { flex: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
  time: {
    fontSize: W(26),
    lineHeight: W(36),
    fontVariant: ['tabular-nums'],
    color: alpha(Palette.text, 0.75),
  },
  icon: { width: W(40), height: W(40) },
}))
