import { Image, View } from 'react-native'
import pause from '../../../assets/media/icon_pause.png'
import play from '../../../assets/media/icon_play.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { Slider } from '../../../components/inputs/Slider'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import type { ShortDramaPlayerVM } from './ShortDramaPlayerVM'

/** Formats seconds as "1:05". */
export function clock(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds))
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`
}

/** Play button, elapsed time, seek bar and length of a film. */
export const PlayBar = observer(function PlayBar({ vm }: { vm: ShortDramaPlayerVM }) {
  const { duration } = vm.film
  return (
    <View style={styles.bar}>
      <DebounceButton
        testID="play"
        accessibilityLabel={FitStr(vm.paused ? '播放' : '暂停')}
        interval={0}
        activeOpacity={0.7}
        onPress={vm.togglePlayback}
      >
        <Image source={vm.paused ? play : pause} style={styles.icon} />
      </DebounceButton>
      <Text style={styles.time}>{clock(vm.time)}</Text>
      <Slider
        testID="seek"
        accessibilityLabel={t('shortDramaPlayer.title.drama_player')}
        value={Math.min(vm.time, duration)}
        valueText={clock(vm.time)}
        max={Math.max(1, duration)}
        inset={W(THUMB) / 2}
        disabled={duration <= 0}
        style={styles.slider}
        onBegin={vm.beginSeeking}
        onSlide={vm.slide}
        onDone={vm.endSeeking}
      >
        {width => {
          const passed = ((width - W(THUMB)) * vm.time) / Math.max(1, duration)
          return (
            <>
              <View style={styles.track} />
              <View style={[styles.track, styles.passed, { width: passed + W(THUMB) / 2 }]} />
              <View style={[styles.thumb, { left: passed }]} />
            </>
          )
        }}
      </Slider>
      <Text style={styles.time}>{clock(duration)}</Text>
    </View>
  )
})

const THUMB = 28
const GLOW = 'rgba(255, 230, 168, 0.9)'

const styles = responsiveStyles(() => {
  const height = W(88)
  return {
    bar: { height, flexDirection: 'row', alignItems: 'center', gap: W(24) },
    icon: { width: W(52), height: W(52) },
    time: { fontSize: W(24), lineHeight: W(34), fontVariant: ['tabular-nums'], color: Palette.text },
    slider: { flex: 1, height },
    track: {
      position: 'absolute',
      left: 0,
      right: 0,
      top: (height - W(8)) / 2,
      height: W(8),
      borderRadius: W(4),
      backgroundColor: alpha(Palette.light, 0.32),
    },
    passed: { right: undefined, backgroundColor: Palette.light },
    thumb: {
      position: 'absolute',
      top: (height - W(THUMB)) / 2,
      width: W(THUMB),
      height: W(THUMB),
      borderRadius: W(THUMB) / 2,
      backgroundColor: Palette.light,
      boxShadow: `0 0 ${W(24)}px ${GLOW}`,
    },
  }
})
