import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, Image, StyleSheet, View } from 'react-native'
import { t } from '../../../i18n/KeyedI18n'
import { alpha, Palette } from '../../../look/Palette'
import { isIOS } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'
import { BlurredAvatarBackdrop } from './BlurredAvatarBackdrop'
import { useFadeOut } from './useFadeOut'

interface RoleSwitchOverlayProps {
  avatarUrl: string
  /** Who is coming, for a screen reader. */
  title: string
  /** The background that is on screen; empty when there is none. */
  sceneUrl: string
  /** There is a scene to see through the glass. */
  hasScene: boolean
  isHiding: boolean
  onGone(): void
  children: ReactNode
}

const APPEARS = 120
const LEAVING = { duration: 340, easing: Easing.inOut(Easing.quad), stays: 160 }

/** Frosted glass over the scene, or the new role's picture out of focus, while one role follows another. */
export function RoleSwitchOverlay({
  avatarUrl,
  title,
  sceneUrl,
  hasScene,
  isHiding,
  onGone,
  children,
}: RoleSwitchOverlayProps) {
  const leaving = useFadeOut(isHiding, onGone, LEAVING)
  const [coming] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(coming, {
      toValue: 1,
      duration: APPEARS,
      easing: Easing.out(Easing.quad),
      useNativeDriver: true,
    }).start()
  }, [coming])
  // Once the scene is gone its picture stays: going back to the glass would flash.
  const [isBare, setBare] = useState(!hasScene)
  if (!hasScene && !isBare) setBare(true)
  // What the role before leaves behind stands there out of focus until the next one's picture has come.
  const [leftUrl] = useState(sceneUrl)
  return (
    <Animated.View
      testID="role-switch"
      aria-live="polite"
      aria-label={title || t('chat.role_switch.default_title')}
      style={[styles.cover, { opacity: isBare && leftUrl ? leaving : Animated.multiply(coming, leaving) }]}
    >
      {isBare ? (
        <BlurredAvatarBackdrop avatarUrl={avatarUrl} behindUrl={leftUrl} />
      ) : isIOS ? (
        <BlurView blurType="light" blurAmount={12} style={StyleSheet.absoluteFill} />
      ) : (
        // Android has no glass that could blur: the scene's own picture stands there out of focus.
        leftUrl !== '' && (
          <Image
            source={{ uri: leftUrl }}
            blurRadius={12}
            resizeMode="cover"
            fadeDuration={0}
            style={StyleSheet.absoluteFill}
          />
        )
      )}
      <View style={[StyleSheet.absoluteFill, styles.dim]} />
      {children}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  cover: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  dim: { backgroundColor: alpha(Palette.dark, 0.12) },
})
