import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { ListCard } from '../../../components/lists/ListCard'
import { SectionHeading } from '../../../components/lists/SectionHeading'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { ConvertDetail } from '../../../services/income/ingotConvert'
import { Figures } from '../Figures'
import { Exchange } from './Exchange'
import { Fact, type Tone } from './Fact'
import type { ConversionState, IngotConvertDetailVM } from './IngotConvertDetailVM'

/** Source texts, translated when rendered. */
const STATUSES: Record<ConversionState, { label: string; tone?: Tone }> = {
  unknown: { label: '', tone: 'gold' },
  open: { label: '处理中', tone: 'gold' },
  credited: { label: '成功', tone: 'accent' },
  refunded: { label: '失败 · 已退回' },
  refused: { label: '' },
}

interface ConversionProps {
  vm: IngotConvertDetailVM
}

/** The view right after the request: amounts, status and new balances. */
export const ConversionResult = observer(function ConversionResult({ vm }: ConversionProps) {
  const { detail, state, createdTime } = vm
  const { availableIngot = '—', availableDiamond = '—' } = detail
  return (
    <>
      <ListCard>
        <Exchange
          ingots={detail.ingotAmount}
          diamonds={creditedText(vm)}
          names={[
            t('ingotConvertDetail.text.ingots_converted'),
            t('ingotConvertDetail.text.diamonds_credited'),
          ]}
          isOpen={state === 'open'}
        />
        <Fact label={FitStr('兑换比例')} value={rateText(detail)} />
        <StatusFact state={state} />
        <Fact label={FitStr('申请时间')} value={createdTime} />
        <OrderFact vm={vm} />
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
      {state === 'open' && (
        <Notice
          title={t('ingotConvertDetail.title.you_can_leave_and_check')}
          text={t('ingotConvertDetail.text.check_the_conversion_details_in')}
        />
      )}
      {state === 'refunded' && (
        <Notice
          title={t('ingotConvertDetail.title.reason_credit_could_not_be')}
          text={t('ingotConvertDetail.text.your_ingots_were_refunded_you')}
        />
      )}
    </>
  )
})

/** The view from the history: the whole record, and the ingots and diamonds that it moved. */
export const ConversionRecord = observer(function ConversionRecord({ vm }: ConversionProps) {
  const { detail, state, createdTime, completedTime } = vm
  const { tone } = STATUSES[state]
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
          value={isOpen ? creditedText(vm) : `${actualDiamondAmount} ${diamonds}`}
          tone={tone}
        />
        <Fact label={FitStr('比例')} value={rateText(detail)} />
        <Fact label={FitStr('手续费')} value={`${fee} ${ingots}`} />
        <StatusFact state={state} />
        <Fact label={FitStr('申请时间')} value={createdTime} />
        <Fact label={FitStr('完成时间')} value={completedTime} />
        <OrderFact vm={vm} />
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
          glyph={isRefunded ? '↶' : isOpen ? '◷' : '≋'}
          label={
            isRefunded ? t('ingotConvertDetail.text.ingot_refund') : t('ingotConvertDetail.text.ingots_spent')
          }
          value={moved}
          tone={isOpen ? 'gold' : undefined}
        />
        <Fact
          glyph="◇"
          label={t('ingotConvertDetail.text.diamonds_received_2')}
          value={creditedText(vm)}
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
})

function creditedText({ state, detail: { actualDiamondAmount } }: IngotConvertDetailVM): string {
  if (state === 'open') return t('ingotConvertDetail.text.unconfirmed')
  if (actualDiamondAmount === undefined) return '—'
  return state === 'credited' ? `+${actualDiamondAmount}` : String(actualDiamondAmount)
}

const rateText = ({ rateDenominator, rateNumerator }: ConvertDetail) =>
  `${rateDenominator ?? '—'} : ${rateNumerator ?? '—'}`

function StatusFact({ state }: { state: ConversionState }) {
  const tone = state === 'open' ? 'gold' : 'accent'
  return <Fact label={FitStr('状态')} value={FitStr(STATUSES[state].label)} tone={tone} />
}

const OrderFact = ({ vm: { detail, copyOrderNo } }: ConversionProps) => (
  <Fact
    label={FitStr('订单号')}
    value={String(detail.orderNo)}
    onCopy={() => background(copyOrderNo(), 'copy the order number')}
  />
)

const Notice = ({ title, text }: { title: string; text: string }) => (
  <ListCard style={styles.notice}>
    <Text style={styles.noticeTitle}>{title}</Text>
    <Text style={styles.note}>{text}</Text>
  </ListCard>
)

const styles = responsiveStyles(() => ({
  more: { marginTop: W(32) },
  notice: { marginTop: W(24), padding: W(32) },
  noticeTitle: {
    fontSize: W(28),
    lineHeight: W(40),
    fontWeight: '600',
    textAlign: 'center',
    color: Palette.text,
  },
  note: {
    marginTop: W(8),
    fontSize: W(24),
    lineHeight: W(36),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  explanation: { marginTop: W(24), fontSize: W(24), lineHeight: W(36), color: Palette.textQuiet },
}))
