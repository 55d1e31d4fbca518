import { Image, View } from 'react-native'
import user from '../../assets/common/icon_user.png'
import empty from '../../assets/empty/empty.png'
import { Text } from '../../components/basic/Text'
import { ArrowLink } from '../../components/buttons/ArrowLink'
import { nameOr } from '../../core/nameOr'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import type { InvitedPerson } from '../../services/campaigns/InvitationCentre'
import { localDayText } from '../../services/values/DateUtil'
import { cardTexts, InvitationCard } from './InvitationCard'
import type { Summary } from './InvitationVM'
import { rewardText } from './invitationTexts'

const nameOf = ({ name, displayId }: InvitedPerson) =>
  nameOr(name, displayId ? `#${displayId}` : FitStr('用户'))

interface InvitedPeopleProps {
  summary: Summary
  onMore: () => void
}

/** Card with the people whom the user invited, and the user's own inviter. */
export function InvitedPeople({ summary, onMore }: InvitedPeopleProps) {
  const { people, nextCursor, inviter } = summary
  return (
    <InvitationCard title={FitStr('我邀请的人')}>
      {people.length ? (
        people.map((person, index) => (
          <View key={index} style={styles.person}>
            <View style={styles.face}>
              <Image source={user} style={styles.faceIcon} />
            </View>
            <View style={styles.who}>
              <Text numberOfLines={1} style={styles.name}>
                {nameOf(person)}
              </Text>
              <Text style={cardTexts.note}>{localDayText(person.registeredAt)}</Text>
            </View>
            <Text style={styles.reward}>{rewardText(person.reward)}</Text>
          </View>
        ))
      ) : (
        <View style={styles.nobody}>
          <Image source={empty} style={styles.star} />
          <Text style={cardTexts.note}>{FitStr('暂无记录')}</Text>
        </View>
      )}
      {!!nextCursor && (
        <ArrowLink text={FitStr('加载更多')} showIcon={false} textStyle={cardTexts.link} onPress={onMore} />
      )}
      {inviter && (
        <Text numberOfLines={1} ellipsizeMode="middle" style={cardTexts.note}>
          {FitStr('我的邀请人：')}
          {[nameOf(inviter), inviter.inviteCode].filter(Boolean).join('-')}
        </Text>
      )}
    </InvitationCard>
  )
}

const FACE = '#4B4372'

const styles = responsiveStyles(() => ({
  person: { flexDirection: 'row', alignItems: 'center', gap: W(20) },
  face: {
    width: 38,
    height: 38,
    borderRadius: 19,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: FACE,
  },
  faceIcon: { width: 34, height: 34, tintColor: Palette.text },
  who: { flex: 1 },
  name: { fontSize: W(30), lineHeight: W(42), color: Palette.text },
  reward: { fontSize: W(28), fontWeight: '600', color: Palette.gold },
  nobody: { alignItems: 'center', gap: W(20) },
  star: { width: W(250), height: W(250) },
}))
