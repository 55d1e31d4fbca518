import { useState } from 'react'
import { Image, StyleSheet, useWindowDimensions, View } from 'react-native'
import { BlurView } from '../../../native/BlurView'
import { isIOS } from '../../../native/platform'

/** A role's picture, out of focus and dimmed: it fills the screen's height. */
export function BlurredAvatarBackdrop({ avatarUrl }: { avatarUrl: string }) {
  return <View style={styles.box}>{avatarUrl !== '' && <Picture key={avatarUrl} url={avatarUrl} />}</View>
}

function Picture({ url }: { url: string }) {
  const window = useWindowDimensions()
  const [ratio, setRatio] = useState(0)
  const size = ratio ? { width: window.height * ratio, height: window.height } : window
  return (
    <>
      <Image
        source={{ uri: url }}
        blurRadius={8}
        resizeMode="contain"
        fadeDuration={0}
        style={size}
        onLoad={({ nativeEvent: { source } }) => setRatio(source.width / source.height || 0)}
        onError={() => setRatio(0)}
      />
      {ratio > 0 && (
        <>
          {isIOS ? (
            <BlurView blurType="dark" blurAmount={8} style={StyleSheet.absoluteFill} />
          ) : (
            <View style={[StyleSheet.absoluteFill, styles.dim]} />
          )}
          <View style={[StyleSheet.absoluteFill, styles.shade]} />
        </>
      )}
    </>
  )
}

const styles = StyleSheet.create({
  box: {
    ...StyleSheet.absoluteFill,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#0D0916',
  },
  dim: { backgroundColor: 'rgba(0, 0, 0, 0.55)' },
  shade: { backgroundColor: 'rgba(0, 0, 0, 0.35)' },
})
