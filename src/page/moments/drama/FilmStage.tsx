import type { Ref } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import corners from '../../../assets/media/icon_corners.png'
import play from '../../../assets/media/icon_play.png'
import logo from '../../../assets/tolvi/icon_logo.png'
import { AudioFocus } from '../../../components/AudioFocus'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { PillButton } from '../../../components/buttons/PillButton'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { FilmPlayer, type FilmPlayerHandle } from '../../../native/media/FilmPlayer'
import type { ShortDramaPlayerVM } from './ShortDramaPlayerVM'

interface FilmStageProps {
  ref: Ref<FilmPlayerHandle>
  vm: ShortDramaPlayerVM
  cover?: string
  /** In points: the area into which the film is fitted. */
  width: number
  height: number
  /** Turns the screen to landscape. Without it wide films have no button for that. */
  onTurn?(): void
}

/** The film with its watermark, play button, spinner or error, and the landscape button below it. */
export const FilmStage = observer(function FilmStage({
  ref,
  vm,
  cover,
  width,
  height,
  onTurn,
}: FilmStageProps) {
  const { film, state, paused, url } = vm
  // Without a known size the film counts as filling the area.
  const hasSize = film.width > 0 && film.height > 0
  const scale = hasSize ? Math.min(width / film.width, height / film.height) : 1
  const filmWidth = hasSize ? film.width * scale : width
  /** Points left free at each side of the film. */
  const beside = (width - filmWidth) / 2
  const above = hasSize ? (height - film.height * scale) / 2 : 0
  const logoWidth = Math.min(W(95), 0.12 * filmWidth)
  return (
    <View style={StyleSheet.absoluteFill}>
      {cover && height > width && (
        <Image
          accessibilityIgnoresInvertColors
          source={{ uri: cover }}
          blurRadius={60}
          fadeDuration={0}
          style={styles.glow}
        />
      )}
      <AudioFocus isPlaying={vm.hasSound} />
      {url !== '' && (
        <FilmPlayer
          key={vm.attempt}
          ref={ref}
          source={url}
          paused={paused}
          style={StyleSheet.absoluteFill}
          onLoad={vm.loaded}
          onProgress={vm.progressed}
          onBuffer={vm.buffered}
          onError={vm.failed}
          onInterrupted={vm.pause}
        />
      )}
      {state !== 'failed' && (
        <TouchableOpacity
          testID="film"
          accessibilityLabel={t('shortDramaPlayer.title.drama_player')}
          activeOpacity={1}
          style={StyleSheet.absoluteFill}
          onPress={vm.tapped}
        />
      )}
      {state === 'ready' && (
        <Image
          source={logo}
          resizeMode="contain"
          style={[
            styles.logo,
            { right: beside + W(8), top: above + W(2), width: logoWidth, height: logoWidth / LOGO_SHAPE },
          ]}
        />
      )}
      {state === 'ready' && paused && !vm.isSeeking && (
        <View style={styles.centre}>
          <DebounceButton
            testID="large-play"
            accessibilityLabel={FitStr('播放')}
            activeOpacity={0.8}
            style={styles.play}
            onPress={vm.togglePlayback}
          >
            <Image source={play} style={styles.playIcon} />
          </DebounceButton>
        </View>
      )}
      {state === 'loading' && <DelayedSpinner color={Palette.text} />}
      {state === 'failed' && (
        <View style={styles.centre}>
          <Text style={styles.failure}>
            {t(url ? 'common.text.video_loading_failed' : 'shortDramaPlayer.text.no_video_url_available')}
          </Text>
          {url !== '' && (
            <PillButton
              testID="reload"
              title={t('common.text.reload')}
              buttonStyle={styles.glass}
              onPress={vm.retry}
            />
          )}
        </View>
      )}
      {onTurn && vm.isWide && vm.areControlsShown && state === 'ready' && (
        <View style={[styles.below, { top: height - above + W(16) }]}>
          <DebounceButton testID="watch-wide" activeOpacity={0.7} style={styles.wide} onPress={onTurn}>
            <Image source={corners} style={styles.corners} />
            <Text style={styles.wideText}>{t('shortDramaPlayer.text.watch_fullscreen')}</Text>
          </DebounceButton>
        </View>
      )}
    </View>
  )
})

/** Width divided by height. */
const LOGO_SHAPE = 5.14

const GLASS = alpha(Palette.light, 0.16)

const styles = responsiveStyles(() => ({
  glow: { ...StyleSheet.absoluteFill, opacity: 0.3 },
  logo: {
    position: 'absolute',
    opacity: 0.75,
    pointerEvents: 'none',
  },
  centre: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: W(24),
    pointerEvents: 'box-none',
  },
  play: {
    width: W(132),
    height: W(132),
    borderRadius: W(66),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.5),
  },
  playIcon: { width: W(60), height: W(60), marginLeft: W(8) },
  failure: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
  glass: { borderWidth: 0, backgroundColor: GLASS },
  below: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  wide: {
    height: W(72),
    paddingHorizontal: W(28),
    borderRadius: W(36),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(12),
    backgroundColor: GLASS,
  },
  corners: { width: W(32), height: W(32) },
  wideText: { fontSize: W(26), lineHeight: W(36), fontWeight: '500', color: Palette.text },
}))
