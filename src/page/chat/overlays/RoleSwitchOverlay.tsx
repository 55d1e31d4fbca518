import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, Image, StyleSheet, View } from 'react-native'
import { Scope } from '../../../core/Scope'
import { alpha, Palette } from '../../../look/Palette'
import { isIOS } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'
import { BlurredAvatarBackdrop } from './BlurredAvatarBackdrop'
import { useFadeOut } from './useFadeOut'

interface RoleSwitchOverlayProps {
  avatarUrl: string
  /** Address of the background on screen; empty without one. */
  sceneUrl: string
  /** A scene is visible behind the overlay. */
  hasScene: boolean
  /** The new role is on screen, not only the background. */
  isRoleDrawn: boolean
  isHiding: boolean
  onGone(): void
  children: ReactNode
}

const APPEARS = 120
const LEAVING = { duration: 340, easing: Easing.inOut(Easing.quad), stays: 160 }
/** Milliseconds. Until the new role's clip starts, the previous role stands in front of the new background. */
const LONGEST_WAIT = 800

/** Covers a role switch: blurs the scene beneath, or shows the new role's picture out of focus. */
export function RoleSwitchOverlay({
  avatarUrl,
  sceneUrl,
  hasScene,
  isRoleDrawn,
  isHiding,
  onGone,
  children,
}: RoleSwitchOverlayProps) {
  // Stays true: between two clips the fade would stop halfway.
  const [canLeave, setCanLeave] = useState(false)
  if (isHiding && isRoleDrawn && !canLeave) setCanLeave(true)
  useEffect(() => {
    if (!isHiding) return
    const life = new Scope()
    life.after(LONGEST_WAIT, () => setCanLeave(true))
    return life.end
  }, [isHiding])
  const leaving = useFadeOut(isHiding && canLeave, onGone, LEAVING)
  const [coming] = useState(() => new Animated.Value(0))
  useEffect(() => {
    Animated.timing(coming, {
      toValue: 1,
      duration: APPEARS,
      easing: Easing.out(Easing.quad),
      useNativeDriver: true,
    }).start()
  }, [coming])
  // Once the scene is gone the picture stays: going back to the blurred view would flash.
  const [isBare, setBare] = useState(!hasScene)
  if (!hasScene && !isBare) setBare(true)
  // The previous role's background, shown out of focus until the new role's picture has loaded.
  const [leftUrl] = useState(sceneUrl)
  return (
    <Animated.View
      testID="role-switch"
      style={[styles.cover, { opacity: isBare && leftUrl ? leaving : Animated.multiply(coming, leaving) }]}
    >
      {isBare ? (
        <BlurredAvatarBackdrop avatarUrl={avatarUrl} behindUrl={leftUrl} />
      ) : isIOS ? (
        <BlurView blurType="light" blurAmount={12} style={StyleSheet.absoluteFill} />
      ) : (
        // Android can't blur the view beneath: the scene's own background is shown out of focus.
        leftUrl !== '' && (
          <Image
            accessibilityIgnoresInvertColors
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
