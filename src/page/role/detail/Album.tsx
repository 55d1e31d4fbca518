import { Image, ScrollView, StyleSheet, View } from 'react-native'
import playIcon from '../../../assets/role/play.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { OutfitStrip } from '../../../components/roles/OutfitStrip'
import { WWImage } from '../../../components/WWImage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { alpha, Palette } from '../../../look/Palette'
import { Glass, PartTitle } from './Glass'
import type { RoleDetailNewVM } from './RoleDetailNewVM'

/** The server plays the others only once the role is activated: the fourth tile says so. */
const SHOWN = 3

/** Videos of the role's schedule, and its outfits. */
export const Album = observer(function Album({ vm }: { vm: RoleDetailNewVM }) {
  const { imageList = [] } = vm.detailData
  if (!vm.videos.length && !imageList.length) return null
  return (
    <>
      {vm.videos.length > 0 && (
        <>
          <PartTitle title={t('roleDetailNew.title.album')} />
          <Films vm={vm} />
        </>
      )}
      <PartTitle
        title={t('roleDetailNew.title.outfits')}
        tag={t('roleDetailNew.text.count_outfits_auto_switch_by', { values: { count: imageList.length } })}
      />
      {imageList.length > 0 && <OutfitStrip outfits={imageList} />}
    </>
  )
})

const Films = observer(function Films({ vm }: { vm: RoleDetailNewVM }) {
  const { videos } = vm
  const more = videos[SHOWN]
  return (
    <Glass>
      {!!vm.schedule?.tipMessage && (
        <Text style={styles.tip}>
          <Text style={styles.tipTitle}>{t('roleDetailNew.text.schedule')}</Text>
          {vm.schedule?.tipMessage}
        </Text>
      )}
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {videos.slice(0, SHOWN).map(({ thumbnailUri, uri }, index) => (
          <DebounceButton
            key={index}
            testID={`video-${index}`}
            accessibilityLabel={`${t('roleDetailNew.text.schedule')}${index + 1}`}
            activeOpacity={0.8}
            style={styles.tile}
            onPress={() => vm.showVideo(index)}
          >
            <WWImage showAILogo source={{ uri: thumbnailUri || uri }} style={styles.picture} />
            <View style={styles.disc}>
              <Image source={playIcon} style={styles.play} />
            </View>
          </DebounceButton>
        ))}
        {more && (
          <View style={styles.tile}>
            <WWImage source={{ uri: more.uri }} style={styles.picture} />
            <View style={styles.dark}>
              <Text numberOfLines={5} style={styles.moreText}>
                {t('roleDetailNew.text.more_videos_available_after_activation')}
              </Text>
            </View>
          </View>
        )}
      </ScrollView>
    </Glass>
  )
})

const styles = responsiveStyles(() => ({
  tip: { marginBottom: W(20), fontSize: W(24), lineHeight: W(34), color: Palette.text },
  tipTitle: { fontWeight: '600' },
  strip: { gap: W(14) },
  tile: { width: W(150), height: W(150), borderRadius: W(16), overflow: 'hidden' },
  picture: { width: '100%', height: '100%', backgroundColor: alpha(Palette.night, 0.5) },
  disc: {
    position: 'absolute',
    left: W(53),
    top: W(53),
    width: W(44),
    height: W(44),
    borderRadius: W(22),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(Palette.night, 0.55),
  },
  play: { width: W(20), height: W(20) },
  dark: {
    ...StyleSheet.absoluteFill,
    paddingHorizontal: W(10),
    justifyContent: 'center',
    backgroundColor: alpha(Palette.dark, 0.6),
  },
  moreText: { fontSize: W(20), lineHeight: W(26), textAlign: 'center', color: Palette.text },
}))
