import { Image, Keyboard, ScrollView, View } from 'react-native'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { TextInput } from '../../../components/basic/TextInput'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { KeyboardAvoidingSpacer } from '../../../components/keyboard/KeyboardAvoidingSpacer'
import { NO_FIGURE } from '../../../components/lists/noFigure'
import { TitledPage } from '../../../components/TitledPage'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { DAYLIGHT } from '../../../look/daylight'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { basePage } from '../../../navigation/basePage'
import { centsOf, returnTo, yuanText } from '../ingotAccount'
import { DayButton } from './DayButton'
import { IngotWithdrawVM, type WithdrawPreview } from './IngotWithdrawVM'
import { METHODS } from './methods'
import { WithdrawConfirmModal } from './WithdrawConfirmModal'

/** Withdraws ingots as cash. Only available in China. */
export class YuanbaoWithdrawPage extends basePage {
  static override pageName = 'YuanbaoWithdrawPage'
  static override options = { statusBar: { style: 'dark' as const }, eventTitle: '元宝提现' }

  readonly #vm = this.retainStore(() => new IngotWithdrawVM())

  _render() {
    const { preview, canWithdraw, isUnconfirmed, onWithdrawPress } = this.#vm
    return (
      <TitledPage
        title={t('yuanbaoWithdraw.title.yuanbao_withdrawal')}
        {...DAYLIGHT}
        over={preview && this.#confirmation(preview)}
      >
        {({ insets }) => (
          <>
            <ScrollView
              keyboardShouldPersistTaps="handled"
              style={styles.fill}
              contentContainerStyle={styles.content}
            >
              <Announcement text={isUnconfirmed ? FitStr('结果尚未确认，请刷新查询') : ''} />
              {isUnconfirmed && (
                <DebounceButton
                  testID="unconfirmed"
                  activeOpacity={0.7}
                  style={styles.warning}
                  onPress={() => returnTo('MyYuanbaoPage')}
                >
                  <Text style={[styles.warningText, styles.fill]}>{FitStr('结果尚未确认，请刷新查询')}</Text>
                  <Text style={styles.link}>{t('myYuanbao.title.yuanbao_details')} ›</Text>
                </DebounceButton>
              )}
              {this.#method()}
              {this.#amount()}
              {this.#rules()}
            </ScrollView>
            <DayButton
              testID="withdraw-now"
              title={t('yuanbaoWithdraw.btn.withdraw_immediately')}
              inset={insets.bottom}
              isDim={!canWithdraw}
              onPress={() => {
                Keyboard.dismiss()
                background(onWithdrawPress(), 'ask what a withdrawal costs')
              }}
            />
            <KeyboardAvoidingSpacer />
          </>
        )}
      </TitledPage>
    )
  }

  #method() {
    const { method, isMethodPending, onMethodPress } = this.#vm
    const label = t('yuanbaoWithdraw.text.withdrawal_method')
    const isAwaited = !method && isMethodPending
    const value = method ? METHODS[method].name : t('yuanbaoWithdraw.text.please_select_a_withdrawal_method')
    return (
      <DebounceButton
        testID="withdraw-method"
        accessibilityLabel={isAwaited ? label : `${label}, ${value}`}
        activeOpacity={0.7}
        style={[styles.card, styles.row]}
        onPress={() => onMethodPress()}
      >
        <Text style={[styles.label, styles.whole]}>{label}</Text>
        {method && <Image source={METHODS[method].icon} style={styles.logo} />}
        <Text style={[styles.value, !method && styles.quiet, isAwaited && styles.awaited]}>{value}</Text>
        <Image source={Res.icon.next} style={styles.arrow} />
      </DebounceButton>
    )
  }

  #amount() {
    const { amount, ingots = NO_FIGURE, availableCents, onAmountChange, onWithdrawAllPress } = this.#vm
    const label = t('yuanbaoWithdraw.text.withdraw_amount')
    return (
      <View style={styles.card}>
        <Text style={styles.label}>{label}</Text>
        <View style={styles.figure}>
          <Text style={styles.sign}>¥</Text>
          <TextInput
            testID="withdraw-amount"
            accessibilityLabel={label}
            keyboardType="decimal-pad"
            placeholder={t('yuanbaoWithdraw.placeholder.please_enter_the_withdrawal_amount')}
            placeholderTextColor={HINT}
            value={amount}
            style={[styles.field, !amount && styles.hint]}
            onChangeText={onAmountChange}
          />
        </View>
        <View style={styles.below}>
          <Text style={[styles.small, styles.fill]}>
            {t('yuanbaoWithdraw.text.yuanbao_can_be_withdrawn')}
            {ingots}, {t('yuanbaoWithdraw.text.amount')}
            {yuanText(availableCents)}
          </Text>
          <DebounceButton testID="withdraw-all" hitSlop={10} onPress={() => onWithdrawAllPress()}>
            <Text style={styles.link}>{t('yuanbaoWithdraw.text.withdraw_all')}</Text>
          </DebounceButton>
        </View>
      </View>
    )
  }

  #rules() {
    const { config, onAuthPress } = this.#vm
    const {
      wechatMinAmount = NO_FIGURE,
      wechatMaxAmount = NO_FIGURE,
      dailyWithdrawLimit = NO_FIGURE,
    } = config
    const rules = [
      t('yuanbaoWithdraw.text.the_ratio_of_ingots_to'),
      FitStr('单次提现金额至少为${wechatMinAmount}元，单次提现最多${wechatMaxAmount}元;', {
        values: { wechatMinAmount, wechatMaxAmount },
      }),
      t('yuanbaoWithdraw.text.the_handling_fee_for_a'),
      t('yuanbaoWithdraw.text.the_maximum_withdrawal_limit_is', { values: { dailyWithdrawLimit } }),
      t('yuanbaoWithdraw.text.an_alipay_wechat_account_can'),
      MarketConfig.requiresRealNameAuth && t('yuanbaoWithdraw.text.please_perform_real_name_authentication'),
    ].filter(rule => rule !== false)
    return (
      <View style={styles.rules}>
        <Text role="heading" style={styles.label}>
          {t('yuanbaoWithdraw.title.what_you_need_to_know')}
        </Text>
        {rules.map((rule, index) => (
          <Text key={rule} style={styles.small}>
            {index + 1}. {rule}
          </Text>
        ))}
        {MarketConfig.requiresRealNameAuth && (
          <DebounceButton
            testID="authenticate"
            style={styles.authenticate}
            onPress={() => background(onAuthPress(), 'ask who the user is')}
          >
            <Text style={styles.link}>{t('square.identify.btn')} ›</Text>
          </DebounceButton>
        )}
      </View>
    )
  }

  #confirmation({ ingotAmount = 0, withdrawAmount, taxAmount, feeAmount, actualAmount }: WithdrawPreview) {
    const { onConfirmWithdraw, onCloseConfirmModal } = this.#vm
    const yuan = (amount: number | undefined) => yuanText(centsOf(amount))
    return (
      <WithdrawConfirmModal
        items={[
          [t('yuanbaoWithdraw.text.amount_of_ingots_withdrawn'), String(ingotAmount)],
          [t('yuanbaoWithdraw.text.withdraw_amount'), yuan(withdrawAmount)],
          [t('yuanbaoWithdraw.text.withholding_tax'), yuan(taxAmount)],
          [t('common.text.handling_fee'), yuan(feeAmount)],
          [t('yuanbaoWithdraw.text.actual_amount_received'), yuan(actualAmount)],
        ]}
        onConfirm={() => background(onConfirmWithdraw(), 'withdraw')}
        onClose={onCloseConfirmModal}
      />
    )
  }
}

