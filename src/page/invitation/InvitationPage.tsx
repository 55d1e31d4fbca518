import { ActivityIndicator, Image, RefreshControl, ScrollView, useWindowDimensions, View } from 'react-native'
import fox from '../../assets/square/invite_fox.png'
import sky from '../../assets/square/invite_sky.png'
import { ActionBar } from '../../components/ActionBar'
import { Announcement } from '../../components/Announcement'
import { Text } from '../../components/basic/Text'
import { ArrowLink } from '../../components/buttons/ArrowLink'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { REFRESH_SIGN } from '../../components/lists/refreshSign'
import { SideFades } from '../../components/SideFades'
import { SafeAreaLayout } from '../../components/safeArea/SafeAreaLayout'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { basePage } from '../../navigation/basePage'
import { CampaignCards } from './CampaignCards'
import { cardTexts, InvitationCard } from './InvitationCard'
import { InvitationVM, type Summary } from './InvitationVM'
import { InvitedPeople } from './InvitedPeople'
import { InviterDialog } from './InviterDialog'

/** Invitation centre: rewards, invite code, invited people, and who invited the user. */
export class InvitationPage extends basePage {
  static override pageName = 'InvitationPage'

  readonly #vm = this.attachStore(new InvitationVM())

  _render() {
    const { summary, busy, error, load, retry, isInviterAsked, showInviterDialog } = this.#vm
    return (
      <View style={styles.page}>
        <Announcement text={error} />
        <Header hasFox={!!summary} />
        <ActionBar title="邀请好友" />
        <View style={styles.fill}>
          <SafeAreaLayout>
            {({ insets, width }) => (
              <ScrollView
                showsVerticalScrollIndicator={false}
                contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
                refreshControl={
                  <RefreshControl
                    {...REFRESH_SIGN}
                    refreshing={busy && !!summary}
                    onRefresh={() => void load()}
                  />
                }
              >
                {busy && !summary && <ActivityIndicator color={Palette.text} style={styles.loading} />}
                {!!error && (
                  <View style={styles.failed}>
                    <Text role="alert" style={cardTexts.words}>
                      {error}
                    </Text>
                    <ArrowLink
                      text={FitStr('重试')}
                      showIcon={false}
                      textStyle={cardTexts.link}
                      onPress={() => void retry()}
                    />
                  </View>
                )}
                {summary && this.#centre(summary, width)}
              </ScrollView>
            )}
          </SafeAreaLayout>
        </View>
        {isInviterAsked && <InviterDialog vm={this.#vm} onClose={() => showInviterDialog(false)} />}
      </View>
    )
  }

  #centre(summary: Summary, width: number) {
    const { load, showInviterDialog } = this.#vm
    const { earned = 0, campaign, inviter } = summary
    return (
      <>
        <View style={[styles.rewards, width > WIDEST && styles.higher]}>
          <Text style={cardTexts.words}>{FitStr('我的邀请奖励')}</Text>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.earned}>
            {earned} <Text style={styles.unit}>{FitStr('钻石')}</Text>
          </Text>
        </View>
        {campaign ? (
          <CampaignCards summary={summary} campaign={campaign} />
        ) : (
          <InvitationCard>
            <Text style={cardTexts.words}>{FitStr('暂无进行中的邀请活动')}</Text>
          </InvitationCard>
        )}
        <InvitedPeople summary={summary} onMore={() => void load(true)} />
        {!inviter && (
          <ListCard style={styles.add}>
            <ListRow
              testID="add-inviter"
              title={FitStr('填写我的邀请人')}
              onPress={() => showInviterDialog(true)}
            />
          </ListCard>
        )}
      </>
    )
  }
}

/** The first card covers where the fox ends, so there is none without cards. */
function Header({ hasFox }: { hasFox: boolean }) {
  const { width } = useWindowDimensions()
  return (
    <View style={styles.sky}>
      <Image source={sky} style={styles.whole} />
      {hasFox && <Image source={fox} style={styles.fox} />}
      {width > WIDEST && <SideFades color={GROUND} />}
    </View>
  )
}

const GROUND = '#110C24'
const ADD = '#2C244F'
/** Points; maximum width of the header picture and of the cards. */
const WIDEST = 540

const styles = responsiveStyles(() => ({
  page: { flex: 1, backgroundColor: GROUND },
  fill: { flex: 1 },
  sky: {
    position: 'absolute',
    top: 0,
    alignSelf: 'center',
    width: '100%',
    maxWidth: WIDEST,
    aspectRatio: 5 / 7,
    overflow: 'hidden',
  },
  // Without a size of its own a bundled picture keeps its natural one.
  whole: { width: '100%', height: '100%' },
  fox: { position: 'absolute', left: '44%', top: '12%', width: '66%', height: '47%' },
  content: { width: '100%', maxWidth: WIDEST, alignSelf: 'center', paddingHorizontal: 16, gap: W(24) },
  loading: { marginTop: W(200) },
  // Beside the fox, where the rewards stand otherwise.
  failed: { width: '50%', paddingTop: W(32), alignItems: 'flex-start', gap: W(20) },
  rewards: { width: '55%', minHeight: W(250), paddingTop: W(32) },
  // The header picture is larger on wide windows: the cards begin below the fox's face.
  higher: { minHeight: 260 },
  earned: { fontSize: W(80), lineHeight: W(96), fontWeight: '700', color: Palette.text },
  unit: { fontSize: W(28), fontWeight: '600', color: Palette.text },
  add: { backgroundColor: ADD },
}))
