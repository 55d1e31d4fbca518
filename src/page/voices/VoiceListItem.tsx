import { Image, View } from 'react-native'
import marked from '../../assets/common/sel44.png'
import unmarked from '../../assets/common/unsel44.png'
import { Text } from '../../components/basic/Text'
import { TouchableOpacity } from '../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { StateTag } from '../../components/StateTag'
import { ListenPill } from '../../components/voices/ListenPill'
import { nameOr } from '../../core/nameOr'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import type { CloneVoice } from '../../services/voices/Voice'

const STATES = {
  [VoiceStatus.Doing]: { state: 'making', text: 'roleCreate.btn.generating' },
  [VoiceStatus.Success]: { state: 'ready', text: 'myVoice.title.generated' },
  [VoiceStatus.Failed]: { state: 'failed', text: 'roleCreate.detail_image.state_failed' },
} as const

interface VoiceListItemProps {
  data: CloneVoice
  /** Rows are being selected. */
  isEdit: boolean
  selected: boolean
  isPlaying: boolean
  onPress(): void
  onPlayPress(): void
}

/** One of the user's own voices, with its state. */
export function VoiceListItem({
  data,
  isEdit,
  selected,
  isPlaying,
  onPress,
  onPlayPress,
}: VoiceListItemProps) {
  const { title, description, status, failedReason } = data
  const state = status && STATES[status]
  const name = nameOr(title, t('myVoice.title.not_named_yet'))
  const card = (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {status === VoiceStatus.Success && (
          <ListenPill testID="listen" name={name} isPlaying={isPlaying} onPress={onPlayPress} />
        )}
      </View>
      {!!description && (
        <Text numberOfLines={1} style={styles.note}>
          {description}
        </Text>
      )}
      {status === VoiceStatus.Failed && !!failedReason && (
        <Text style={[styles.note, styles.reason]}>
          {t('myVoice.text.reason_for_failure')}
          {failedReason}
        </Text>
      )}
      {state && <StateTag state={state.state} text={t(state.text)} />}
    </View>
  )
  const place = { testID: `voice-${data.id}`, style: styles.row }
  if (!isEdit) return <View {...place}>{card}</View>
  return (
    // Not accessible itself, because it contains another button: screen readers use the checkbox.
    <TouchableOpacity {...place} accessible={false} activeOpacity={0.8} onPress={onPress}>
      <DebounceButton
        accessibilityRole="checkbox"
        accessibilityLabel={name}
        aria-checked={selected}
        interval={0}
        onPress={onPress}
      >
        <Image source={selected ? marked : unmarked} style={styles.mark} />
      </DebounceButton>
      {card}
    </TouchableOpacity>
  )
}

const FAILED = '#FF9A9A'

const styles = responsiveStyles(() => ({
  row: { marginTop: W(24), flexDirection: 'row', alignItems: 'center' },
  mark: { width: W(44), height: W(44), marginRight: W(20) },
  card: {
    flex: 1,
    minHeight: W(140),
    padding: W(28),
    // The state may be long, and stands above the name.
    paddingTop: W(52),
    borderRadius: W(24),
    overflow: 'hidden',
    justifyContent: 'center',
    backgroundColor: Palette.glass,
  },
  head: { flexDirection: 'row', alignItems: 'center', columnGap: W(16) },
  name: { flexShrink: 1, fontSize: W(32), lineHeight: W(48), fontWeight: '700', color: Palette.text },
  note: { marginTop: W(8), fontSize: W(24), lineHeight: W(34), color: alpha(Palette.text, 0.7) },
  reason: { color: FAILED },
}))
