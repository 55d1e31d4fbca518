import { useEffect, useState } from 'react'
import { Animated, Easing, Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import logo from '../../../assets/chat/icon_cold_start_logo.png'
import wordmark from '../../../assets/chat/icon_cold_start_wordmark_global.png'
import { Text } from '../../../components/basic/Text'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { MarketConfig } from '../../../config/MarketConfig'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { network } from '../../../native/network'
import { launchPicture } from '../../../native/pictures/launchPicture'
import { LinearGradient } from '../../../native/views/LinearGradient'
import { ROLE_INIT_COMPLETE_PROGRESS_MS, ROLE_INIT_PROGRESS_TO_95_MS } from '../ChatConstants'
import type { HomeScreen } from '../screen/HomeScreen'
import { BlurredAvatarBackdrop } from './BlurredAvatarBackdrop'
import { stuckWords } from './stuckWords'
import { useFadeOut } from './useFadeOut'

interface ColdStartLoadingProps {
  home: HomeScreen
}

const LEAVING = { duration: 360, easing: Easing.out(Easing.cubic) }
const STEPS = [
  'chat.cold_start.progress.1',
  'chat.cold_start.progress.2',
  'chat.cold_start.progress.3',
  'chat.cold_start.progress.4',
] as const
/** Needs no retry button: the start continues by itself once the phone is connected. */
const NO_NETWORK = 'request.text.network_abnormality_detected_please_chec'

/** Covers the screen during the first start: the app's logo, and the progress of loading the first role. */
export const ColdStartLoading = observer(function ColdStartLoading({ home }: ColdStartLoadingProps) {
  const { covers, model } = home
  const opacity = useFadeOut(covers.coldStart === 'fading', covers.coldStartGone, LEAVING)
  return (
    <Animated.View testID="cold-start" style={[styles.cover, { opacity }]}>
      <Mark avatarUrl={model.loadingRoleImageUrl} />
      <Progress home={home} />
    </Animated.View>
  )
})

/** On iPhones in the global market the picture of the launch screen stays. */
function Mark({ avatarUrl }: { avatarUrl: string }) {
  if (!MarketConfig.isGlobal)
    return (
      <>
        <BlurredAvatarBackdrop avatarUrl={avatarUrl} />
        <Image source={logo} style={styles.logo} />
      </>
    )
  if (launchPicture)
    return <Image source={launchPicture} resizeMode="cover" style={StyleSheet.absoluteFill} />
  return <Image source={wordmark} style={styles.wordmark} />
}

function useIsOffline() {
  const [isOffline, setOffline] = useState(false)
  useEffect(() => network.watch(({ isConnected }) => setOffline(!isConnected)), [])
  return isOffline
}

const Progress = observer(function Progress({ home }: ColdStartLoadingProps) {
  const { connection, scene } = home.chat
  const { isOffline: isAway, refusal } = connection
  const { roleInitializationProgress } = scene.first
  const isComplete = roleInitializationProgress >= 1
  const { width, height } = useWindowDimensions()
  // The server may be out of reach though the phone has a network: one that requires a sign-in, for instance.
  const isOffline = useIsOffline() || isAway
  const [progress] = useState(() => new Animated.Value(isComplete ? 1 : 0))
  const [step, setStep] = useState(isComplete ? STEPS.length - 1 : 0)
  useEffect(() => {
    const listener = progress.addListener(({ value }) =>
      setStep(Math.min(STEPS.length - 1, Math.floor(value * STEPS.length))),
    )
    return () => progress.removeListener(listener)
  }, [progress])
  useEffect(() => {
    if (isOffline && !isComplete) return
    Animated.timing(progress, {
      toValue: isComplete ? 1 : 0.95,
      duration: isComplete ? ROLE_INIT_COMPLETE_PROGRESS_MS : ROLE_INIT_PROGRESS_TO_95_MS,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    }).start()
    return () => progress.stopAnimation()
  }, [isComplete, isOffline, progress])

  const isLandscape = width > height
  const track = isLandscape ? W(375) : width / 2
  const place = { width: track, bottom: isLandscape ? W(64) : height * 0.2 }
  return (
    <View style={[styles.progress, place]}>
      <View style={styles.track}>
        {/* Moved instead of stretched: its ends stay round, and no layout runs. */}
        <Animated.View
          style={[
            styles.bar,
            {
              transform: [
                { translateX: progress.interpolate({ inputRange: [0, 1], outputRange: [-track, 0] }) },
              ],
            },
          ]}
        >
          <LinearGradient colors={PROGRESS} start={LEFT} end={RIGHT} style={styles.bar} />
        </Animated.View>
      </View>
      <Text style={styles.text}>
        {refusal || (isOffline ? t(NO_NETWORK) : (stuckWords(scene) ?? t(STEPS[step] ?? STEPS[0])))}
      </Text>
    </View>
  )
})

const PROGRESS = ['#8147FF', '#BA54FA', '#FB64C3']

const styles = responsiveStyles(() => ({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.night,
    pointerEvents: 'none',
  },
  wordmark: { width: W(176), height: W(176) / 0.7511737, marginBottom: W(88) },
  logo: { width: W(272), height: W(272) / 1.0023585 },
  progress: { position: 'absolute', alignItems: 'center' },
  track: {
    alignSelf: 'stretch',
    height: W(8),
    borderRadius: W(4),
    overflow: 'hidden',
    backgroundColor: alpha(Palette.light, 0.16),
  },
  bar: { width: '100%', height: '100%', borderRadius: W(4) },
  /** Wider than the progress bar, so that most texts fit on one line. */
  text: {
    width: W(640),
    marginTop: W(18),
    fontSize: W(24),
    lineHeight: W(36),
    color: Palette.textQuiet,
    textAlign: 'center',
  },
}))
