import { ActivityIndicator, Image, RefreshControl, ScrollView, View } from 'react-native'
import copyIcon from '../../../assets/common/icon_copy_id.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import type { TextKey } from '../../../i18n/texts'
import { DAYLIGHT } from '../../../look/daylight'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { utcToLocal } from '../../../services/values/DateUtil'
import { centsOf, yuanText } from '../ingotAccount'
import { METHODS } from './methods'
import { WithdrawDetailVM } from './WithdrawDetailVM'

const UNDER_WAY = { color: '#8A4700', backgroundColor: '#FFF4E5' }
const WITHDRAWING = { name: 'withdrawDetail.text.withdrawing', look: UNDER_WAY } as const

/** Name and colours of each status. `endsAt` is the field with the time of the last step. */
const STATUS: Record<number, { name: TextKey; look: object; endsAt?: 'payTime' | 'updatedTime' }> = {
  10: { name: 'withdrawDetail.text.pending_withdrawal', look: UNDER_WAY },
  20: WITHDRAWING,
  40: WITHDRAWING,
  50: WITHDRAWING,
  30: {
    name: 'withdrawDetail.text.withdraw_successfully',
    look: { color: '#4B34B8', backgroundColor: '#DAD2FF' },
    endsAt: 'payTime',
  },
  [-100]: {
    name: 'withdrawDetail.text.withdrawal_failed',
    look: { color: '#B3150B', backgroundColor: '#FFE5E5' },
    endsAt: 'updatedTime',
  },
  [-10]: {
    name: 'withdrawDetail.text.cancelled',
    look: { color: '#5C5C5C', backgroundColor: '#E5E5E5' },
    endsAt: 'updatedTime',
  },
}

/** Shows a withdrawal and its progress. */
export class WithdrawDetailPage extends basePage<Screens['WithdrawDetailPage']> {
  static override pageName = 'WithdrawDetailPage'
  static override options = { statusBar: { style: 'dark' as const }, eventTitle: '提现详情' }

  readonly #vm = this.attachStore(new WithdrawDetailVM(this.props))

  _render() {
    const { detail, isLoading, isRefreshing, isUnknown, refresh } = this.#vm
    return (
      <TitledPage title={t('withdrawDetail.title.withdrawal_details')} {...DAYLIGHT}>
        {({ insets }) =>
          isLoading && !detail ? (
            <ActivityIndicator
              accessibilityLabel={t('common.text.loading')}
              size="large"
              color={Palette.accent}
              style={styles.loading}
            />
          ) : (
            <ScrollView
              contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + W(32) }]}
              refreshControl={
                <RefreshControl
                  tintColor={Palette.accent}
                  refreshing={isRefreshing}
                  onRefresh={() => background(refresh(), 'load the withdrawal')}
                />
              }
            >
              {detail && this.#amounts()}
              {isUnknown ? this.#failure() : this.#progress()}
              {detail && this.#payment()}
            </ScrollView>
          )
        }
      </TitledPage>
    )
  }

