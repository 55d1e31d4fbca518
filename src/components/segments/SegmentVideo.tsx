import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { LocalVideo, type LocalVideoProps, type VideoFacts } from '../../native/media/LocalVideo'
import { RevealGate } from './RevealGate'
import { type PrepareSegment, SegmentScheduler } from './SegmentScheduler'
import { isMultiSegment, type SegmentPlayStrategy, segmentsKey, type VideoSegment } from './VideoSegment'

interface PlayerProps extends Pick<LocalVideoProps, 'source' | 'paused' | 'resizeMode' | 'onError'> {
  /** The only clip, without a first frame yet: nothing else covers its black. */
  isUnseen: boolean
  /** The first frame is drawn. */
  onShow(video: VideoFacts): void
}

function Player({ isUnseen, onShow, ...video }: PlayerProps) {
  const facts = useRef<VideoFacts>({ duration: 0, width: 0, height: 0 })
  const gate = useRef<RevealGate>(undefined)
  const reveal = useEffectEvent(() => onShow(facts.current))
  useEffect(() => {
    const made = new RevealGate(reveal)
    gate.current = made
    return made.cancel
  }, [])
  return (
    <LocalVideo
      {...video}
      muted
      repeat
      style={[StyleSheet.absoluteFill, isUnseen && styles.unseen]}
      onFirstFrame={() => gate.current?.firstFrame()}
      onLoad={loaded => {
        facts.current = loaded
        gate.current?.loaded()
      }}
    />
  )
}

interface Clip {
  id: number
  source: string
  /** Undefined for the clip that plays first. */
  segment?: VideoSegment
  isShown: boolean
}

interface SegmentVideoProps {
  /** Local file of the first or only clip. */
  uri: string
  /** Address of that file in `videos`. */
  firstUrl?: string
  /** Clips that follow one another endlessly; ignored without an idle clip among them. */
  videos?: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null
  prepare: PrepareSegment
  paused?: boolean
  resizeMode?: LocalVideoProps['resizeMode']
  style?: StyleProp<ViewStyle>
  /** Called when a clip's first frame is shown. */
  onShow?(video: VideoFacts): void
  /** Called when the clip in view can't be played; undefined for the first one. */
  onError?(segment?: VideoSegment): void
  /** Called when a following clip can't be played; the loop goes on without it. */
  onDamaged?(segment: VideoSegment): void
}

/**
 * A silent, endlessly repeating video of one or several clips. The next clip loads in a second player under the first,
 * which is removed once the next has its first frame, so nothing black shows between them. The view is transparent
 * until the very first frame.
 */
export function SegmentVideo(props: SegmentVideoProps) {
  const { uri, videos = [], playStrategy, paused = false, resizeMode = 'cover', style } = props
  const prepare = useEffectEvent(props.prepare)
  const count = useRef(0)
  const scheduler = useRef<SegmentScheduler>(undefined)
  /** The next clip, then the one in view, which is drawn over it. */
  const [clips, setClips] = useState<Clip[]>([])

  const load = (source: string, segment?: VideoSegment) => {
    const clip = { id: ++count.current, source, segment, isShown: false }
    setClips(clips => [clip, ...clips.filter(({ isShown }) => isShown)])
  }

  const strategy = JSON.stringify(playStrategy)
  const key = segmentsKey(videos)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same clips under new addresses go on playing.
  useEffect(() => {
    load(uri)
    if (!isMultiSegment(videos)) return
    const made = new SegmentScheduler({
      videos,
      playStrategy,
      firstUrl: props.firstUrl,
      active: !paused,
      prepare,
      onSegment: ({ localPath, segment }) => load(localPath, segment),
    })
    scheduler.current = made
    return () => {
      scheduler.current = undefined
      made.dispose()
    }
  }, [uri, key, strategy])

  useEffect(() => scheduler.current?.setActive(!paused), [paused])

  const shown = (clip: Clip, video: VideoFacts) => {
    setClips(clips =>
      clips.flatMap(one => {
        if (one.id < clip.id) return []
        return one.id === clip.id ? { ...one, isShown: true } : one
      }),
    )
    scheduler.current?.onLoaded(video.duration)
    props.onShow?.(video)
  }

  const failed = ({ id, segment, isShown }: Clip) => {
    if (!segment || isShown) return props.onError?.(segment)
    setClips(clips => clips.filter(clip => clip.id !== id))
    scheduler.current?.onDamaged(segment)
    props.onDamaged?.(segment)
  }

  return (
    <View style={[style, styles.passing]}>
      {clips.map(clip => (
        <Player
          key={clip.id}
          source={clip.source}
          isUnseen={clips.length === 1 && !clip.isShown}
          paused={paused}
          resizeMode={resizeMode}
          onShow={video => shown(clip, video)}
          onError={() => failed(clip)}
        />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  passing: { pointerEvents: 'none' },
  // Not 0: phones may skip invisible views, and the first frame would never be drawn.
  unseen: { opacity: 0.02 },
})
