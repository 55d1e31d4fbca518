import { useEffect, useRef, useState } from 'react'
import { Animated, FlatList, Image, StyleSheet } from 'react-native'
import { background } from '../../core/background'
import { clamp } from '../../core/clamp'
import { Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'
import { isRemote, pictureAddress } from '../../native/files/fileAddress'
import { isIOS } from '../../native/platform'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Presence } from '../../navigation/Presence'
import { SafeAreaLayout } from '../safeArea/SafeAreaLayout'
import { CachedPreviewVideo } from '../segments/CachedPreviewVideo'
import { TopHaze } from '../TopHaze'
import { type MediaItem, sourceOf } from './MediaItem'
import { MediaSharing } from './MediaSharing'
import { PicturePage } from './PicturePage'
import { PreviewControls } from './PreviewControls'
import { type ShareAction, ShareActionSheet } from './ShareActionSheet'
import { ZoomablePage } from './ZoomablePage'

interface MediaPreviewProps {
  medias: readonly MediaItem[]
  /** Index of the item that is shown first. */
  curIndex?: number
  /** Touch position in the window, from which the viewer grows. */
  from?: { x: number; y: number }
  /** Fires after the viewer has closed. */
  onBack(): void
  /** Each action is offered only if its callback is given. */
  onGenerateVideo?(item: MediaItem): void
  onDeleteMedia?(item: MediaItem): void
  onRedoMedia?(item: MediaItem): void
  onFullScreenPress?(item: MediaItem): void
  /** Items for which the action is already in progress. */
  redoGeneratingLibraryIds?: readonly string[]
  videoGeneratingMomentIds?: readonly string[]
}

/**
 * The app's viewer for pictures and videos: swipe, zoom, share and save. The screen keeps it mounted and sets `show`.
 */
export const MediaPreview = ({ show, ...viewer }: MediaPreviewProps & { show: boolean }) =>
  show ? <Viewer {...viewer} /> : null

