import { makeAutoObservable } from 'mobx'
import { ActivityIndicator, Image, RefreshControl, ScrollView, StyleSheet, View } from 'react-native'
import user from '../../assets/common/icon_user.png'
import empty from '../../assets/empty/empty.png'
import fox from '../../assets/square/invite_fox.png'
import sky from '../../assets/square/invite_sky.png'
import { ActionBar } from '../../components/ActionBar'
import { Text } from '../../components/basic/Text'
import { ArrowLink } from '../../components/buttons/ArrowLink'
import { MainButton } from '../../components/buttons/MainButton'
import { PillButton } from '../../components/buttons/PillButton'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { SafeAreaLayout } from '../../components/safeArea/SafeAreaLayout'
import { background } from '../../core/background'
import { clamp } from '../../core/clamp'
import { KeyedI18n } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import { clipboard } from '../../native/clipboard'
import { LinearGradient } from '../../native/views/LinearGradient'
import { basePage } from '../../navigation/basePage'
import { SystemShare } from '../../services/sharing/shareApps'
import { toast } from '../../services/Toast'
import { type Campaign, InvitationVM, type InvitedPerson, isOpen } from './InvitationVM'
import { InviterDialog } from './InviterDialog'

const day = (time?: number) => (time ? new Date(time).toLocaleDateString(KeyedI18n.language) : '')
const diamonds = (count = 0) => `+${count} ${FitStr('钻石')}`
const nameOf = ({ name, displayId }: InvitedPerson) => name || (displayId ? `#${displayId}` : FitStr('用户'))

class Dialog {
  isOpen = false
  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }
  show(isOpen: boolean) {
    this.isOpen = isOpen
  }
}

/** Friends bring diamonds, to both sides. */
export class InvitationPage extends basePage {
  static override pageName = 'InvitationPage'
  static override options = { topBar: { visible: false } }

  readonly #vm = new InvitationVM()
  readonly #dialog = new Dialog()

  override start() {
    return this.#vm.start()
  }

