import { useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { useRetryKey } from '../../../components/useRetryKey'
import { observer } from '../../../look/observer'
import { SideMaskVideoView } from '../../../native/media/SideMaskVideoView'
import { isAndroid } from '../../../native/platform'
import type { SeenView } from '../../touch/measureInWindow'
import type { HomeScreen } from '../screen/HomeScreen'
import { CgOverlay } from './CgOverlay'

/** The role's scene: the background, the role, and at times a cut-scene over both. */
export function RoleStage({ home }: { home: HomeScreen }) {
  return (
    <View accessibilityIgnoresInvertColors style={styles.stage}>
      <Background home={home} />
      <Role home={home} />
      <CgOverlay home={home} />
    </View>
  )
}

const Background = observer(function Background({ home }: { home: HomeScreen }) {
  const { chat, measures, cameras, composerRoom, covers } = home
  const { backgroundImage, storyboardRoleId: role } = home.model
  const [hasFailed, setFailed] = useState(false)
  const picture = { uri: backgroundImage, role, key: `${backgroundImage} ${useRetryKey(hasFailed)}` }
  /** Stays behind the next picture until that has loaded: the scene would be black meanwhile. */
  const [loaded, setLoaded] = useState<typeof picture>()
  if (!backgroundImage && loaded) setLoaded(undefined)
  if (!backgroundImage) return null
  const { width, height, longSide } = measures
  const isPinned = isAndroid && measures.isLandscape
  const square = {
    width: longSide,
    height: longSide,
    left: isPinned ? 0 : (width - longSide) / 2,
    top: isPinned ? 0 : (height - longSide) / 2,
  }
  const outcome = {
    onLoad() {
      setFailed(false)
      setLoaded(picture)
      covers.backgroundLoaded()
    },
    onError() {
      setFailed(true)
      // Nobody stays in another role's room.
      setLoaded(last => (last?.role === role ? last : undefined))
      chat.scene.shown.backgroundFailed()
    },
  }
  return (
    <Animated.View style={[styles.layer, square, composerRoom.shift.background]}>
      {(loaded && loaded.key !== picture.key ? [loaded, picture] : [picture]).map(({ uri, key }) => (
        <Animated.Image
          key={key}
          source={{ uri }}
          resizeMode="cover"
          fadeDuration={0}
          {...(key === picture.key && outcome)}
          style={[StyleSheet.absoluteFill, cameras.role.background]}
        />
      ))}
    </Animated.View>
  )
})

/** Always the same view, so that the clip goes on when the layout changes. */
const Role = observer(function Role({ home }: { home: HomeScreen }) {
  const { chat, measures, cameras, composerRoom, interaction } = home
  const side = measures.longSide
  return (
    <Animated.View
      style={[
        styles.layer,
        styles.room,
        { justifyContent: measures.isLandscape ? 'flex-start' : 'flex-end' },
      ]}
    >
      <Animated.View style={[{ width: side, height: side }, composerRoom.shift.clip]}>
        <Measured onView={interaction.setBox} />
        <Animated.View style={[StyleSheet.absoluteFill, cameras.role.clip]}>
          <SideMaskVideoView
            ref={chat.clips.setAlphaVideoRef}
            style={styles.clip}
            onPlay={event => chat.clips.onAnimationStarted(event.nativeEvent)}
            onSwitched={event => chat.clips.onAnimationSwitched(event.nativeEvent)}
            onPresented={event => {
              chat.clips.onAnimationPresented(event.nativeEvent)
              interaction.outfit?.reactions.onPresented(event.nativeEvent)
            }}
            onOutfitReaction={event => interaction.outfit?.reactions.onReaction(event.nativeEvent)}
            onPause={chat.clips.onAnimationPaused}
            onStop={chat.clips.onAnimationStopped}
            onError={event => chat.clips.onAnimationError(event.nativeEvent)}
            onPreloadError={event => chat.clips.onAnimationPreloadError(event.nativeEvent)}
          />
          <Measured onView={interaction.setPicture} />
        </Animated.View>
      </Animated.View>
      <Animated.View style={[styles.probe, cameras.role.tilted]}>
        <Measured onView={interaction.setProbe} />
      </Animated.View>
    </Animated.View>
  )
})

/**
 * Fills its parent, to measure the parent's place. Without `collapsable={false}` the system would leave out the empty
 * view.
 */
const Measured = ({ onView }: { onView(view: SeenView | null): void }) => (
  <View ref={onView} collapsable={false} style={StyleSheet.absoluteFill} />
)

const styles = StyleSheet.create({
  stage: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  layer: { position: 'absolute' },
  room: { top: 0, bottom: 0, left: 0, right: 0, alignItems: 'center' },
  probe: { position: 'absolute', top: 0, left: 0, width: 1, height: 1 },
  clip: { width: '100%', height: '100%', transform: [{ scaleX: isAndroid ? -1 : 1 }] },
})
