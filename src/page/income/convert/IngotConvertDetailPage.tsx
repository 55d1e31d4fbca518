import { Image, type ImageSourcePropType, ScrollView, StyleSheet, View } from 'react-native'
import paid from '../../../assets/diamonds/paid.png'
import unpaid from '../../../assets/diamonds/unpaid.png'
import waiting from '../../../assets/income/waiting.png'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { QuietButton } from '../../../components/buttons/QuietButton'
import { Docked } from '../../../components/Docked'
import { LateSpinner } from '../../../components/LateSpinner'
import { ListCard } from '../../../components/lists/ListCard'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { TitledPage } from '../../../components/TitledPage'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { W } from '../../../look/LayoutScale'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { Figures } from '../Figures'
import { Exchange } from './Exchange'
import { Fact, type Tone } from './Fact'
import { type ConversionState, IngotConvertDetailVM } from './IngotConvertDetailVM'

/** Source texts, translated when they are shown. */
const STATES: Record<
  ConversionState,
  { picture: ImageSourcePropType; title: string; note: string; label: string; action: string; tone?: Tone }
> = {
  unknown: { picture: waiting, title: '', note: '', label: '', action: '刷新结果', tone: 'gold' },
  open: {
    picture: waiting,
    title: '处理中',
    note: '正在确认到账结果，请勿重复提交。',
    label: '处理中',
    action: '刷新结果',
    tone: 'gold',
  },
  credited: {
    picture: paid,
    title: '钻石已到账',
    note: '已存入当前账号钻石余额',
    label: '成功',
    action: '返回我的元宝',
    tone: 'accent',
  },
  refunded: {
    picture: unpaid,
    title: '转出失败',
    note: '元宝已退回可用余额，未增加钻石。',
    label: '失败 · 已退回',
    action: '重新转出',
  },
  refused: {
    picture: unpaid,
    title: '请求未受理',
    note: '请核对信息后重新转出',
    label: '',
    action: '重新转出',
  },
}

/** What came of a conversion: right after the request with the way on, later with everything that is known. */
export class IngotConvertDetailPage extends basePage<Screens['IngotConvertDetailPage']> {
  static override pageName = 'IngotConvertDetailPage'
  static override options = { topBar: { visible: false }, statusBar: { style: 'light' as const } }

  readonly #vm = new IngotConvertDetailVM(this.props)

  override start() {
    return this.#vm.start()
  }

  override componentDidAppear() {
    super.componentDidAppear()
    this.#vm.appeared()
  }

  override componentDidDisappear() {
    super.componentDidDisappear()
    this.#vm.disappeared()
  }

  _render() {
    const { isResult, state, message, detail } = this.#vm
    return (
      <TitledPage
        title={
          isResult
            ? t('common.title.convert_to_diamonds')
            : t('ingotConvertDetail.title.diamond_conversion_details')
        }
      >
        {({ insets }) => (
          <Docked inset={insets.bottom} dock={!this.#isOver && this.#buttons()}>
            {room => (
              <ScrollView
                showsVerticalScrollIndicator={false}
                contentContainerStyle={[styles.content, { paddingBottom: room || W(40) }]}
              >
                {state === 'unknown' ? this.#nothing() : this.#head()}
                {detail.orderNo && (isResult ? this.#result() : this.#record())}
                <View accessibilityLiveRegion="polite">
                  {!!message && <Text style={styles.error}>{message}</Text>}
                </View>
                {this.#isOver && (
                  <Text style={[styles.hint, { marginBottom: insets.bottom }]}>
                    {t('ingotConvertDetail.text.use_the_order_number_to')}
                  </Text>
                )}
              </ScrollView>
            )}
          </Docked>
        )}
      </TitledPage>
    )
  }

  /** A record that was looked up, and there is nothing left to do. */
  get #isOver() {
    const { isResult, isOpen, state } = this.#vm
    return !isResult && !isOpen && state !== 'refused'
  }

  #nothing() {
    const { isBusy, message } = this.#vm
    if (message) return <Image source={waiting} style={[styles.picture, styles.unknown]} />
    return (
      <View
        role="status"
        testID="ingot-convert-detail-loading"
        accessibilityLabel={t('common.text.loading')}
        style={styles.loading}
      >
        {isBusy && <LateSpinner color="white" />}
      </View>
    )
  }

  #head() {
    const { state, isResult } = this.#vm
    const { picture, title, note } = STATES[state]
    const isLookedUp = !isResult && state !== 'refused'
    return (
      <View style={styles.head}>
        <Image source={picture} style={isResult ? styles.picture : styles.small} />
        <Text role="heading" style={styles.title}>
          {FitStr(isLookedUp && state === 'refunded' ? '元宝已退回' : title)}
        </Text>
        <Text style={styles.note}>{FitStr(isLookedUp ? '元宝转为钻石' : note)}</Text>
      </View>
    )
  }

