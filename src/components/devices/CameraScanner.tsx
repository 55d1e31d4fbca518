import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, Image, StyleSheet, View } from 'react-native'
import laser from '../../assets/badge/laser.png'
import { BaseConfig } from '../../config/BaseConfig'
import { background } from '../../core/background'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { useReducedMotion } from '../../look/useReducedMotion'
import { CodeCamera } from '../../native/pictures/CodeCamera'
import { Router } from '../../navigation/Router'
import { PermissionManager } from '../../services/PermissionManager'
import { Text } from '../basic/Text'
import { ArrowLink } from '../buttons/ArrowLink'
import { DebounceButton } from '../buttons/DebounceButton'
import { SafeAreaFooter, SafeAreaOverlay } from '../safeArea/SafeAreaOverlay'

interface CameraScannerProps {
  /** Called several times a second while a code is in view. */
  onRead(code: string): void
  onClose(): void
  /** Shown at the right end of the top row. */
  action?: ReactNode
  /** Shown below the camera's picture. */
  children: ReactNode
}

/** Milliseconds until the system's settings cover the app. */
const SETTINGS_OPEN = 500

/**
 * Shows the back camera's picture and reads the codes in it. Without the permission it links to the system's settings.
 */
export function CameraScanner({ onRead, onClose, action, children }: CameraScannerProps) {
  const [isUsable, setUsable] = useState<boolean>()
  const [visits, setVisits] = useState(0)
  useEffect(() => {
    const scope = new Scope()
    // Polls while the permission is missing: the user may grant it in the system's settings and return.
    const ask = async () => {
      if (visits) await scope.pause(SETTINGS_OPEN)
      while (!scope.isEnded) {
        const isAllowed = await PermissionManager.checkPermission('camera')
        if (!scope.isEnded) setUsable(isAllowed)
        if (isAllowed) return
        await scope.pause(SECOND)
      }
    }
    background(ask(), 'asking for the camera')
    return scope.end
  }, [visits])
  return (
    <View style={styles.screen}>
      <View style={styles.view}>
        {isUsable && (
          <CodeCamera style={StyleSheet.absoluteFill} onRead={onRead} onError={() => setUsable(false)} />
        )}
        {isUsable && <Laser />}
        {isUsable === false && (
          <View style={styles.refused}>
            <Text style={styles.words}>{t('rNCameraModal.text.enable_camera_permissions_and_scan')}</Text>
            <ArrowLink
              text={t('chat.mic_permission.btn.go_settings')}
              textStyle={styles.settings}
              onPress={() => {
                Router.runURIAction(`${BaseConfig.scheme}://systemSettings`)
                // Also mounts the camera again if it failed although it is allowed.
                setVisits(visits + 1)
              }}
            />
          </View>
        )}
      </View>
      <SafeAreaFooter style={styles.ground}>
        <View style={styles.footer}>{children}</View>
      </SafeAreaFooter>
      <SafeAreaOverlay includeAndroidInsets>
        <View style={styles.top}>
          <DebounceButton
            testID="scan-back"
            accessibilityLabel={t('common.btn.return')}
            hitSlop={W(20)}
            onPress={onClose}
          >
            <Image source={Res.icon.back} style={styles.back} />
          </DebounceButton>
          {action}
        </View>
      </SafeAreaOverlay>
    </View>
  )
}

const SWEEP = 3 * SECOND
const LASER = 152

function Laser() {
  const [height, setHeight] = useState(0)
  const [way] = useState(() => new Animated.Value(0))
  const isStill = useReducedMotion()
  useEffect(() => {
    if (isStill) return way.setValue(0.5)
    const sweep = Animated.timing(way, {
      toValue: 1,
      duration: SWEEP,
      easing: Easing.linear,
      useNativeDriver: true,
    })
    const loop = Animated.loop(sweep)
    loop.start()
    return loop.stop
  }, [way, isStill])
  const translateY = way.interpolate({
    inputRange: [0, 1],
    outputRange: [0, Math.max(0, height - W(LASER))],
  })
  return (
    <View
      style={[StyleSheet.absoluteFill, styles.beam]}
      onLayout={({ nativeEvent: { layout } }) => setHeight(layout.height)}
    >
      <Animated.Image
        source={laser}
        resizeMode="stretch"
        style={[styles.laser, { transform: [{ translateY }] }]}
      />
    </View>
  )
}

const styles = responsiveStyles(() => ({
  screen: { flex: 1, backgroundColor: Palette.dark },
  view: { flex: 1, overflow: 'hidden' },
  beam: { pointerEvents: 'none' },
  laser: { width: '100%', height: W(LASER) },
  refused: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: W(64), gap: W(32) },
  words: { fontSize: W(32), lineHeight: W(46), textAlign: 'center', color: Palette.text },
  settings: { color: Palette.accentText },
  ground: { backgroundColor: Palette.dark },
  footer: { paddingHorizontal: W(32), paddingVertical: W(55) },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: W(20),
    marginHorizontal: W(40),
  },
  back: { width: W(40), height: W(40) },
}))
