import { Share, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { LEFT, RIGHT } from '../../components/buttons/GradientButton'
import { MainButton } from '../../components/buttons/MainButton'
import { PillButton } from '../../components/buttons/PillButton'
import { background } from '../../core/background'
import { clamp } from '../../core/clamp'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { clipboard } from '../../native/clipboard'
import { isIOS } from '../../native/platform'
import { LinearGradient } from '../../native/views/LinearGradient'
import type { Campaign } from '../../services/campaigns/InvitationCentre'
import { serverNow } from '../../services/requests/serverNow'
import { toast } from '../../services/Toast'
import { localDayText } from '../../services/values/DateUtil'
import { cardTexts, InvitationCard } from './InvitationCard'
import { isOpen, type Summary } from './InvitationVM'
import { rewardText } from './invitationTexts'

async function copy(code: string) {
  await clipboard.setText(code)
  toast('已复制')
}

async function share(shareUrl = '') {
  try {
    // Android's share sheet ignores `url`, and on iOS a `message` would be plain text.
    await Share.share(isIOS ? { url: shareUrl } : { message: shareUrl })
  } catch {
    toast('分享失败，请重试')
  }
}

interface CampaignCardsProps {
  summary: Summary
  campaign: Campaign
}

/** Cards with the campaign's rewards, the invite code, the share button and the rules. */
export function CampaignCards({ summary, campaign }: CampaignCardsProps) {
  const { inviteCode = '', shareUrl, progress = 0 } = summary
  const { name, inviterReward, inviteeReward, personalLimit = 0, startsAt, endsAt, rules } = campaign
  const isAvailable = isOpen(summary, serverNow())
  const part = personalLimit > 0 ? clamp((100 * progress) / personalLimit, 0, 100) : 0
  return (
    <>
      <InvitationCard title={name}>
        <View style={styles.both}>
          {(
            [
              ['邀请人奖励', inviterReward],
              ['好友奖励', inviteeReward],
            ] as const
          ).map(([title, reward], index) => (
            <View key={title} style={[styles.side, index > 0 && styles.second]}>
              <Text style={[cardTexts.note, styles.centred]}>{FitStr(title)}</Text>
              <Text numberOfLines={1} adjustsFontSizeToFit style={styles.gold}>
                {rewardText(reward)}
              </Text>
            </View>
          ))}
        </View>
        {personalLimit > 0 && (
          <>
            <View style={styles.line}>
              <Text style={cardTexts.note}>{FitStr('邀请进展')}</Text>
              <Text style={styles.value}>
                {progress}/{personalLimit}
              </Text>
            </View>
            <View
              role="progressbar"
              accessibilityLabel={FitStr('邀请进展')}
              aria-valuemin={0}
              aria-valuemax={100}
              aria-valuenow={Math.round(part)}
              style={styles.track}
            >
              <LinearGradient
                colors={[Palette.pink, Palette.gold]}
                start={LEFT}
                end={RIGHT}
                style={[styles.bar, { width: `${part}%` }]}
              />
            </View>
          </>
        )}
        <View style={styles.line}>
          <Text style={cardTexts.note}>{FitStr('邀请码')}</Text>
          <Text selectable testID="invite-code" style={styles.code}>
            {inviteCode}
          </Text>
          {isAvailable && (
            <PillButton
              testID="copy-code"
              title={FitStr('复制')}
              accessibilityLabel={FitStr('复制邀请码')}
              debounce={0}
              buttonStyle={styles.copy}
              onPress={() => background(copy(inviteCode), 'copy the code')}
            />
          )}
        </View>
        {isAvailable ? (
          <MainButton
            testID="share-link"
            title={FitStr('分享邀请链接')}
            onPress={() => background(share(shareUrl), 'share the link')}
          />
        ) : (
          <Text style={cardTexts.words}>{FitStr('当前邀请名额不可用')}</Text>
        )}
      </InvitationCard>
      <InvitationCard title={FitStr('邀请规则')}>
        <Text style={cardTexts.note}>
          {localDayText(startsAt)} – {localDayText(endsAt)}
          {'\n'}
          {rules}
        </Text>
      </InvitationCard>
    </>
  )
}

const BOTH = '#3B3360'
const TRACK = '#4B4372'

const styles = responsiveStyles(() => ({
  both: { paddingVertical: W(24), borderRadius: W(24), flexDirection: 'row', backgroundColor: BOTH },
  side: { flex: 1, paddingHorizontal: W(16), alignItems: 'center', gap: W(8) },
  second: { borderLeftWidth: 1, borderColor: alpha(Palette.light, 0.16) },
  centred: { textAlign: 'center' },
  gold: { fontSize: W(36), lineHeight: W(50), fontWeight: '700', color: Palette.gold },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: W(20) },
  value: { fontSize: W(28), fontWeight: '700', color: Palette.text },
  track: { height: 10, borderRadius: 5, overflow: 'hidden', backgroundColor: TRACK },
  bar: { height: '100%', borderRadius: 5 },
  code: {
    flex: 1,
    textAlign: 'right',
    fontSize: W(36),
    fontWeight: '700',
    letterSpacing: 2,
    color: Palette.text,
  },
  copy: {
    height: W(56),
    borderRadius: W(28),
    borderWidth: 0,
    backgroundColor: Palette.pane,
  },
}))
