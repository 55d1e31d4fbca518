import { ActivityIndicator, Image, type ImageSourcePropType, useWindowDimensions, View } from 'react-native'
import back from '../../assets/common/icon_nav_back.png'
import corners from '../../assets/media/icon_corners.png'
import more from '../../assets/media/icon_more.png'
import star from '../../assets/media/icon_star.png'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { overScene } from '../../look/overScene'
import { alpha, Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { SafeAreaOverlay } from '../safeArea/SafeAreaOverlay'

interface PreviewControlsProps {
  /** Position in the list, such as "2/5". */
  place: string
  isRedoing: boolean
  isGeneratingVideo: boolean
  onBack(): void
  /** Buttons without a callback are hidden. */
  onMore?(): void
  onGenerateVideo?(): void
  onFullScreen?(): void
}

/** The controls above the pictures of `MediaPreview`. */
export function PreviewControls({
  place,
  isRedoing,
  isGeneratingVideo,
  onBack,
  onMore,
  onGenerateVideo,
  onFullScreen,
}: PreviewControlsProps) {
  const { width, height } = useWindowDimensions()
  const isLandscape = width > height
  // In low windows the usual place of the buttons would be over a face.
  const lower = { transform: [{ translateY: Math.max(0, W(273) - height * 0.21) }] }
  return (
    <SafeAreaOverlay includeAndroidInsets>
      <View style={[styles.bar, isLandscape && styles.landscapeBar]}>
        <Disc testID="preview-back" label={t('common.btn.return')} icon={back} onPress={onBack} />
        <Text role="heading" style={styles.place}>
          {place}
        </Text>
        {onMore ? (
          <Disc testID="preview-more" label={t('shortDramaPlayer.text.more')} icon={more} onPress={onMore} />
        ) : (
          <View style={styles.disc} />
        )}
      </View>
      {isRedoing && (
        <View style={[styles.redoing, lower]}>
          <ActivityIndicator size="small" color={Palette.text} />
          <Text style={styles.redoingText}>{t('home.list.menu.redoing')}</Text>
        </View>
      )}
      <View style={[styles.actions, isLandscape && styles.landscapeActions, lower]}>
        {onGenerateVideo && (
          <DebounceButton
            testID="generate-video"
            activeOpacity={0.7}
            disabled={isGeneratingVideo}
            aria-busy={isGeneratingVideo}
            style={[styles.action, styles.wide]}
            onPress={onGenerateVideo}
          >
            {isGeneratingVideo ? (
              <ActivityIndicator size="small" color={Palette.text} />
            ) : (
              <Image source={star} style={styles.icon} />
            )}
            <Text style={styles.words}>
              {t(
                isGeneratingVideo ? 'mediaPreview.text.video_generating' : 'mediaPreview.text.generate_video',
              )}
            </Text>
          </DebounceButton>
        )}
        {onFullScreen ? (
          <DebounceButton
            testID="full-screen"
            accessibilityLabel={t('shortDramaPlayer.text.watch_fullscreen')}
            activeOpacity={0.7}
            style={[styles.action, styles.round]}
            onPress={onFullScreen}
          >
            <Image source={corners} style={styles.large} />
          </DebounceButton>
        ) : (
          // Keeps the other button in its place until the picture has loaded.
          <View pointerEvents="none" style={styles.round} />
        )}
      </View>
    </SafeAreaOverlay>
  )
}

interface DiscProps {
  testID: string
  label: string
  icon: ImageSourcePropType
  onPress(): void
}

const Disc = ({ testID, label, icon, onPress }: DiscProps) => (
  <DebounceButton
    testID={testID}
    accessibilityLabel={label}
    activeOpacity={0.7}
    style={[styles.disc, styles.dark]}
    onPress={onPress}
  >
    <Image source={icon} style={styles.icon} />
  </DebounceButton>
)

const BUTTON = 'rgba(72, 66, 96, 0.72)'

const styles = responsiveStyles(() => ({
  bar: {
    height: W(96),
    paddingHorizontal: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  landscapeBar: { marginTop: W(12) },
  place: { fontSize: W(36), lineHeight: W(50), fontWeight: '700', color: Palette.text, ...overScene() },
  disc: {
    width: W(60),
    height: W(60),
    borderRadius: W(30),
    alignItems: 'center',
    justifyContent: 'center',
  },
  dark: { backgroundColor: alpha(Palette.night, 0.4) },
  icon: { width: W(32), height: W(32) },
  large: { width: W(40), height: W(40) },
  actions: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: W(273),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: W(24),
    pointerEvents: 'box-none',
  },
  landscapeActions: { bottom: W(273 + 24) },
  action: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: BUTTON,
  },
  wide: { height: W(83), paddingHorizontal: W(36), gap: W(12), borderRadius: W(42) },
  round: { width: W(80), height: W(80), borderRadius: W(40) },
  words: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  redoing: {
    position: 'absolute',
    bottom: W(180),
    alignSelf: 'center',
    height: W(64),
    paddingHorizontal: W(28),
    gap: W(12),
    borderRadius: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: alpha(Palette.night, 0.66),
    pointerEvents: 'none',
  },
  redoingText: { fontSize: W(26), lineHeight: W(36), color: Palette.text },
}))
