import { Image, View } from 'react-native'
import man from '../../assets/common/icon_man.png'
import woman from '../../assets/common/icon_women.png'
import marked from '../../assets/common/sel44.png'
import unmarked from '../../assets/common/unsel44.png'
import pause from '../../assets/voices/pause.png'
import play from '../../assets/voices/play.png'
import ownPicture from '../../assets/voices/voice.png'
import { nameOr } from '../../core/nameOr'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import type { PickableVoice } from './voicePick'

interface VoiceRowProps {
  voice: PickableVoice
  /** One of the user's own voices. */
  isCloned: boolean
  isMarked: boolean
  /** Its sample is playing. */
  isHeard: boolean
  onPress(): void
}

/** A voice that can be played and selected. A clone that isn't ready only shows its status. */
export function VoiceRow({ voice, isCloned, isMarked, isHeard, onPress }: VoiceRowProps) {
  const name = nameOr(voice.title, t('myVoice.title.not_named_yet'))
  const status = isCloned ? voice.status : VoiceStatus.Success
  const isReady = status === VoiceStatus.Success
  const words = isCloned ? voice.description : voice.content
  const reason = isCloned && status === VoiceStatus.Failed && voice.failedReason
  return (
    <DebounceButton
      testID={`voice-${voice.ttsValue ?? ''}`}
      accessibilityRole="radio"
      accessibilityLabel={[name, words, reason].filter(Boolean).join(', ')}
      aria-checked={isMarked}
      activeOpacity={0.8}
      interval={0}
      disabled={!isReady}
      style={styles.row}
      onPress={onPress}
    >
      {!isCloned && (
        <RemoteImage
          source={voice.image ? { uri: ImageUrlUtil.compressImage(voice.image, { w: 80 }) } : ownPicture}
          style={styles.picture}
        />
      )}
      <View style={styles.words}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.title}>
            {name}
          </Text>
          {!isCloned && <Image source={voice.gender === 1 ? man : woman} style={styles.gender} />}
          <View style={[styles.chip, chipColour(status)]}>
            {isReady && <Image source={isHeard ? pause : play} style={styles.play} />}
            <Text style={styles.chipText}>{t(chipText(status))}</Text>
          </View>
        </View>
        {!!words && <Text style={styles.note}>{words}</Text>}
        {!!reason && (
          <Text style={styles.note}>
            {t('pickerSoundModal.text.reason_for_failure')}
            {reason}
          </Text>
        )}
      </View>
      {isReady && <Image source={isMarked ? marked : unmarked} style={styles.mark} />}
    </DebounceButton>
  )
}

const chipText = (status?: VoiceStatus) =>
  status === VoiceStatus.Doing
    ? 'roleCreate.btn.generating'
    : status === VoiceStatus.Failed
      ? 'roleCreate.detail_image.state_failed'
      : 'common.text.listen'

const chipColour = (status?: VoiceStatus) =>
  status === VoiceStatus.Doing ? styles.making : status === VoiceStatus.Failed ? styles.failed : null

const MAKING = '#FF8F1F'
const FAILED = '#FA5151'

const styles = responsiveStyles(() => ({
  row: { minHeight: W(124), paddingVertical: W(20), flexDirection: 'row', alignItems: 'center' },
  picture: { width: W(80), height: W(80), marginRight: W(24), borderRadius: W(40) },
  words: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 1, fontSize: W(30), lineHeight: W(42), color: Palette.text },
  gender: { width: W(30), height: W(30), marginLeft: W(8) },
  chip: {
    height: W(40),
    marginLeft: W(16),
    paddingHorizontal: W(16),
    borderRadius: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    columnGap: W(6),
    backgroundColor: Palette.accentGround,
  },
  making: { backgroundColor: MAKING },
  failed: { backgroundColor: FAILED },
  play: { width: W(22), height: W(22) },
  chipText: { fontSize: W(22), color: Palette.text },
  note: { marginTop: W(6), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  mark: { width: W(44), height: W(44), marginLeft: W(24) },
}))
