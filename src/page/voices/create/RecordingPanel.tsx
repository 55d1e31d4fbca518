import { Image, View } from 'react-native'
import microphone from '../../../assets/voices/microphone.png'
import pause from '../../../assets/voices/pause.png'
import play from '../../../assets/voices/play.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { formatDuration } from './formatDuration'
import { SampleBar } from './SampleBar'
import { QUALITIES } from './sampleRules'
import type { VoiceCreateVM } from './VoiceCreateVM'

interface RecordingPanelProps {
  vm: VoiceCreateVM
}

/** A text to read aloud, and the recorder. */
export const RecordingPanel = observer(function RecordingPanel({ vm }: RecordingPanelProps) {
  const { recording, qualityType } = vm
  const isBest = qualityType === 1
  return (
    <>
      <View style={styles.page}>
        <Text style={styles.hint}>
          {FitStr(
            isBest
              ? '中英文录音需大于10秒，其他语言需至少2分钟，最长10分钟'
              : '请在安静环境录制大于10秒、小于2分钟的清晰人声',
          )}
        </Text>
        <Text style={styles.hint}>{FitStr(isBest ? '也可以重复朗读以下文本' : '也可以朗读以下文本')}</Text>
        <Text style={styles.passage}>{t('voiceCreate.text.the_weather_has_changed_a')}</Text>
      </View>
      {recording.isUnderWay && <Levels vm={vm} />}
      {recording.state === 'finished' ? (
        <SampleBar vm={vm} name={t('voiceCreate.text.audio_file')} seconds={recording.seconds} />
      ) : (
        <Controls vm={vm} />
      )}
    </>
  )
})

/** Recorded time, loudness, and maximum time. */
const Levels = observer(function Levels({ vm: { recording, qualityType } }: RecordingPanelProps) {
  return (
    <View style={styles.levels}>
      <Text testID="record-time" style={styles.time}>
        {formatDuration(recording.seconds)}
      </Text>
      <View style={styles.bars}>
        {recording.levels.map((level, index) => (
          <View key={index} style={[styles.bar, { height: W(6 + 58 * level) }]} />
        ))}
      </View>
      <Text style={[styles.time, styles.limit]}>{formatDuration(QUALITIES[qualityType].recordingEnds)}</Text>
    </View>
  )
})

const Controls = observer(function Controls({ vm }: RecordingPanelProps) {
  const { recording } = vm
  const { state, isUnderWay } = recording
  const isWaiting = state === 'opening' || state === 'saving'
  const title = FitStr(!isUnderWay ? '开始录制' : state === 'paused' ? '继续录制' : '暂停')
  return (
    <View style={styles.controls}>
      <DebounceButton
        testID="record"
        meaning={title}
        accessibilityLabel={title}
        disabled={isWaiting}
        activeOpacity={0.8}
        style={[styles.button, isUnderWay && styles.quiet, isWaiting && styles.off]}
        onPress={() => void vm.toggleRecording()}
      >
        <Image source={!isUnderWay ? microphone : state === 'paused' ? play : pause} style={styles.icon} />
        <Text style={styles.title}>{title}</Text>
      </DebounceButton>
      {isUnderWay && (
        <DebounceButton
          testID="record-finish"
          disabled={isWaiting}
          activeOpacity={0.8}
          style={[styles.button, isWaiting && styles.off]}
          onPress={() => void vm.finishRecording()}
        >
          <Text style={styles.title}>{t('common.text.complete')}</Text>
        </DebounceButton>
      )}
    </View>
  )
})

const BAR = '#A78BFA'

const styles = responsiveStyles(() => ({
  page: { padding: W(24), borderRadius: W(20), backgroundColor: Palette.field },
  hint: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: alpha(Palette.text, 0.75) },
  passage: { marginTop: W(16), fontSize: W(30), lineHeight: W(48), color: Palette.text },
  levels: { flexDirection: 'row', alignItems: 'center', columnGap: W(16) },
  time: { fontSize: W(28), lineHeight: W(40), fontVariant: ['tabular-nums'], color: Palette.text },
  limit: { color: Palette.textQuiet },
  bars: {
    flex: 1,
    height: W(64),
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: W(6),
  },
  bar: { width: W(6), borderRadius: W(3), backgroundColor: BAR },
  controls: { flexDirection: 'row', columnGap: W(20) },
  button: {
    flex: 1,
    height: W(84),
    borderRadius: W(42),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(12),
    backgroundColor: Palette.accentGround,
  },
  quiet: { flex: 2, backgroundColor: Palette.pane },
  off: { opacity: 0.5 },
  icon: { width: W(32), height: W(32) },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
}))
