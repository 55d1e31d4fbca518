import { Image, View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { MainButton } from '../../components/buttons/MainButton'
import { PillButton } from '../../components/buttons/PillButton'
import { ScreenAlertView } from '../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../components/EmptyView'
import { ListRow } from '../../components/lists/ListRow'
import { NO_FIGURE } from '../../components/lists/noFigure'
import { PagedRows } from '../../components/lists/PagedRows'
import { SectionHeading } from '../../components/lists/SectionHeading'
import { TitledPage } from '../../components/TitledPage'
import { WWImage } from '../../components/WWImage'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { LinearGradient } from '../../native/views/LinearGradient'
import { basePage } from '../../navigation/basePage'
import { CreatorCenterVM, type CreatorRoleIncome } from './CreatorCenterVM'
import { Figures } from './Figures'
import { centsOf, yuanText } from './ingotAccount'

/** Shows the user's voices and roles, and what they earn. */
export class CreatorCenterPage extends basePage {
  static override pageName = 'CreatorCenterPage'
  static override options = { eventTitle: '创作者中心' }

  readonly #vm = this.attachStore(new CreatorCenterVM())

  _render() {
    const { roles, alert, onMyWorkPress } = this.#vm
    return (
      <TitledPage
        title={t('creatorCenter.title.creator_center')}
        dock={
          <MainButton
            testID="create-role"
            title={t('square.title_bar.create_role')}
            onPress={onMyWorkPress}
          />
        }
        over={<ScreenAlertView alert={alert} />}
      >
        {({ room }) => (
          <PagedRows
            isCard
            isWhole
            list={roles}
            renderRow={role => this.#role(role)}
            room={room}
            header={this.#header()}
            empty={<EmptyView type="role" factor={0.3} />}
          />
        )}
      </TitledPage>
    )
  }

  #header() {
    const { voices, onMyVoicePress, onMyWorkPress } = this.#vm
    return (
      <>
        <SectionHeading title={t('creatorCenter.title.my_earnings')} style={styles.first} />
        {this.#earnings()}
        <SectionHeading
          testID="my-voices"
          title={t('creatorCenter.title.sounds_i_created')}
          style={styles.heading}
          onPress={onMyVoicePress}
        />
        <DebounceButton
          accessibilityLabel={t('creatorCenter.title.sounds_i_created')}
          activeOpacity={0.7}
          onPress={() => onMyVoicePress()}
        >
          <Figures
            figures={[
              [t('common.text.all'), voices && (voices.totalCount ?? 0)],
              [t('roleCreate.btn.generating'), voices && (voices.doingCount ?? 0)],
              [t('creatorCenter.text.generated'), voices && (voices.successCount ?? 0)],
            ]}
          />
        </DebounceButton>
        <SectionHeading
          testID="my-works"
          title={t('creatorCenter.title.characters_i_created')}
          style={styles.heading}
          onPress={onMyWorkPress}
        />
      </>
    )
  }

  #earnings() {
    const { earned, available, isGlobal, isWithdrawSupported, onIngot, onWithdrawPress } = this.#vm
    const figure = (amount: number | undefined) =>
      isGlobal ? (amount ?? NO_FIGURE) : yuanText(amount).replace('¥', '¥ ')
    const total = figure(earned)
    return (
      <LinearGradient colors={EARNINGS} style={styles.earnings}>
        <DebounceButton
          testID="ingots"
          accessibilityLabel={`${t('creatorCenter.text.cumulative_income')} ${total}`}
          activeOpacity={0.7}
          style={styles.half}
          onPress={() => onIngot()}
        >
          <Text style={styles.label}>{t('creatorCenter.text.cumulative_income')}</Text>
          <View style={styles.sum}>
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.figure}>
              {total}
            </Text>
            <Image source={Res.icon.next} style={styles.arrow} />
          </View>
        </DebounceButton>
        <View style={styles.half}>
          <Text style={styles.label}>
            {t(`creatorCenter.text.${isGlobal ? 'available_earnings' : 'cashable_income'}`)}
          </Text>
          <View style={styles.sum}>
            <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.figure, styles.gold]}>
              {figure(available)}
            </Text>
          </View>
          {isWithdrawSupported && (
            <PillButton
              testID="withdraw"
              title={t(`creatorCenter.btn.${isGlobal ? 'convert' : 'withdraw_cash'}`)}
              containerStyle={styles.action}
              buttonStyle={styles.pill}
              onPress={onWithdrawPress}
            />
          )}
          {isGlobal && available === undefined && <View style={styles.awaited} />}
        </View>
      </LinearGradient>
    )
  }

  #role = ({ avatar, nickname = '', totalIngotIncome = 0, usageCnt = 0 }: CreatorRoleIncome) => {
    const income = this.#vm.isGlobal
      ? `${totalIngotIncome} ${t('common.text.ingots')}`
      : yuanText(centsOf(totalIngotIncome))
    return (
      <ListRow
        title={nickname}
        note={`${t('creatorCenter.text.income')}: ${income}`}
        iconNode={<WWImage isRound source={{ uri: avatar }} style={styles.face} />}
      >
        <Text style={styles.users}>
          <Text style={styles.count}>{usageCnt}</Text>
          {t('creatorCenter.text.users')}
        </Text>
      </ListRow>
    )
  }
}

const EARNINGS = ['#4B3F92', '#352C69']

const styles = responsiveStyles(() => ({
  first: { marginTop: W(24) },
  heading: { marginTop: W(44) },
  earnings: { borderRadius: W(24), flexDirection: 'row' },
  half: { flex: 1, padding: W(32) },
  label: { fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
  sum: { marginTop: W(8), flexDirection: 'row', alignItems: 'center', gap: W(8) },
  figure: { flexShrink: 1, fontSize: W(56), lineHeight: W(72), fontWeight: '700', color: Palette.text },
  gold: { color: Palette.gold },
  arrow: { width: W(32), height: W(32), tintColor: Palette.text },
  action: { marginTop: W(12), alignSelf: 'flex-start' },
  // Keeps the button's place until it is known whether there is one: the rows below don't move.
  awaited: { height: W(77) },
  pill: { borderWidth: 0, backgroundColor: alpha(Palette.light, 0.18) },
  face: { width: W(80), height: W(80) },
  users: { fontSize: W(24), lineHeight: W(46), color: Palette.textQuiet },
  count: { fontSize: W(28), fontWeight: '700', color: Palette.text },
}))
