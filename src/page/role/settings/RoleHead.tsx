import { Image, View } from 'react-native'
import heart from '../../../assets/role/heart.png'
import emptyHeart from '../../../assets/role/heart_empty.png'
import ring from '../../../assets/role/ring.png'
import { Text } from '../../../components/basic/Text'
import { LabelTag } from '../../../components/LabelTag'
import { WWImage } from '../../../components/WWImage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import type { LikingDegree } from './RoleSettingCache'
import type { RoleSettingNewVM } from './RoleSettingNewVM'

const GENDER_ICONS: Record<number, typeof Res.icon.man> = { 1: Res.icon.man, 2: Res.icon.women }

/** Avatar, name, facts and level of intimacy. */
export const RoleHead = observer(function RoleHead({ vm }: { vm: RoleSettingNewVM }) {
  const { likingDegree } = vm
  const { detail: role } = vm.role
  const genderIcon = GENDER_ICONS[Number(role.gender)]
  const face = ImageUrlUtil.compressImage(role.avatarImageUrl || role.avatar, { w: 132 })
  return (
    <View style={styles.head}>
      <View style={styles.face}>
        <Image source={ring} style={styles.ring} />
        <WWImage isRound transparentBackground source={{ uri: face }} style={styles.avatar} />
      </View>
      <View style={styles.words}>
        <Text role="heading" numberOfLines={1} style={styles.name}>
          {vm.role.name}
        </Text>
        <View style={styles.facts}>
          {genderIcon && <Image source={genderIcon} style={styles.gender} />}
          {!!role.exactAge && <LabelTag noBorder opacity={0.16} text={role.exactAge} />}
        </View>
        {!!role.occupation && (
          <Text numberOfLines={2} style={styles.occupation}>
            {role.occupation.trimEnd()}
          </Text>
        )}
      </View>
      {likingDegree && <Intimacy degree={likingDegree} />}
    </View>
  )
})

/** Heart that is filled in steps of a tenth; hidden for values out of range. */
function Intimacy({ degree }: { degree: LikingDegree }) {
  const { likingDegreeValue = 0, maxLikingDegree = 100, currentLevel = '0', levelLabel } = degree
  const step = Math.floor((Number(likingDegreeValue) / Number(maxLikingDegree)) * 10)
  if (!(step >= 0 && step <= 10)) return null
  const level = String(levelLabel || currentLevel)
  return (
    <View
      accessible
      accessibilityLabel={`${t('roleSettingNew.label.intimacy')} ${level}`}
      style={styles.intimacy}
    >
      <View style={styles.heart}>
        <Image source={emptyHeart} style={styles.heart} />
        <View style={[styles.filled, { height: `${step * 10}%` }]}>
          <Image source={heart} style={[styles.heart, styles.lowest]} />
        </View>
        <Text numberOfLines={1} style={styles.level}>
          {level}
        </Text>
      </View>
      <Text style={styles.label}>{t('roleSettingNew.label.intimacy')}</Text>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  head: { marginBottom: W(12), flexDirection: 'row', alignItems: 'center' },
  face: { width: W(175), height: W(156), marginLeft: -W(10) },
  ring: { width: W(175), height: W(156) },
  avatar: { position: 'absolute', left: W(32), top: W(23), width: W(111), height: W(111) },
  words: { flex: 1, gap: W(6) },
  name: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.text },
  facts: { minHeight: W(36), flexDirection: 'row', alignItems: 'center', gap: W(12) },
  gender: { width: W(32), height: W(32) },
  occupation: { fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
  intimacy: { alignItems: 'center' },
  heart: { width: W(110), height: W(110) },
  filled: { position: 'absolute', left: 0, right: 0, bottom: 0, overflow: 'hidden' },
  lowest: { position: 'absolute', bottom: 0 },
  level: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: W(30),
    fontSize: W(32),
    lineHeight: W(44),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  label: { fontSize: W(22), lineHeight: W(30), color: Palette.textSoft },
}))
