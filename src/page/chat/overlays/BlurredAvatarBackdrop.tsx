import { useState } from 'react'
import { Animated, Image, type ImageLoadEvent, StyleSheet, useWindowDimensions, View } from 'react-native'
import { alpha, Palette } from '../../../look/Palette'
import { isIOS } from '../../../native/platform'
import { BlurView } from '../../../native/views/BlurView'
import { withoutSignature } from '../../../services/values/signedUrls'

const APPEARS = 240

interface BlurredAvatarBackdropProps {
  avatarUrl: string
  /** Address of a picture that is shown until the role's has loaded. */
  behindUrl?: string
}

/** A role's picture, blurred and dimmed. Fills the screen's height, and fades in once it has loaded. */
export function BlurredAvatarBackdrop({ avatarUrl, behindUrl = '' }: BlurredAvatarBackdropProps) {
  return (
    <View style={styles.box}>
      {behindUrl !== '' && (
        <>
          <Image
            accessibilityIgnoresInvertColors
            source={{ uri: behindUrl }}
            blurRadius={8}
            resizeMode="cover"
            fadeDuration={0}
            style={StyleSheet.absoluteFill}
          />
          <View style={[StyleSheet.absoluteFill, styles.shade]} />
        </>
      )}
      {avatarUrl !== '' && <Picture key={withoutSignature(avatarUrl)} url={avatarUrl} />}
    </View>
  )
}

function Picture({ url }: { url: string }) {
  // Keeps the first address: with another signature the same picture would load again.
  const [uri] = useState(url)
  const window = useWindowDimensions()
  const [ratio, setRatio] = useState(0)
  const [opacity] = useState(() => new Animated.Value(0))
  const loaded = ({ nativeEvent: { source } }: ImageLoadEvent) => {
    setRatio(source.width / source.height || 0)
    Animated.timing(opacity, { toValue: 1, duration: APPEARS, useNativeDriver: true }).start()
  }
  const size = ratio ? { width: window.height * ratio, height: window.height } : window
  return (
    <Animated.View style={[styles.box, { opacity }]}>
      <Image
        accessibilityIgnoresInvertColors
        source={{ uri }}
        blurRadius={8}
        resizeMode="contain"
        fadeDuration={0}
        style={size}
        onLoad={loaded}
      />
      {isIOS ? (
        <BlurView blurType="dark" blurAmount={8} style={StyleSheet.absoluteFill} />
      ) : (
        <View style={[StyleSheet.absoluteFill, styles.dim]} />
      )}
      <View style={[StyleSheet.absoluteFill, styles.shade]} />
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  box: {
    ...StyleSheet.absoluteFill,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.night,
  },
  dim: { backgroundColor: alpha(Palette.dark, 0.55) },
  shade: { backgroundColor: alpha(Palette.dark, 0.35) },
})
