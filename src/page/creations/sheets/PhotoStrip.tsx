import { type ComponentRef, useRef } from 'react'
import { Animated, Image, ScrollView, StyleSheet, View } from 'react-native'
import add from '../../../assets/chat/icon_add.png'
import bin from '../../../assets/chat/icon_delete.png'
import marked from '../../../assets/common/sel44.png'
import unmarked from '../../../assets/common/unsel44.png'
import { RemoteImage } from '../../../components/basic/RemoteImage'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { background } from '../../../core/background'
import { sameId } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import type { Creations } from '../Creations'
import type { UserPhoto } from '../Studio'
import { dropZone, LIFTED_SCALE, type PhotoDrag, TILE } from './usePhotoDrag'

interface PhotoStripProps {
  creations: Creations
  drag: PhotoDrag
  isBusy: boolean
}

/** The user's portraits in a row: select, add, and hold to drag. */
export const PhotoStrip = observer(function PhotoStrip({ creations, drag, isBusy }: PhotoStripProps) {
  const { studio } = creations
  const label = t('chat.short_drama.label.my_image')
  return (
    <View {...drag.panHandlers}>
      <ScrollView
        horizontal
        role="radiogroup"
        accessibilityLabel={label}
        scrollEnabled={!drag.lifted && !isBusy}
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.tiles}
      >
        <DebounceButton
          testID="photo-add"
          accessibilityLabel={t('chat.short_drama.btn.add_photo')}
          activeOpacity={0.8}
          disabled={isBusy}
          style={[styles.tile, styles.add]}
          onPress={() => background(studio.onAddUserPhoto(), 'add a portrait')}
        >
          <Image source={add} style={styles.icon} />
          <Text numberOfLines={2} style={styles.words}>
            {t('chat.short_drama.btn.add_photo')}
          </Text>
        </DebounceButton>
        {studio.userPhotos.map((photo, index) => (
          <Portrait
            key={photo.photoId}
            photo={photo}
            place={index + 1}
            isChosen={sameId(photo.photoId, studio.selectedUserPhotoId)}
            isBusy={isBusy}
            drag={drag}
            onPress={() => studio.selectUserPhoto(photo.photoId)}
          />
        ))}
      </ScrollView>
    </View>
  )
})

interface PortraitProps {
  photo: UserPhoto
  /** From 1. */
  place: number
  isChosen: boolean
  isBusy: boolean
  drag: PhotoDrag
  onPress(): void
}

function Portrait({ photo, place, isChosen, isBusy, drag, onPress }: PortraitProps) {
  const tile = useRef<ComponentRef<typeof View>>(null)
  const isLifted = drag.lifted?.photoId === photo.photoId
  // Not unmounted: a phone would lose the touch that began there.
  const hidden = isLifted && styles.hidden
  return (
    <DebounceButton
      ref={tile}
      testID={`portrait-${place}`}
      accessibilityRole="radio"
      accessibilityLabel={`${t('chat.short_drama.label.my_image')} ${place}`}
      aria-checked={isChosen}
      disabled={isBusy}
      delayLongPress={400}
      style={[styles.tile, isLifted && styles.gap]}
      onPress={onPress}
      onLongPress={event => background(drag.lift(photo, tile.current!, event), 'lift a portrait')}
      onPressOut={drag.letGo}
    >
      <RemoteImage source={{ uri: photo.photoUrl }} resizeMode="cover" style={[styles.photo, hidden]} />
      <Image source={isChosen ? marked : unmarked} style={[styles.mark, hidden]} />
    </DebounceButton>
  )
}

/** The bar at the sheet's lower end on which a dragged portrait is dropped to delete it. */
export const DeleteBar = ({ drag: { sheet, lifted, isOverZone } }: { drag: PhotoDrag }) => (
  <View ref={sheet} collapsable={false} style={styles.cover}>
    {lifted && (
      <View style={[styles.zone, dropZone(), isOverZone && styles.zoneReached]}>
        <Image source={bin} style={styles.icon} />
        <Text style={styles.zoneWords}>
          {t(
            isOverZone
              ? 'chat.user_photo_picker.delete_zone.release'
              : 'chat.user_photo_picker.delete_zone.drag_here',
          )}
        </Text>
      </View>
    )}
  </View>
)

/** The portrait under the finger, over the whole screen. */
export const LiftedPhoto = ({ drag: { screen, lifted, position } }: { drag: PhotoDrag }) => (
  <View ref={screen} collapsable={false} style={styles.cover}>
    {lifted && (
      <Animated.View
        style={[styles.lifted, { transform: [...position.getTranslateTransform(), { scale: LIFTED_SCALE }] }]}
      >
        <Image
          accessibilityIgnoresInvertColors
          source={{ uri: lifted.photoUrl }}
          resizeMode="cover"
          style={[styles.photo, styles.rounded]}
        />
      </Animated.View>
    )}
  </View>
)

const REACHED = '#D93A3A'

const styles = responsiveStyles(() => ({
  strip: { marginHorizontal: -W(42) },
  tiles: { paddingHorizontal: W(42), columnGap: W(10) },
  tile: {
    width: W(TILE.width),
    height: W(TILE.height),
    borderRadius: W(20),
    overflow: 'hidden',
    backgroundColor: Palette.well,
  },
  gap: { backgroundColor: 'transparent' },
  hidden: { opacity: 0 },
  add: { alignItems: 'center', justifyContent: 'center', rowGap: W(12), paddingHorizontal: W(8) },
  icon: { width: W(44), height: W(44), tintColor: Palette.text },
  words: { fontSize: W(22), lineHeight: W(30), textAlign: 'center', color: alpha(Palette.text, 0.7) },
  photo: { width: '100%', height: '100%' },
  mark: { position: 'absolute', top: W(8), right: W(8), width: W(36), height: W(36) },
  cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  zone: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(12),
    backgroundColor: Palette.field,
  },
  zoneReached: { backgroundColor: REACHED },
  zoneWords: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  lifted: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: W(TILE.width),
    height: W(TILE.height),
    borderRadius: W(20),
    boxShadow: `0 ${W(8)}px ${W(28)}px ${alpha(Palette.dark, 0.45)}`,
  },
  rounded: { borderRadius: W(20) },
}))