function Viewer({
  medias,
  curIndex = 0,
  from,
  onBack,
  onGenerateVideo,
  onDeleteMedia,
  onRedoMedia,
  onFullScreenPress,
  redoGeneratingLibraryIds = [],
  videoGeneratingMomentIds = [],
}: MediaPreviewProps) {
  const modal = useRef<BaseModalHandle>(null)
  const pages = useRef<FlatList<MediaItem>>(null)
  const [presence] = useState(() => new Presence())
  const [sharing] = useState(() => new MediaSharing())
  useEffect(() => sharing.end, [sharing])
  const isStill = useReducedMotion()
  const lastPage = Math.max(0, medias.length - 1)
  const [firstPage] = useState(() => clamp(Math.trunc(curIndex) || 0, 0, lastPage))
  const [page, setPage] = useState(firstPage)
  const [zoomedPage, setZoomedPage] = useState<number>()
  const [isSheetOpen, setSheetOpen] = useState(false)
  /** Addresses of loaded pictures and cached videos. */
  const [ready, setReady] = useState<ReadonlySet<string>>(new Set())
  const setKnown = (source: string, isThere: boolean) =>
    setReady(known => {
      if (known.has(source) === isThere) return known
      const others = [...known].filter(other => other !== source)
      return new Set(isThere ? [...others, source] : others)
    })

  // The last item may have been deleted while it was shown.
  const index = Math.min(page, lastPage)
  const item = medias[index]
  const isThere = (one: MediaItem) => {
    const source = sourceOf(one)
    return source !== '' && (!isRemote(source) || ready.has(source))
  }
  const canShare = item !== undefined && (item.supportType === 'image' || isThere(item))
  const isRedoing = redoGeneratingLibraryIds.includes(String(item?.libraryId))
  const offerActions = () => canShare && setSheetOpen(true)

  const actions: ShareAction[] = ['wechatFriend']
  if (item?.supportType === 'image') actions.push('wechatMoment')
  actions.push('qqFriend', 'save', 'system')
  if (onRedoMedia && item?.canRedo) actions.push('redo')
  if (onDeleteMedia && item?.canDelete) actions.push('delete')

  const act = (action: ShareAction) => {
    setSheetOpen(false)
    if (!item) return
    if (action === 'redo') onRedoMedia?.(item)
    else if (action === 'delete') onDeleteMedia?.(item)
    else background(sharing.share(action, item), 'share a medium')
  }
  const close = () => modal.current?.hide(onBack)

  const growing = {
    opacity: presence.value,
    // There is no touch position if a screen reader opened the viewer.
    transformOrigin: from?.x !== undefined && index === firstPage ? `${from.x}px ${from.y}px` : 'center',
    transform: isStill
      ? []
      : [{ scale: presence.value.interpolate({ inputRange: [0, 1], outputRange: [0.3, 1] }) }],
  }
  return (
    <BaseModal ref={modal} presence={presence} backdropColor={Palette.dark} onBackPress={close}>
      <Animated.View testID="MediaPreview" style={[styles.viewer, growing]}>
        {isIOS && item && (
          <Image
            accessibilityIgnoresInvertColors
            source={{ uri: pictureAddress(item.thumbnailUri ?? item.uri) }}
            blurRadius={34}
            fadeDuration={0}
            style={styles.glow}
          />
        )}
        <SafeAreaLayout>
          {({ width, height }) => {
            const size = { width, height }
            const stay = () => pages.current?.scrollToOffset({ offset: width * index, animated: false })
            return (
              <FlatList
                ref={pages}
                horizontal
                pagingEnabled
                decelerationRate="fast"
                data={medias}
                keyExtractor={(_item, at) => String(at)}
                getItemLayout={(_data, at) => ({ length: width, offset: width * at, index: at })}
                initialScrollIndex={index}
                initialNumToRender={1}
                windowSize={3}
                showsHorizontalScrollIndicator={false}
                scrollEnabled={zoomedPage !== index}
                // Keeps the current page in place after a rotation or a deleted item.
                onContentSizeChange={stay}
                onMomentumScrollEnd={({ nativeEvent }) =>
                  setPage(clamp(Math.round(nativeEvent.contentOffset.x / width), 0, lastPage))
                }
                renderItem={({ item, index: at }) => {
                  const shared = {
                    ...size,
                    isActive: at === index,
                    onZoom: (isZoomed: boolean) =>
                      setZoomedPage(zoomed => (isZoomed ? at : zoomed === at ? undefined : zoomed)),
                  }
                  if (item.supportType === 'image')
                    return (
                      <PicturePage
                        key={item.uri}
                        {...shared}
                        item={item}
                        onLongPress={offerActions}
                        onLoad={() => setKnown(item.uri, true)}
                      />
                    )
                  return (
                    <ZoomablePage {...shared}>
                      <CachedPreviewVideo
                        {...size}
                        uri={sourceOf(item)}
                        coverUri={item.uri}
                        thumbnailUri={item.thumbnailUri}
                        isActive={at === index}
                        videos={item.videos}
                        playStrategy={item.playStrategy}
                        onLongPress={offerActions}
                        onCached={(source, path) => setKnown(source, path !== '')}
                      />
                    </ZoomablePage>
                  )
                }}
              />
            )
          }}
        </SafeAreaLayout>
        <TopHaze />
        <PreviewControls
          place={medias.length ? `${index + 1}/${medias.length}` : ''}
          isRedoing={onRedoMedia !== undefined && isRedoing}
          isGeneratingVideo={videoGeneratingMomentIds.includes(String(item?.momentId))}
          onBack={close}
          onMore={canShare ? offerActions : undefined}
          onGenerateVideo={
            onGenerateVideo && item?.supportType === 'image' && item.momentId && item.canUpgrade !== false
              ? () => onGenerateVideo(item)
              : undefined
          }
          onFullScreen={
            onFullScreenPress && item && isThere(item) ? () => onFullScreenPress(item) : undefined
          }
        />
      </Animated.View>
      {isSheetOpen && (
        <ShareActionSheet
          actions={actions}
          isRedoing={isRedoing}
          onPress={act}
          onCancel={() => setSheetOpen(false)}
        />
      )}
    </BaseModal>
  )
}

const styles = StyleSheet.create({
  viewer: { flex: 1, overflow: 'hidden' },
  // Larger than the screen, because a blurred picture fades out at its edges.
  glow: { position: 'absolute', left: -60, right: -60, top: -60, bottom: -60, opacity: 0.5 },
})
