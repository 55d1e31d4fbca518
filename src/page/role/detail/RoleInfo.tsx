import { useState } from 'react'
import { Image, type ImageSourcePropType, View } from 'react-native'
import authorIcon from '../../../assets/role/author.png'
import jobIcon from '../../../assets/role/job.png'
import likeIcon from '../../../assets/role/like.png'
import likedIcon from '../../../assets/role/liked.png'
import shareIcon from '../../../assets/role/share.png'
import wordsIcon from '../../../assets/role/words.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { LabelTag } from '../../../components/LabelTag'
import { WWImage } from '../../../components/WWImage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { mapGenderI18n } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import type { RoleDetailNewVM } from './RoleDetailNewVM'

const LIKED = '#FF0957'

/** Name, tags, share and like buttons, and the facts below them. */
export const RoleInfo = observer(function RoleInfo({ vm }: { vm: RoleDetailNewVM }) {
  const { detailData: role } = vm
  const gender = role.gender === undefined ? '' : String(mapGenderI18n(role.gender))
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <View style={styles.line}>
        {!!role.avatarImageUrl && (
          <WWImage
            isRound
            source={{ uri: role.avatarImageUrl }}
            imageType="default"
            fallbackUri={{ uri: ImageUrlUtil.compressImage(role.appImageUrl, { w: 250 }) }}
            style={styles.face}
          />
        )}
        <View style={styles.names}>
          <Text role="heading" numberOfLines={2} style={styles.name}>
            {role.name}
          </Text>
          <View style={styles.tags}>
            {!!gender && <Tag text={gender} />}
            {!!role.exactAge && <Tag text={role.exactAge} />}
            {vm.isFreeRole && (
              <LabelTag
                noBorder
                text={t('home.media.tag.free')}
                containerStyle={styles.free}
                textStyle={styles.freeText}
              />
            )}
          </View>
        </View>
        <Action
          name="share"
          icon={shareIcon}
          text={t('roleDetailNew.text.share')}
          onPress={vm.onSharePress}
        />
        <Action
          name="like"
          icon={role.hasLike ? likedIcon : likeIcon}
          tint={role.hasLike ? LIKED : undefined}
          text={role.likeNum ? String(role.likeNum) : t('roleDetailNew.text.like')}
          label={t('roleDetailNew.text.like')}
          isOn={role.hasLike === true}
          onPress={() => background(vm.onPressLike(), 'like the role')}
        />
      </View>
      {!!role.occupation && (
        <Fact icon={jobIcon} title={t('roleDetailNew.text.occupation')} text={role.occupation.trimEnd()} />
      )}
      {!!role.creator && (
        <Fact icon={authorIcon} title={t('roleDetailNew.text.author')} text={`@${role.creator.trimEnd()}`} />
      )}
      {!!role.description && (
        <TouchableOpacity
          testID="author-says"
          aria-expanded={isOpen}
          accessibilityLabel={`${t('roleDetailNew.text.the_author_says')} ${role.description}`}
          activeOpacity={1}
          onPress={() => setOpen(!isOpen)}
        >
          <Fact
            icon={wordsIcon}
            title={t('roleDetailNew.text.the_author_says')}
            text={role.description.replace(/[\r\n]/g, '').trimEnd()}
            lines={isOpen ? 100 : 3}
          />
        </TouchableOpacity>
      )}
    </>
  )
})

const Tag = ({ text }: { text: string }) => (
  <LabelTag noBorder opacity={0.3} text={text} containerStyle={styles.tag} textStyle={styles.tagText} />
)

interface ActionProps {
  name: string
  icon: ImageSourcePropType
  tint?: string
  text: string
  label?: string
  isOn?: boolean
  onPress: () => void
}

const Action = ({ name, icon, tint, text, label, isOn, onPress }: ActionProps) => (
  <DebounceButton
    testID={name}
    accessibilityLabel={label ? `${label} ${text}` : text}
    accessibilityRole="button"
    accessibilityState={{ selected: isOn }}
    activeOpacity={0.7}
    style={styles.action}
    onPress={() => onPress()}
  >
    <Image source={icon} style={[styles.actionIcon, tint !== undefined && { tintColor: tint }]} />
    <Text numberOfLines={1} style={styles.actionText}>
      {text}
    </Text>
  </DebounceButton>
)

interface FactProps {
  icon: ImageSourcePropType
  title: string
  text: string
  lines?: number
}

const Fact = ({ icon, title, text, lines }: FactProps) => (
  <View style={styles.fact}>
    <Image source={icon} style={styles.factIcon} />
    <Text numberOfLines={lines} style={styles.factText}>
      <Text style={styles.factTitle}>{title}</Text> {text}
    </Text>
  </View>
)

const FREE = '#0B2A1E'

const styles = responsiveStyles(() => ({
  line: { marginBottom: W(12), flexDirection: 'row', alignItems: 'center' },
  face: {
    width: W(100),
    height: W(100),
    marginRight: W(20),
    borderWidth: 2,
    borderColor: Palette.light,
    backgroundColor: Palette.card,
  },
  names: { flex: 1, gap: W(6) },
  name: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.text },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: W(12) },
  tag: { maxWidth: W(240) },
  tagText: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  free: { backgroundColor: Palette.success },
  freeText: { fontSize: W(24), lineHeight: W(34), color: FREE },
  action: { minWidth: W(88), marginLeft: W(12), alignItems: 'center', gap: W(4) },
  actionIcon: { width: W(48), height: W(48) },
  actionText: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  fact: { marginTop: W(16), flexDirection: 'row', gap: W(14) },
  factIcon: { width: W(32), height: W(32), marginTop: W(4), opacity: 0.8 },
  factTitle: { color: Palette.textSoft },
  factText: { flex: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
}))
