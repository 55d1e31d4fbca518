import { useEffect, useState } from 'react'
import { Animated, Image, StyleSheet, View } from 'react-native'
import { SegmentVideo } from '../../../components/segments/SegmentVideo'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { HomeScreen } from '../screen/HomeScreen'
import { coverScale } from './cgStage'

/** The cut-scene over the role: a picture, a video, or a loop of several. Transparent until it has loaded. */
export const CgOverlay = observer(function CgOverlay({ home }: { home: HomeScreen }) {
  return home.cameras.cgFade.isDrawn && home.chat.clips.cutScene.cgUrl !== '' && <CutScene home={home} />
})

const CutScene = observer(function CutScene({ home }: { home: HomeScreen }) {
  const { chat, cameras, composerRoom, measures } = home
  const { cgUrl, cgAnimType, cgSegments, cgPlayStrategy } = chat.clips.cutScene
  const { isCgPaused } = chat.clips
  const { cgFade, cgStage, cg } = cameras
  /** Width divided by height; 0 until something has loaded. */
  const [ratio, setRatio] = useState(0)
  const isOpaque = ratio > 0
  useEffect(() => (isOpaque ? cgFade.loaded() : undefined), [cgFade, isOpaque])
  const { width, height, side } = cgStage
  // In landscape the middle of the view, where faces are, moves above the composer.
  const top = measures.isLandscape ? -composerRoom.composerHeight / 2 : 0
  const show = (size: { width: number; height: number }) => setRatio(size.width / size.height || 1)
  const medium = [styles.medium, { transform: [{ scale: coverScale(cgStage, ratio || 1) }] }]
  const fail = () => chat.scene.onCgMediaError(cgUrl)
  return (
    <Animated.View style={[styles.overlay, { opacity: cgFade.opacity }]} testID="cut-scene">
      <View style={[styles.room, { width, height, top }, isOpaque && styles.dark]}>
        <Animated.View style={{ width: side, height: side, transform: cg.transform }}>
          {cgAnimType === 'image' ? (
            <Image
              source={{ uri: cgUrl }}
              resizeMode="contain"
              fadeDuration={0}
              style={medium}
              onLoad={({ nativeEvent }) => show(nativeEvent.source)}
              onError={fail}
            />
          ) : (
            <SegmentVideo
              uri={cgUrl}
              videos={cgSegments}
              playStrategy={cgPlayStrategy}
              prepare={chat.clips.cutScene.prepareCgSegment}
              paused={isCgPaused}
              resizeMode="contain"
              style={medium}
              onShow={show}
              onError={fail}
            />
          )}
        </Animated.View>
      </View>
    </Animated.View>
  )
})

const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  room: { overflow: 'hidden' },
  dark: { backgroundColor: Palette.dark },
  medium: { width: '100%', height: '100%' },
})