const HINT = '#70748A'
const WARNING = '#FFF4E5'
const WARNING_TEXT = '#8A4700'
const LINE = '#ECEAF4'

const styles = responsiveStyles(() => ({
  fill: { flex: 1 },
  /** The value beside it breaks instead. */
  whole: { flexGrow: 1 },
  content: { padding: W(32), gap: W(24) },
  warning: {
    padding: W(24),
    borderRadius: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(24),
    backgroundColor: WARNING,
  },
  warningText: { fontSize: W(26), lineHeight: W(38), color: WARNING_TEXT },
  card: { padding: W(32), borderRadius: W(24), backgroundColor: Palette.paper },
  row: { flexDirection: 'row', alignItems: 'center', gap: W(12) },
  label: { fontSize: W(30), lineHeight: W(44), fontWeight: '600', color: Palette.ink },
  logo: { width: W(40), height: W(40) },
  value: { flexShrink: 1, textAlign: 'right', fontSize: W(28), lineHeight: W(40), color: Palette.ink },
  quiet: { color: Palette.inkQuiet },
  /** Keeps its room, which may be two lines. */
  awaited: { opacity: 0 },
  arrow: { width: W(28), height: W(28), tintColor: Palette.inkQuiet },
  figure: { marginTop: W(20), flexDirection: 'row', alignItems: 'center', gap: W(12) },
  sign: { fontSize: W(48), lineHeight: W(66), fontWeight: '700', color: Palette.ink },
  field: {
    flex: 1,
    minWidth: 0,
    height: W(88),
    padding: 0,
    fontSize: W(56),
    fontWeight: '700',
    color: Palette.ink,
  },
  hint: { fontSize: W(30), fontWeight: '400' },
  below: {
    marginTop: W(16),
    paddingTop: W(24),
    borderTopWidth: PIXEL,
    borderColor: LINE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(24),
  },
  small: { fontSize: W(24), lineHeight: W(38), color: Palette.inkQuiet },
  link: { fontSize: W(26), lineHeight: W(38), fontWeight: '600', color: Palette.inkLink },
  rules: { paddingHorizontal: W(8), gap: W(12) },
  authenticate: { alignSelf: 'flex-start' },
}))