  #failure = () => (
    <View style={[styles.card, styles.failure]}>
      <Text style={styles.value}>{FitStr('加载失败，请重试')}</Text>
      <DebounceButton
        testID="retry"
        hitSlop={10}
        onPress={() => background(this.#vm.refresh(), 'load the withdrawal')}
      >
        <Text style={styles.link}>{FitStr('重试')}</Text>
      </DebounceButton>
    </View>
  )

  get #status() {
    return (
      STATUS[Number(this.#vm.detail?.status)] ?? {
        name: 'withdrawDetail.text.unknown_status',
        look: UNDER_WAY,
      }
    )
  }

  #amounts() {
    const { applyAmount, actualAmount, taxAmount, feeAmount } = this.#vm.detail ?? {}
    const { name, look } = this.#status
    const rows: [string, number | undefined][] = [
      [t('withdrawDetail.text.amount_received'), actualAmount],
      [t('withdrawDetail.text.withholding_tax'), taxAmount],
      [t('common.text.handling_fee'), feeAmount],
    ]
    return (
      <View style={styles.card}>
        <View style={styles.sum}>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.amount}>
            {yuanText(centsOf(applyAmount))}
          </Text>
          <Text testID="withdraw-status" style={[styles.tag, look]}>
            {t(name)}
          </Text>
        </View>
        {rows.map(([label, amount]) => (
          <View key={label} style={styles.row}>
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.value}>{yuanText(centsOf(amount))}</Text>
          </View>
        ))}
      </View>
    )
  }

  #progress() {
    const { detail = {} } = this.#vm
    const { createdTime } = detail
    const { name, endsAt } = this.#status
    const steps: [string, string | undefined][] = [
      [t('withdrawDetail.title.withdrawal_application'), createdTime],
      ...(createdTime ? [[t('withdrawDetail.title.processing'), createdTime] as [string, string]] : []),
      ...(endsAt ? [[t(name), detail[endsAt]] as [string, string | undefined]] : []),
    ]
    return (
      <View style={styles.card}>
        <Text role="heading" style={styles.title}>
          {t('withdrawDetail.title.processing_progress')}
        </Text>
        {steps.map(([title, time], index) => (
          <View key={title} style={styles.step}>
            <View style={styles.track}>
              <Image source={Res.icon.selected} style={styles.tick} />
              {index < steps.length - 1 && <View style={styles.line} />}
            </View>
            <View style={styles.words}>
              <Text style={styles.value}>{title}</Text>
              {!!time && <Text style={styles.time}>{utcToLocal(time)}</Text>}
            </View>
          </View>
        ))}
        <Text style={styles.time}>{t('withdrawDetail.text.this_page_does_not_serve')}</Text>
      </View>
    )
  }

  #payment() {
    const { detail, method, copyNumber } = this.#vm
    const { name, icon } = METHODS[method]
    const numberLabel = t('withdrawDetail.text.transaction_number')
    return (
      <View style={styles.card}>
        <View style={styles.row}>
          <Text style={styles.label}>{t('withdrawDetail.text.payment_method')}</Text>
          <Image source={icon} style={styles.logo} />
          <Text style={styles.value}>{FitStr(name)}</Text>
        </View>
        <View style={styles.row}>
          <Text style={[styles.label, styles.whole]}>{numberLabel}</Text>
          <Text selectable style={[styles.value, styles.long]}>
            {detail?.withdrawNo}
          </Text>
          <DebounceButton
            testID="copy-withdraw-no"
            accessibilityLabel={numberLabel}
            hitSlop={10}
            onPress={() => background(copyNumber(), 'copy the number')}
          >
            <Image source={copyIcon} style={styles.copy} />
          </DebounceButton>
        </View>
      </View>
    )
  }
}

const styles = responsiveStyles(() => ({
  loading: { flex: 1 },
  content: { padding: W(32), gap: W(24) },
  card: { padding: W(32), borderRadius: W(24), gap: W(20), backgroundColor: Palette.paper },
  failure: { alignItems: 'center' },
  link: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.inkLink },
  sum: {
    marginVertical: W(12),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    flexWrap: 'wrap',
    gap: W(16),
  },
  amount: { fontSize: W(64), lineHeight: W(88), fontWeight: '700', color: Palette.ink },
  tag: {
    paddingHorizontal: W(16),
    paddingVertical: W(6),
    borderRadius: W(12),
    overflow: 'hidden',
    fontSize: W(24),
    lineHeight: W(34),
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: W(12) },
  label: { flex: 1, fontSize: W(28), lineHeight: W(40), color: Palette.inkQuiet },
  value: { fontSize: W(28), lineHeight: W(40), color: Palette.ink },
  whole: { flexGrow: 1, flexShrink: 0, flexBasis: 'auto' },
  long: { flexShrink: 1, textAlign: 'right' },
  title: { fontSize: W(30), lineHeight: W(44), fontWeight: '600', color: Palette.ink },
  step: { flexDirection: 'row', gap: W(20) },
  track: { alignItems: 'center' },
  tick: { width: W(40), height: W(40), tintColor: Palette.accent },
  line: { flex: 1, width: 2, marginTop: W(4), marginBottom: -W(16), backgroundColor: Palette.accent },
  words: { flex: 1, minHeight: W(84) },
  time: { fontSize: W(24), lineHeight: W(36), color: Palette.inkQuiet },
  logo: { width: W(36), height: W(36) },
  copy: { width: W(32), height: W(32), tintColor: Palette.inkQuiet },
}))
