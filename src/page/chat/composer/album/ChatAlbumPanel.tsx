import { useEffect, useState } from 'react'
import { ActivityIndicator, FlatList, Image, Linking, View } from 'react-native'
import camera from '../../../../assets/chat/album_camera.png'
import gallery from '../../../../assets/chat/album_gallery.png'
import marked from '../../../../assets/common/sel44.png'
import unmarked from '../../../../assets/common/unsel44.png'
import empty from '../../../../assets/empty/empty.png'
import { Text } from '../../../../components/basic/Text'
import { TouchableOpacity } from '../../../../components/basic/TouchableOpacity'
import { GradientButton } from '../../../../components/buttons/GradientButton'
import { background } from '../../../../core/background'
import { t } from '../../../../i18n/KeyedI18n'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { Palette } from '../../../../look/Palette'
import type { LocalPhoto } from '../../../../native/pictures/localPhotos'
import { ChatInputBarStyles as shared } from '../ChatInputBarStyles'
import type { ChatInputBarVM } from '../ChatInputBarVM'
import { PanelNotice, PanelRing } from '../PanelNotice'
import { AlbumPhotos } from './AlbumPhotos'
import { LocalPhotoImage } from './LocalPhotoImage'
import type { PhotoSource } from './PhotoPick'

const TILES = [
  { source: 'camera', icon: camera, label: 'chat.album.btn.take_photo' },
  { source: 'album', icon: gallery, label: 'chat.album.btn.gallery' },
] as const

/** The phone's photos, with buttons for the camera and the system's album. */
export const ChatAlbumPanel = observer(function ChatAlbumPanel({ bar }: { bar: ChatInputBarVM }) {
  const { photoPick } = bar
  const { chatPhotoUploading: isUploading } = bar.chat.photoTurn
  const [album] = useState(() => new AlbumPhotos())
  useEffect(() => album.start(), [album])
  const { selected } = album
  const open = (source: PhotoSource) => background(photoPick.pickPhoto(source), 'pick a photo')
  return (
    <View style={shared.panel}>
      <View style={[shared.row, styles.row]}>
        <View style={styles.tiles}>
          {TILES.map(({ source, icon, label }) => (
            <TouchableOpacity key={source} style={styles.tile} onPress={() => open(source)}>
              <Image source={icon} style={styles.icon} />
              <Text style={styles.label}>{t(label)}</Text>
            </TouchableOpacity>
          ))}
        </View>
        <PhotoStrip album={album} />
      </View>
      <GradientButton
        testID="album-confirm"
        disabled={!selected || isUploading}
        style={[shared.confirm, !selected && shared.dimmed]}
        onPress={() => selected && photoPick.choose(selected)}
      >
        <Text style={shared.confirmText}>
          {t(isUploading ? 'chat.album.btn.uploading' : 'common.btn.ok')}
        </Text>
      </GradientButton>
    </View>
  )
})

const PhotoStrip = observer(function PhotoStrip({ album }: { album: AlbumPhotos }) {
  const { photos, status, selectedUri } = album
  if (!photos.length) {
    if (status === 'loading') return <PanelRing />
    if (status === 'failed') return <PanelNotice text={t('chat.album.retry')} onRetry={album.loadMore} />
    return (
      <View style={shared.centred}>
        <Image source={empty} style={shared.picture} />
        {status === 'refused' ? (
          <Refusal />
        ) : (
          <Text style={shared.notice}>{t('chat.album.empty.no_photos')}</Text>
        )}
      </View>
    )
  }
  return (
    <FlatList
      horizontal
      data={photos}
      extraData={selectedUri}
      keyExtractor={({ uri }) => uri}
      renderItem={({ item, index }) => (
        <PhotoCard
          photo={item}
          place={index + 1}
          isSelected={item.uri === selectedUri}
          onPress={() => album.select(item)}
        />
      )}
      initialNumToRender={4}
      maxToRenderPerBatch={4}
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.photos}
      onEndReachedThreshold={0.5}
      onEndReached={() => status !== 'failed' && album.loadMore()}
      ListFooterComponent={<StripEnd album={album} />}
    />
  )
})

const Refusal = () => (
  <Text style={shared.notice}>
    {t('chat.album.permission.denied_prefix')}
    <Text
      accessibilityRole="link"
      style={shared.link}
      onPress={() => background(Linking.openSettings(), 'open the settings')}
    >
      {t('chat.album.permission.enable_link')}
    </Text>
  </Text>
)

interface PhotoCardProps {
  photo: LocalPhoto
  /** Starts at 1; names the photo for screen readers. */
  place: number
  isSelected: boolean
  onPress(): void
}

const PhotoCard = ({ photo, place, isSelected, onPress }: PhotoCardProps) => (
  <TouchableOpacity
    testID="album-photo"
    accessibilityRole="radio"
    accessibilityLabel={FitStr('照片${place}', { values: { place } })}
    aria-checked={isSelected}
    style={shared.card}
    onPress={onPress}
  >
    <LocalPhotoImage photo={photo} />
    <Image source={isSelected ? marked : unmarked} style={shared.mark} />
  </TouchableOpacity>
)

const StripEnd = observer(function StripEnd({ album }: { album: AlbumPhotos }) {
  if (album.status === 'loading') return <ActivityIndicator color={Palette.text} style={styles.end} />
  if (album.status !== 'failed') return null
  return (
    <TouchableOpacity style={styles.end} onPress={album.loadMore}>
      <Text style={shared.notice}>{t('chat.album.retry')}</Text>
    </TouchableOpacity>
  )
})

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', paddingLeft: W(24), columnGap: W(16) },
  tiles: { width: W(160), rowGap: W(16) },
  tile: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    rowGap: W(12),
    borderRadius: W(24),
    backgroundColor: Palette.card,
  },
  icon: { width: W(56), height: W(56) },
  label: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.textSoft },
  photos: { paddingRight: W(24) },
  end: { width: W(140), height: '100%', alignItems: 'center', justifyContent: 'center' },
}))
