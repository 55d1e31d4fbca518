import { useEffect } from 'react'
import { ActivityIndicator, Image, View } from 'react-native'
import marked from '../../../assets/common/sel44.png'
import unmarked from '../../../assets/common/unsel44.png'
import fileIcon from '../../../assets/voices/file.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { FormSection } from '../../../components/FormSection'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { RecordingPanel } from './RecordingPanel'
import { SampleBar } from './SampleBar'
import type { VoiceCreateVM } from './VoiceCreateVM'

interface CloneMethodCardProps {
  vm: VoiceCreateVM
  /** Called when the recorder is shown. */
  onRecorder(): void
}

/** Chooses the source of the sample: a file or the microphone. */
export const CloneMethodCard = observer(function CloneMethodCard({ vm, onRecorder }: CloneMethodCardProps) {
  const { isFileMode, isExtracting, file } = vm
  useEffect(() => {
    if (!isFileMode) onRecorder()
  }, [isFileMode, onRecorder])
  return (
    <FormSection title={t('voiceCreate.title.sound_cloning_method')} contentStyle={styles.card}>
      <View style={styles.modes}>
        <Mode
          testID="mode-file"
          title={t('voiceCreate.text.upload_audio_files')}
          isChosen={isFileMode}
          isOff={isExtracting}
          onPress={() => vm.onModeChange(true)}
        />
        <Mode
          testID="mode-record"
          title={t('voiceCreate.text.mobile_phone_recording')}
          isChosen={!isFileMode}
          onPress={() => vm.onModeChange(false)}
        />
      </View>
      {!isFileMode ? (
        <RecordingPanel vm={vm} />
      ) : file && !isExtracting ? (
        <SampleBar vm={vm} name={file.name} seconds={file.duration} />
      ) : (
        <UploadBox vm={vm} />
      )}
    </FormSection>
  )
})

interface ModeProps {
  title: string
  isChosen: boolean
  isOff?: boolean
  onPress(): void
  testID: string
}

const Mode = ({ title, isChosen, isOff = false, onPress, testID }: ModeProps) => (
  <DebounceButton
    testID={testID}
    accessibilityRole="radio"
    accessibilityLabel={title}
    aria-checked={isChosen}
    disabled={isOff}
    activeOpacity={0.7}
    style={styles.mode}
    onPress={onPress}
  >
    <Image source={isChosen ? marked : unmarked} style={styles.mark} />
    <Text style={[styles.modeTitle, isChosen && styles.chosen]}>{title}</Text>
  </DebounceButton>
)

const UploadBox = observer(function UploadBox({ vm }: Pick<CloneMethodCardProps, 'vm'>) {
  const title = t('voiceCreate.title.upload_vocal_files_as_reference')
  const hints = [
    t('voiceCreate.title.the_human_voice_is_clear'),
    t('voiceCreate.title.mp3_wav_m4a_mp4_hevc'),
    FitStr(vm.qualityType === 1 ? '中英文大于10秒，其他语言至少2分钟，最长10分钟' : '时长大于10秒 小于2分钟'),
  ]
  return (
    <DebounceButton
      testID="sample-add"
      accessibilityLabel={title}
      aria-busy={vm.isExtracting}
      disabled={vm.isExtracting}
      activeOpacity={0.8}
      style={styles.box}
      onPress={vm.onAdd}
    >
      {vm.isExtracting ? (
        <ActivityIndicator color={Palette.text} />
      ) : (
        <>
          <Image source={fileIcon} style={styles.icon} />
          <Text style={styles.boxTitle}>{title}</Text>
          {hints.map(hint => (
            <Text key={hint} style={styles.hint}>
              · {hint}
            </Text>
          ))}
        </>
      )}
    </DebounceButton>
  )
})

const styles = responsiveStyles(() => ({
  card: { flexDirection: 'column', flexWrap: 'nowrap', paddingTop: W(32), rowGap: W(28) },
  modes: { flexDirection: 'row', flexWrap: 'wrap', columnGap: W(40), rowGap: W(16) },
  mode: { minHeight: W(56), flexDirection: 'row', alignItems: 'center', columnGap: W(12) },
  mark: { width: W(40), height: W(40) },
  modeTitle: { fontSize: W(28), lineHeight: W(40), color: alpha(Palette.text, 0.75) },
  chosen: { color: Palette.text },
  box: {
    minHeight: W(320),
    padding: W(28),
    borderRadius: W(20),
    borderWidth: 1,
    borderStyle: 'dashed',
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: alpha(Palette.light, 0.5),
  },
  icon: { width: W(72), height: W(72), marginBottom: W(16) },
  boxTitle: {
    marginBottom: W(12),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.text,
  },
  hint: { fontSize: W(24), lineHeight: W(36), textAlign: 'center', color: alpha(Palette.text, 0.7) },
}))
