import { useEffect, useRef, useState } from 'react'
import { Image, Pressable, StyleSheet } from 'react-native'
import aiLogo from '../../assets/tolvi/icon_logo.png'
import { background } from '../../core/background'
import { LatestTask } from '../../core/LatestTask'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, SCREEN_HEIGHT, SCREEN_WIDTH, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { VideoFacts } from '../../native/media/LocalVideo'
import { toastError, toastLoadError } from '../../services/Toast'
import { aiLogoPlace } from '../aiLogoPlace'
import { Text } from '../basic/Text'
import { DelayedSpinner } from '../DelayedSpinner'
import { useRetryOnReconnect } from '../useRetryOnReconnect'
import { WWImage } from '../WWImage'
import {
  ensureCachedPreviewVideoFile,
  fileToPlay,
  invalidateCachedPreviewVideoFile,
} from './PreviewVideoCache'
import { SegmentVideo } from './SegmentVideo'
import type { SegmentPlayStrategy, VideoSegment } from './VideoSegment'

interface CachedPreviewVideoProps {
  /** Address of the video, remote or local; with several clips, of the first. */
  uri?: string
  coverUri?: string
  /** Shown under the cover until that has loaded. */
  thumbnailUri?: string
  width?: number
  height?: number
  /** The page is in view. Only then is the video downloaded and played. */
  isActive?: boolean
  onLongPress?(): void
  /** Reports the local copy of an address; an empty path after a damaged copy was deleted. */
  onCached?(address: string, path: string): void
  videos?: readonly VideoSegment[]
  playStrategy?: SegmentPlayStrategy | null
}

/** A video page of the viewer: the cover, then over it the video from the local cache. */
export const CachedPreviewVideo = (props: CachedPreviewVideoProps) => <Item key={props.uri} {...props} />

function Item({
  uri = '',
  coverUri,
  thumbnailUri,
  width = SCREEN_WIDTH,
  height = SCREEN_HEIGHT,
  isActive = false,
  onLongPress,
  onCached,
  videos,
  playStrategy,
}: CachedPreviewVideoProps) {
  const [source, setSource] = useState<{ address: string; path: string }>()
  /** Length and size of the clip in view; undefined while the cover shows. */
  const [shown, setShown] = useState<VideoFacts>()
  const [hasFailed, setFailed] = useState(false)
  const [loading] = useState(() => new LatestTask())
  const reloaded = useRef(new Set<string>())

  const load = async (address: string, isDamaged = false) => {
    setFailed(false)
    try {
      await loading.run(
        async (_signal, wait) => {
          if (isDamaged) await wait(invalidateCachedPreviewVideoFile(address))
          return fileToPlay(address)
        },
        path => {
          setSource({ address, path })
          onCached?.(address, path)
        },
      )
    } catch (error) {
      setFailed(true)
      toastLoadError(error)
    }
  }

  const drop = () => {
    setSource(undefined)
    setShown(undefined)
  }

  /** Downloads a damaged copy again, but only once for each address. */
  const recover = (address: string) => {
    drop()
    onCached?.(address, '')
    if (!reloaded.current.has(address)) {
      reloaded.current.add(address)
      return background(load(address, true), 'reload a video')
    }
    background(invalidateCachedPreviewVideoFile(address), 'delete a damaged video')
    setFailed(true)
    toastError(t('common.text.video_loading_failed'))
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only coming into view and leaving it count.
  useEffect(() => {
    if (!isActive || !uri) return
    background(load(uri), 'load a video')
    return () => {
      loading.cancel()
      drop()
      setFailed(false)
    }
  }, [isActive])

  useRetryOnReconnect(hasFailed, () => background(load(uri), 'load a video'))

  const size = { width, height }
  return (
    <Pressable style={[styles.box, size]} onLongPress={onLongPress}>
      {thumbnailUri && thumbnailUri !== coverUri && (
        <Image
          accessibilityIgnoresInvertColors
          source={{ uri: thumbnailUri }}
          resizeMode="contain"
          fadeDuration={0}
          style={styles.fill}
        />
      )}
      {coverUri && (
        <WWImage
          showAILogo
          transparentBackground
          source={{ uri: coverUri }}
          resizeMode="contain"
          style={[styles.fill, size]}
        />
      )}
      {source && (
        <SegmentVideo
          uri={source.path}
          firstUrl={source.address}
          videos={videos}
          playStrategy={playStrategy}
          prepare={ensureCachedPreviewVideoFile}
          resizeMode="contain"
          style={[styles.fill, shown && styles.black]}
          onShow={setShown}
          onError={segment => recover(segment?.url ?? source.address)}
          onDamaged={({ url }) => background(invalidateCachedPreviewVideoFile(url), 'delete a damaged video')}
        />
      )}
      {shown && <Image source={aiLogo} style={[styles.logo, aiLogoPlace(size, shown, true)]} />}
      {isActive && uri !== '' && !shown && !hasFailed && <DelayedSpinner color={SPINNER} />}
      {hasFailed && <Text style={texts.failed}>{t('common.text.video_loading_failed')}</Text>}
    </Pressable>
  )
}

const SPINNER = '#EEE'

const styles = StyleSheet.create({
  box: { backgroundColor: Palette.dark, overflow: 'hidden' },
  fill: StyleSheet.absoluteFill,
  // Hides the cover, which may have another aspect ratio than the video.
  black: { backgroundColor: Palette.dark },
  logo: { position: 'absolute', resizeMode: 'contain' },
})

const texts = responsiveStyles(() => ({
  failed: {
    position: 'absolute',
    alignSelf: 'center',
    top: '50%',
    marginTop: W(48),
    paddingHorizontal: W(28),
    paddingVertical: W(14),
    borderRadius: W(34),
    overflow: 'hidden',
    fontSize: W(28),
    lineHeight: W(40),
    color: Palette.text,
    // Readable on any cover.
    backgroundColor: alpha(Palette.night, 0.7),
  },
}))
