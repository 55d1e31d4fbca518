import { Image, ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { TitledPage } from '../../../components/TitledPage'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { DAYLIGHT } from '../../../look/daylight'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { DayButton } from './DayButton'
import { METHODS } from './methods'
import { WithdrawMethodVM } from './WithdrawMethodVM'

/** Chooses the account that receives the money. */
export class WithdrawMethodPage extends basePage<Screens['WithdrawMethodPage']> {
  static override pageName = 'WithdrawMethodPage'
  static override options = { statusBar: { style: 'dark' as const }, eventTitle: '提现方式' }

  readonly #vm = this.retainStore(() => new WithdrawMethodVM(this.props, this.handlerBack))

  _render() {
    return (
      <TitledPage title={t('withdrawMethod.title.withdrawal_method')} {...DAYLIGHT}>
        {({ insets }) => (
          <>
            <ScrollView contentContainerStyle={styles.content}>{this.#wechat()}</ScrollView>
            <DayButton
              testID="method-confirm"
              title={t('common.btn.ok')}
              inset={insets.bottom}
              onPress={() => background(this.#vm.onConfirm(), 'choose where the cash goes')}
            />
          </>
        )}
      </TitledPage>
    )
  }

  #wechat() {
    const { accounts, selected, onWechat, bind } = this.#vm
    const { wechat } = accounts.value ?? {}
    // Until the accounts are loaded, WeChat is shown neither as bound nor as missing.
    const isMissing = accounts.value !== undefined && !wechat
    const isSelected = selected === 'wechat'
    const name = t('common.text.wechat')
    const wish = MarketConfig.requiresRealNameAuth
      ? t('withdrawMethod.text.please_bind_the_real_name')
      : t('withdrawMethod.text.please_link')
    return (
      <View style={styles.card}>
        <DebounceButton
          testID="method-wechat"
          accessibilityRole={wechat ? 'radio' : 'button'}
          accessibilityLabel={isMissing ? `${name}, ${t('withdrawMethod.btn.go_to_binding')}` : name}
          aria-checked={wechat && isSelected}
          activeOpacity={0.7}
          style={styles.row}
          onPress={() => background(onWechat(), 'choose WeChat')}
        >
          <Image source={METHODS.wechat.icon} style={styles.logo} />
          <View style={styles.words}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.note}>
              {wechat && `${t('withdrawMethod.text.bound')}${wechat.nickname}`}
              {isMissing && `${wish}${name}${t('withdrawMethod.text.account')}`}
            </Text>
          </View>
          {wechat && (
            <Image
              source={isSelected ? Res.icon.checked : Res.icon.unchecked}
              style={[styles.mark, isSelected && styles.chosen]}
            />
          )}
          {isMissing && <Text style={styles.bind}>{t('withdrawMethod.btn.go_to_binding')}</Text>}
        </DebounceButton>
        {wechat && (
          <DebounceButton
            testID="method-rebind"
            activeOpacity={0.7}
            style={styles.change}
            onPress={() => background(bind(), 'bind another account')}
          >
            <Text style={styles.link}>{t('withdrawMethod.text.change_the_binding')} ›</Text>
          </DebounceButton>
        )}
      </View>
    )
  }
}

const UNCHOSEN = '#9FA3B0'

const styles = responsiveStyles(() => ({
  content: { padding: W(32) },
  card: { paddingHorizontal: W(32), borderRadius: W(24), backgroundColor: Palette.paper },
  row: { minHeight: W(144), flexDirection: 'row', alignItems: 'center', gap: W(24) },
  logo: { width: W(64), height: W(64) },
  words: { flex: 1 },
  name: { fontSize: W(32), lineHeight: W(46), color: Palette.ink },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
  mark: { width: W(48), height: W(48), tintColor: UNCHOSEN },
  chosen: { tintColor: Palette.accent },
  bind: {
    paddingHorizontal: W(20),
    paddingVertical: W(10),
    borderWidth: 1,
    borderColor: Palette.accent,
    borderRadius: W(28),
    overflow: 'hidden',
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.inkLink,
  },
  change: { paddingLeft: W(88), paddingBottom: W(28) },
  link: { fontSize: W(26), lineHeight: W(38), color: Palette.inkLink },
}))
