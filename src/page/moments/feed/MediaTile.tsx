import { useState } from 'react'
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native'
import play from '../../../assets/media/icon_play_small.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { WWImage } from '../../../components/WWImage'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import {
  isDrama,
  isFree,
  levelInProgress,
  type Moment,
  MomentLevel,
  type MomentMedia,
  tilePicture,
} from './Moment'
import type { RoleMomentVM } from './RoleMomentVM'

interface MediaTileProps {
  vm: RoleMomentVM
  moment: Moment
  media: MomentMedia
  /** Position among the moment's media. */
  index: number
  /** In design units; also the height if none is given. */
  width: number
  height?: number
  /** Width of the requested picture. */
  pictureWidth?: number
  /** Marks the tile while a film or a redo is generated. */
  showsProgress?: boolean
  /** Labels a drama on the tile, where no text beside it does. */
  namesDrama?: boolean
}

/** Thumbnail of a moment's picture, film or drama; a tap opens it. */
export const MediaTile = observer(function MediaTile({
  vm,
  moment,
  media,
  index,
  width,
  height = width,
  pictureWidth = width,
  showsProgress = true,
  namesDrama = false,
}: MediaTileProps) {
  const [hasFailed, setFailed] = useState(false)
  const small = tilePicture(media, pictureWidth)
  const source = hasFailed ? ImageUrlUtil.stripImageProcessParams(media.url || small) : small
  const isFilm = isDrama(moment) || moment.currentLevel === MomentLevel.VIDEO
  const isFilming = moment.currentLevel === MomentLevel.IMAGE && levelInProgress(moment) === MomentLevel.VIDEO
  const name = [moment.moments || t('home.list.short_drama_title'), index + 1].join(', ')
  const label = isFilm ? `${FitStr('播放')}, ${name}` : name
  return (
    <DebounceButton
      testID="moment-media"
      accessibilityLabel={label}
      activeOpacity={0.8}
      style={[styles.tile, { width: W(width), height: W(height) }]}
      onPress={({ nativeEvent: { pageX: x, pageY: y } }) => vm.openMedia(moment, index, { x, y })}
    >
      <WWImage
        fromHeader
        showAILogo={!isDrama(moment)}
        source={{ uri: source }}
        style={[styles.picture, { width: W(width), height: W(height) }]}
        onError={() => setFailed(true)}
      />
      {isFilm && (
        <View style={styles.centre}>
          <View style={styles.play}>
            <Image source={play} style={styles.playIcon} />
          </View>
        </View>
      )}
      {namesDrama && isDrama(moment) && !isFree(moment) && (
        <View style={[styles.tag, styles.dramaTag]}>
          <Text numberOfLines={1} style={[styles.tagText, styles.dramaTagText]}>
            {t('home.grid.tag.short_drama')}
          </Text>
        </View>
      )}
      {isFree(moment) && (
        <View style={styles.tag}>
          <Text style={styles.tagText}>{t('home.media.tag.free')}</Text>
        </View>
      )}
      {showsProgress && isFilming && (
        <View style={[styles.centre, styles.mask]}>
          <ActivityIndicator color={Palette.text} />
          <Text style={styles.work}>{t('home.media.video_generating')}</Text>
        </View>
      )}
      {showsProgress && vm.redo.isGenerating(moment) && (
        <View style={styles.strip}>
          <ActivityIndicator size="small" color={Palette.text} />
          <Text numberOfLines={1} style={styles.work}>
            {t('home.list.menu.redoing')}
          </Text>
        </View>
      )}
    </DebounceButton>
  )
})

const styles = responsiveStyles(() => ({
  tile: { borderRadius: W(16), overflow: 'hidden', backgroundColor: Palette.glass },
  picture: { backgroundColor: 'transparent' },
  centre: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  play: {
    width: W(64),
    height: W(64),
    borderRadius: W(32),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.55),
  },
  playIcon: { width: W(28), height: W(28), marginLeft: W(4) },
  tag: {
    position: 'absolute',
    left: W(8),
    top: W(8),
    height: W(36),
    paddingHorizontal: W(14),
    borderRadius: W(18),
    justifyContent: 'center',
    backgroundColor: Palette.success,
  },
  tagText: { fontSize: W(22), lineHeight: W(30), color: Palette.night },
  dramaTag: { maxWidth: '92%', paddingHorizontal: W(12), backgroundColor: alpha(Palette.night, 0.6) },
  dramaTagText: { color: Palette.text },
  mask: { gap: W(12), backgroundColor: alpha(Palette.dark, 0.6) },
  strip: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: W(52),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: W(8),
    backgroundColor: alpha(Palette.dark, 0.65),
  },
  work: { fontSize: W(22), lineHeight: W(30), color: Palette.text },
}))