  #result() {
    const { detail, state, createdTime } = this.#vm
    const { availableIngot = '—', availableDiamond = '—' } = detail
    return (
      <>
        <ListCard>
          <Exchange
            ingots={detail.ingotAmount}
            diamonds={this.#credited()}
            names={[
              t('ingotConvertDetail.text.ingots_converted'),
              t('ingotConvertDetail.text.diamonds_credited'),
            ]}
            isOpen={state === 'open'}
          />
          <Fact label={FitStr('兑换比例')} value={this.#rate()} />
          {this.#status()}
          <Fact label={FitStr('申请时间')} value={createdTime} />
          {this.#orderNo()}
        </ListCard>
        {state === 'credited' && (
          <View style={styles.more}>
            <Figures
              figures={[
                [t('ingotConvertDetail.text.available_ingots'), availableIngot],
                [t('ingotConvertDetail.text.current_diamond_balance'), availableDiamond],
              ]}
            />
          </View>
        )}
        {state === 'open' &&
          this.#notice(
            t('ingotConvertDetail.title.you_can_leave_and_check'),
            t('ingotConvertDetail.text.check_the_conversion_details_in'),
          )}
        {state === 'refunded' &&
          this.#notice(
            t('ingotConvertDetail.title.reason_credit_could_not_be'),
            t('ingotConvertDetail.text.your_ingots_were_refunded_you'),
          )}
      </>
    )
  }

  #record() {
    const { detail, state, createdTime, completedTime } = this.#vm
    const { tone } = STATES[state]
    const { ingotAmount = '—', fee = '—', actualDiamondAmount = '—', refundedIngotAmount = '—' } = detail
    const [ingots, diamonds] = [t('common.text.ingots'), t('common.text.diamonds')]
    const isOpen = state === 'open'
    const isRefunded = state === 'refunded'
    const moved = isRefunded
      ? `+${refundedIngotAmount}`
      : isOpen
        ? `${ingotAmount} · ${t('ingotConvertDetail.text.processing')}`
        : `−${ingotAmount}`
    return (
      <>
        <ListCard>
          <Fact label={FitStr('转出数量')} value={`${ingotAmount} ${ingots}`} />
          <Fact
            label={FitStr('实际到账')}
            value={isOpen ? this.#credited() : `${actualDiamondAmount} ${diamonds}`}
            tone={tone}
          />
          <Fact label={FitStr('比例')} value={this.#rate()} />
          <Fact label={FitStr('手续费')} value={`${fee} ${ingots}`} />
          {this.#status()}
          <Fact label={FitStr('申请时间')} value={createdTime} />
          <Fact label={FitStr('完成时间')} value={completedTime} />
          {this.#orderNo()}
        </ListCard>
        <SectionHeading
          style={styles.more}
          title={
            isOpen
              ? t('ingotConvertDetail.title.asset_transfer_progress')
              : t('ingotConvertDetail.title.related_asset_records')
          }
        />
        <ListCard>
          <Fact
            label={
              isRefunded
                ? t('ingotConvertDetail.text.ingot_refund')
                : t('ingotConvertDetail.text.ingots_spent')
            }
            value={moved}
            tone={isOpen ? 'gold' : undefined}
          />
          <Fact
            label={t('ingotConvertDetail.text.diamonds_received_2')}
            value={this.#credited()}
            tone={tone}
          />
        </ListCard>
        <Text style={styles.explanation}>
          {isOpen
            ? t('ingotConvertDetail.text.the_result_is_still_pending')
            : isRefunded
              ? t('ingotConvertDetail.text.the_credit_could_not_be', {
                  values: { amount: refundedIngotAmount },
                })
              : t('ingotConvertDetail.text.this_order_links_the_ingot')}
        </Text>
      </>
    )
  }

  #credited(): string {
    const { state, detail } = this.#vm
    const { actualDiamondAmount } = detail
    if (state === 'open') return t('ingotConvertDetail.text.unconfirmed')
    if (actualDiamondAmount === undefined) return '—'
    return state === 'credited' ? `+${actualDiamondAmount}` : String(actualDiamondAmount)
  }

  #rate() {
    const { rateDenominator = '—', rateNumerator = '—' } = this.#vm.detail
    return `${rateDenominator} : ${rateNumerator}`
  }

  #status() {
    const { label, tone } = STATES[this.#vm.state]
    return <Fact label={FitStr('状态')} value={FitStr(label)} tone={tone} />
  }

  #orderNo() {
    const { detail, copyOrderNo } = this.#vm
    return (
      <Fact
        label={FitStr('订单号')}
        value={String(detail.orderNo)}
        onCopy={() => background(copyOrderNo(), 'copy the order number')}
      />
    )
  }

  #notice = (title: string, text: string) => (
    <ListCard style={styles.notice}>
      <Text style={styles.noticeTitle}>{title}</Text>
      <Text style={styles.note}>{text}</Text>
    </ListCard>
  )

  #buttons() {
    const { isResult, state, isBusy, detail, onMainButton, viewDetails } = this.#vm
    return (
      <>
        <MainButton
          testID="ingot-convert-result-primary"
          title={FitStr(STATES[state].action)}
          isDisabled={!MarketConfig.isGlobal}
          isBusy={isBusy}
          onPress={onMainButton}
        />
        {isResult && !!detail.orderNo && (
          <QuietButton
            testID="ingot-convert-details"
            title={t('ingotConvertDetail.btn.view_details')}
            isDisabled={isBusy}
            style={styles.second}
            onPress={viewDetails}
          />
        )}
      </>
    )
  }
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    content: { paddingHorizontal: W(42) },
    loading: { height: W(480) },
    head: { alignItems: 'center', marginBottom: W(32) },
    picture: { width: W(240), height: W(240) },
    unknown: { marginTop: W(160), alignSelf: 'center' },
    small: { width: W(160), height: W(160) },
    title: { fontSize: W(40), lineHeight: W(56), fontWeight: '700', textAlign: 'center', color: 'white' },
    note: {
      marginTop: W(8),
      fontSize: W(24),
      lineHeight: W(36),
      textAlign: 'center',
      color: 'rgba(255, 255, 255, 0.6)',
    },
    more: { marginTop: W(32) },
    notice: { marginTop: W(24), padding: W(32) },
    noticeTitle: {
      fontSize: W(28),
      lineHeight: W(40),
      fontWeight: '600',
      textAlign: 'center',
      color: 'white',
    },
    explanation: { marginTop: W(24), fontSize: W(24), lineHeight: W(36), color: 'rgba(255, 255, 255, 0.6)' },
    error: { marginTop: W(24), fontSize: W(26), lineHeight: W(38), textAlign: 'center', color: '#FF8A8A' },
    second: { marginTop: W(20) },
    hint: {
      marginTop: W(32),
      fontSize: W(24),
      lineHeight: W(34),
      textAlign: 'center',
      color: 'rgba(255, 255, 255, 0.6)',
    },
  }),
)