  #copy = async (code: string) => {
    await clipboard.setText(code)
    toast('已复制')
  }

  #share = async (shareUrl = '') => {
    try {
      await SystemShare.share({ title: FitStr('邀请好友'), desc: '', shareUrl })
    } catch {
      toast('分享失败，请重试')
    }
  }

  _render() {
    const { summary, busy, error, load } = this.#vm
    return (
      <View style={styles.page}>
        <View style={styles.sky}>
          <Image source={sky} style={styles.whole} />
          <Image source={fox} style={styles.fox} />
        </View>
        <ActionBar title="邀请好友" />
        <View style={styles.fill}>
          <SafeAreaLayout>
            {({ insets }) => (
              <ScrollView
                showsVerticalScrollIndicator={false}
                contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
                refreshControl={
                  <RefreshControl
                    tintColor="white"
                    refreshing={busy && !!summary}
                    onRefresh={() => void load()}
                  />
                }
              >
                {busy && !summary && <ActivityIndicator color="white" style={styles.loading} />}
                {!!error && (
                  <View style={styles.failed}>
                    <Text role="alert" style={styles.words}>
                      {error}
                    </Text>
                    <ArrowLink
                      text={FitStr('重试')}
                      showIcon={false}
                      textStyle={styles.link}
                      onPress={() => void load()}
                    />
                  </View>
                )}
                {summary && this.#centre()}
              </ScrollView>
            )}
          </SafeAreaLayout>
        </View>
        {this.#dialog.isOpen && !summary?.inviter && (
          <InviterDialog vm={this.#vm} onClose={() => this.#dialog.show(false)} />
        )}
      </View>
    )
  }

  #centre() {
    const { earned = 0, campaign, inviter } = this.#vm.summary!
    return (
      <>
        <View style={styles.rewards}>
          <Text style={styles.words}>{FitStr('我的邀请奖励')}</Text>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.earned}>
            {earned} <Text style={styles.unit}>{FitStr('钻石')}</Text>
          </Text>
        </View>
        {campaign ? (
          this.#campaign(campaign)
        ) : (
          <View style={styles.card}>
            <Text style={styles.words}>{FitStr('暂无进行中的邀请活动')}</Text>
          </View>
        )}
        {this.#people()}
        {!inviter && (
          <ListCard style={styles.add}>
            <ListRow
              testID="add-inviter"
              title={FitStr('填写我的邀请人')}
              onPress={() => {
                this.#vm.clearBindingError()
                this.#dialog.show(true)
              }}
            />
          </ListCard>
        )}
      </>
    )
  }

  #campaign({ name, inviterReward, inviteeReward, personalLimit = 0, startsAt, endsAt, rules }: Campaign) {
    const { summary } = this.#vm
    const { inviteCode = '', shareUrl, progress = 0 } = summary!
    const isAvailable = isOpen(summary!, Date.now())
    const part = personalLimit > 0 ? clamp((100 * progress) / personalLimit, 0, 100) : 0
    return (
      <>
        <View style={styles.card}>
          <Text role="heading" style={styles.heading}>
            {name}
          </Text>
          <View style={styles.both}>
            {(
              [
                ['邀请人奖励', inviterReward],
                ['好友奖励', inviteeReward],
              ] as const
            ).map(([title, reward], index) => (
              <View key={title} style={[styles.side, index > 0 && styles.second]}>
                <Text style={[styles.note, styles.centred]}>{FitStr(title)}</Text>
                <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.65} style={styles.gold}>
                  {diamonds(reward)}
                </Text>
              </View>
            ))}
          </View>
          {personalLimit > 0 && (
            <>
              <View style={styles.line}>
                <Text style={styles.note}>{FitStr('邀请进展')}</Text>
                <Text style={styles.value}>
                  {progress}/{personalLimit}
                </Text>
              </View>
              <View
                role="progressbar"
                accessibilityLabel={FitStr('邀请进展')}
                aria-valuenow={Math.round(part)}
                style={styles.track}
              >
                <LinearGradient
                  colors={['#FF99FA', '#FFDA84']}
                  start={{ x: 0, y: 0 }}
                  end={{ x: 1, y: 0 }}
                  style={[styles.bar, { width: `${part}%` }]}
                />
              </View>
            </>
          )}
          <View style={styles.line}>
            <Text style={styles.note}>{FitStr('邀请码')}</Text>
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
                onPress={() => background(this.#copy(inviteCode), 'copy the code')}
              />
            )}
          </View>
          {isAvailable ? (
            <MainButton
              testID="share-link"
              title={FitStr('分享邀请链接')}
              onPress={() => background(this.#share(shareUrl), 'share the link')}
            />
          ) : (
            <Text style={styles.words}>{FitStr('当前邀请名额不可用')}</Text>
          )}
        </View>
        <View style={styles.card}>
          <Text role="heading" style={styles.heading}>
            {FitStr('邀请规则')}
          </Text>
          <Text style={styles.note}>
            {day(startsAt)} – {day(endsAt)}
            {'\n'}
            {rules}
          </Text>
        </View>
      </>
    )
  }

  #people() {
    const { people, nextCursor, inviter } = this.#vm.summary!
    return (
      <View style={styles.card}>
        <Text role="heading" style={styles.heading}>
          {FitStr('我邀请的人')}
        </Text>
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
                <Text style={styles.note}>{day(person.registeredAt)}</Text>
              </View>
              <Text style={styles.reward}>{diamonds(person.reward)}</Text>
            </View>
          ))
        ) : (
          <View style={styles.nobody}>
            <Image source={empty} style={styles.star} />
            <Text style={styles.note}>{FitStr('暂无记录')}</Text>
          </View>
        )}
        {!!nextCursor && (
          <ArrowLink
            text={FitStr('加载更多')}
            showIcon={false}
            textStyle={styles.link}
            onPress={() => void this.#vm.load(true)}
          />
        )}
        {inviter && (
          <Text numberOfLines={1} ellipsizeMode="middle" style={styles.note}>
            {FitStr('我的邀请人：')}
            {[nameOf(inviter), inviter.inviteCode].filter(Boolean).join('-')}
          </Text>
        )}
      </View>
    )
  }
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    page: { flex: 1, backgroundColor: '#110C24' },
    fill: { flex: 1 },
    sky: {
      position: 'absolute',
      top: 0,
      alignSelf: 'center',
      width: '100%',
      maxWidth: 540,
      aspectRatio: 5 / 7,
      overflow: 'hidden',
    },
    // A picture that is part of the app has a size of its own.
    whole: { width: '100%', height: '100%' },
    fox: { position: 'absolute', left: '44%', top: '12%', width: '66%', height: '47%' },
    content: { width: '100%', maxWidth: 540, alignSelf: 'center', paddingHorizontal: 16, gap: W(24) },
    loading: { marginTop: W(200) },
    failed: { flexDirection: 'row', alignItems: 'center', gap: W(20) },
    words: { fontSize: W(28), lineHeight: W(40), color: 'rgba(255, 255, 255, 0.8)' },
    link: { fontSize: W(26), color: '#C6B8FF' },
    rewards: { width: '55%', minHeight: W(250), paddingTop: W(32) },
    earned: { fontSize: W(80), lineHeight: W(96), fontWeight: '700', color: 'white' },
    unit: { fontSize: W(28), fontWeight: '600', color: 'white' },
    card: { padding: W(32), borderRadius: W(40), gap: W(24), backgroundColor: '#2C244F' },
    heading: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: 'white' },
    both: { paddingVertical: W(24), borderRadius: W(24), flexDirection: 'row', backgroundColor: '#3B3360' },
    side: { flex: 1, paddingHorizontal: W(16), alignItems: 'center', gap: W(8) },
    second: { borderLeftWidth: 1, borderColor: 'rgba(255, 255, 255, 0.16)' },
    note: { fontSize: W(24), lineHeight: W(36), color: 'rgba(255, 255, 255, 0.7)' },
    centred: { textAlign: 'center' },
    gold: { fontSize: W(36), lineHeight: W(50), fontWeight: '700', color: '#FFDA84' },
    line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: W(20) },
    value: { fontSize: W(28), fontWeight: '700', color: 'white' },
    track: { height: 10, borderRadius: 5, overflow: 'hidden', backgroundColor: '#4B4372' },
    bar: { height: '100%', borderRadius: 5 },
    code: {
      flex: 1,
      textAlign: 'right',
      fontSize: W(36),
      fontWeight: '700',
      letterSpacing: 2,
      color: 'white',
    },
    copy: {
      height: W(56),
      borderRadius: W(28),
      borderWidth: 0,
      backgroundColor: 'rgba(255, 255, 255, 0.14)',
    },
    person: { flexDirection: 'row', alignItems: 'center', gap: W(20) },
    face: {
      width: 38,
      height: 38,
      borderRadius: 19,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: '#4B4372',
    },
    faceIcon: { width: 34, height: 34, tintColor: 'white' },
    who: { flex: 1 },
    name: { fontSize: W(30), lineHeight: W(42), color: 'white' },
    reward: { fontSize: W(28), fontWeight: '600', color: '#FFDA84' },
    nobody: { alignItems: 'center', gap: W(20) },
    star: { width: W(250), height: W(250) },
    add: { backgroundColor: '#2C244F' },
  }),
)
