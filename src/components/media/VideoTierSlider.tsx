import { useState } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { VIDEO_SECONDS_OPTIONS, type VideoSeconds } from '../../services/schedule/videoSeconds'
import { Text } from '../basic/Text'
import { LEFT, RIGHT } from '../buttons/GradientButton'
import { Slider } from '../inputs/Slider'

const THEMES = {
  dark: {
    track: alpha(Palette.light, 0.5),
    dot: alpha(Palette.light, 0.9),
    label: Palette.text,
    chosen: Palette.light,
  },
  light: { track: alpha(Palette.light, 0.6), dot: '#FDD8DE', label: Palette.inkFaint, chosen: Palette.well },
} as const
const PASSED_DOT = alpha(Palette.light, 0.9)
const FILL = ['#FAA4FF', '#C876FF']

interface VideoTierSliderProps {
  /** In seconds; values that aren't offered are shown as the shortest length. */
  value: number
  disabled?: boolean
  /** Matches the background around the slider. */
  theme?: keyof typeof THEMES
  hint?: string
  /** Fires when the finger is lifted at another length. */
  onChange(seconds: VideoSeconds): void
  style?: StyleProp<ViewStyle>
}

/** A slider for the length of a role's videos. */
export function VideoTierSlider({
  value,
  disabled = false,
  theme = 'dark',
  hint = t('videoTierSlider.text.set_the_loop_video_duration'),
  onChange,
  style,
}: VideoTierSliderProps) {
  const colors = THEMES[theme]
  const [passing, setPassing] = useState<number>()
  const at = passing ?? Math.max(0, VIDEO_SECONDS_OPTIONS.indexOf(value as VideoSeconds))
  const last = VIDEO_SECONDS_OPTIONS.length - 1
  const half = W(THUMB) / 2
  const choose = (index: number) => {
    setPassing(undefined)
    const seconds = VIDEO_SECONDS_OPTIONS[index]!
    if (seconds !== value) onChange(seconds)
  }
  return (
    <View style={[disabled && styles.disabled, style]}>
      <Slider
        testID="video-seconds"
        accessibilityLabel={hint}
        value={at}
        valueText={`${VIDEO_SECONDS_OPTIONS[at]}S`}
        max={last}
        step={1}
        inset={half}
        disabled={disabled}
        style={styles.slider}
        onSlide={setPassing}
        onDone={choose}
      >
        {width => {
          const centre = (index: number) => half + ((width - 2 * half) * index) / last
          return (
            <>
              <View style={[styles.track, { backgroundColor: colors.track }]}>
                <LinearGradient
                  colors={FILL}
                  start={LEFT}
                  end={RIGHT}
                  style={[styles.fill, { width: centre(at) }]}
                />
              </View>
              {VIDEO_SECONDS_OPTIONS.map((seconds, index) => (
                <View
                  key={seconds}
                  style={[
                    styles.dot,
                    {
                      left: centre(index) - W(DOT) / 2,
                      backgroundColor: index <= at ? PASSED_DOT : colors.dot,
                    },
                  ]}
                />
              ))}
              <View style={[styles.thumb, { left: centre(at) - half }]} />
            </>
          )
        }}
      </Slider>
      <View aria-hidden style={styles.labels}>
        {VIDEO_SECONDS_OPTIONS.map((seconds, index) => (
          <Text
            key={seconds}
            style={[
              styles.label,
              { color: colors.label },
              index === at && [styles.chosen, { color: colors.chosen }],
            ]}
          >
            {seconds}S
          </Text>
        ))}
      </View>
      <Text style={[styles.hint, theme === 'dark' && styles.onDark]}>{hint}</Text>
    </View>
  )
}

const THUMB = 44
const TRACK = 30
const DOT = 10

const styles = responsiveStyles(() => ({
  disabled: { opacity: 0.4 },
  slider: { height: W(THUMB) },
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: (W(THUMB) - W(TRACK)) / 2,
    height: W(TRACK),
    borderRadius: W(TRACK) / 2,
    overflow: 'hidden',
  },
  fill: { height: '100%' },
  dot: {
    position: 'absolute',
    top: (W(THUMB) - W(DOT)) / 2,
    width: W(DOT),
    height: W(DOT),
    borderRadius: W(DOT) / 2,
  },
  thumb: {
    position: 'absolute',
    width: W(THUMB),
    height: W(THUMB),
    borderRadius: W(THUMB) / 2,
    backgroundColor: Palette.light,
    boxShadow: `0 ${W(2)}px ${W(10)}px ${alpha(Palette.night, 0.3)}`,
  },
  labels: { marginTop: W(12), flexDirection: 'row', justifyContent: 'space-between' },
  label: { width: W(THUMB), fontSize: W(20), lineHeight: W(29), textAlign: 'center', opacity: 0.5 },
  chosen: { fontWeight: '700', opacity: 1 },
  hint: { marginTop: W(12), fontSize: W(22), lineHeight: W(32), color: Palette.inkFaint },
  onDark: { color: Palette.textQuiet },
}))
