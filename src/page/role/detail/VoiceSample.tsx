import { Image, View } from 'react-native'
import pauseIcon from '../../../assets/role/pause.png'
import playIcon from '../../../assets/role/play.png'
import { AudioFocus } from '../../../components/AudioFocus'
import { Text } from '../../../components/basic/Text'
import { GradientButton } from '../../../components/buttons/GradientButton'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { SoundPlayer } from '../../../native/media/SoundPlayer'
import { CommonUtil } from '../../../services/values/CommonUtil'
import { Glass } from './Glass'
import { PlayingAudioBars } from './PlayingAudioBars'
import type { RoleDetailNewVM } from './RoleDetailNewVM'

export const VoiceSample = observer(function VoiceSample({ vm }: { vm: RoleDetailNewVM }) {
  const { ttsUrl, ttsTime = 0, ttsDetail = [] } = vm.detailData.ttsConfig ?? {}
  if (!ttsUrl && !ttsDetail.length) return null
  const isPlaying = vm.sample === 'playing'
  return (
    <Glass style={ttsUrl ? styles.card : undefined}>
      <Text style={styles.spoken}>
        {ttsDetail.map(({ type, value }, index) =>
          type === 'ttsDesc' ? (
            <Text key={index} style={styles.action}>
              ({value}){' '}
            </Text>
          ) : (
            value
          ),
        )}
      </Text>
      {!!ttsUrl && (
        <View style={styles.corner}>
          <GradientButton
            testID="voice-sample"
            accessibilityLabel={FitStr(isPlaying ? '暂停' : '播放')}
            style={styles.play}
            onPress={vm.onPlay}
          >
            <Image source={isPlaying ? pauseIcon : playIcon} style={styles.icon} />
            {isPlaying ? (
              <PlayingAudioBars isPlaying />
            ) : (
              <Text style={styles.length}>{CommonUtil.formatMinutesSeconds(ttsTime)}</Text>
            )}
          </GradientButton>
        </View>
      )}
      <AudioFocus isPlaying={isPlaying} />
      {/* Unmounted at the end of the sample, so that the next press starts from the beginning. */}
      {!!ttsUrl && vm.sample !== 'off' && (
        <SoundPlayer source={ttsUrl} paused={!isPlaying} onEnd={vm.onPlayEnd} onError={vm.onPlayFailed} />
      )}
    </Glass>
  )
})

const styles = responsiveStyles(() => ({
  card: { paddingTop: W(68), borderTopLeftRadius: 0 },
  spoken: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  action: { fontWeight: '400', color: Palette.textSoft },
  corner: { position: 'absolute', left: 0, top: 0 },
  play: {
    minWidth: W(96),
    height: W(48),
    paddingHorizontal: W(20),
    flexDirection: 'row',
    gap: W(8),
    borderRadius: W(24),
    borderTopLeftRadius: 0,
  },
  icon: { width: W(24), height: W(24) },
  length: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
}))
