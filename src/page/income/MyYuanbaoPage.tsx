import { View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { PillButton } from '../../components/buttons/PillButton'
import { ScreenAlertView } from '../../components/dialogs/ScreenAlert'
import { EmptyView } from '../../components/EmptyView'
import { BalanceHeading } from '../../components/lists/BalanceHeading'
import { MovementRow } from '../../components/lists/MovementRow'
import { NO_FIGURE } from '../../components/lists/noFigure'
import { PagedRows } from '../../components/lists/PagedRows'
import { SectionHeading } from '../../components/lists/SectionHeading'
import { TitledPage } from '../../components/TitledPage'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { basePage } from '../../navigation/basePage'
import type { IngotRecord } from '../../services/income/ingotRecords'
import { utcToLocal } from '../../services/values/DateUtil'
import { Figures } from './Figures'
import { centsOf, yuanText } from './ingotAccount'
import { MyIngotsVM } from './MyIngotsVM'

/** Shows the ingots earned by the user's roles, and their history. */
export class MyYuanbaoPage extends basePage {
  static override pageName = 'MyYuanbaoPage'
  static override options = { eventTitle: '我的元宝' }

  readonly #vm = this.attachStore(new MyIngotsVM())

  _render() {
    const { records, alert } = this.#vm
    return (
      <TitledPage title={t('myYuanbao.title.my_ingot')} over={<ScreenAlertView alert={alert} />}>
        {({ insets }) => (
          <PagedRows
            isCard
            list={records}
            renderRow={record => this.#movement(record)}
            room={insets.bottom}
            header={this.#header()}
            empty={<EmptyView type="yuanbao" factor={0.35} />}
          />
        )}
      </TitledPage>
    )
  }

  #header() {
    const { summary, convertConfig, convertibleDiamonds, isGlobal, isWithdrawSupported, onWithdrawPress } =
      this.#vm
    const { totalIngotCnt = 0, withdrawableAmount, totalAddStock = 0, totalReduceStock = 0 } = summary ?? {}
    const known = <Figure,>(figure: Figure) => (summary ? figure : undefined)
    // The button keeps its place, which may break the words beside it: the rows below don't move when it comes.
    const isAwaited = isGlobal && !summary
    const action = isGlobal ? (convertConfig?.activeOrderNo ? '查看转换结果' : '转为钻石') : '立刻提现'
    return (
      <>
        <BalanceHeading label={t('myYuanbao.title.my_ingot')} amount={known(totalIngotCnt)} />
        <View style={styles.worth}>
          <Text style={styles.words}>
            {isGlobal
              ? t('myYuanbao.text.convertible_to_count_diamonds', {
                  values: { count: convertibleDiamonds ?? NO_FIGURE },
                })
              : `${t('myYuanbao.text.can_be_withdrawn')} ${yuanText(known(centsOf(withdrawableAmount)))}`}
          </Text>
          {(isWithdrawSupported || isAwaited) && (
            <View aria-hidden={isAwaited} style={isAwaited && styles.awaited}>
              <PillButton gradient testID="withdraw" title={FitStr(action)} onPress={onWithdrawPress} />
            </View>
          )}
        </View>
        <Figures
          figures={[
            [t('myYuanbao.text.accumulated_ingots'), known(totalAddStock)],
            isGlobal
              ? [
                  t('myYuanbao.text.total_diamonds_converted'),
                  convertConfig && (convertConfig.totalConvertedDiamond || 0),
                ]
              : [t('myYuanbao.text.cumulative_withdrawals'), yuanText(known(totalReduceStock))],
          ]}
        />
        <SectionHeading title={t('myYuanbao.title.yuanbao_details')} style={styles.heading} />
      </>
    )
  }

  #movement = (record: IngotRecord) => {
    const { type, acceptCnt, acceptTime, remark = '', businessType, businessStatus } = record
    const isIncome = type === 1
    const isConversion = businessType === 'INGOT_CONVERT'
    const { hasDetail, onDetailPress } = this.#vm
    const leadsOn = hasDetail(record)
    return (
      <MovementRow
        title={isConversion ? t('myYuanbao.title.ingot_to_diamond_conversion') : remark}
        note={[utcToLocal(acceptTime), leadsOn && t('myYuanbao.btn.view_details')]
          .filter(Boolean)
          .join(' · ')}
        isIncome={isIncome}
        amount={businessStatus === 'FAILED_REFUNDED' ? 0 : acceptCnt}
        onPress={leadsOn ? () => onDetailPress(record) : undefined}
      />
    )
  }
}

const styles = responsiveStyles(() => ({
  worth: {
    marginTop: -W(16),
    marginBottom: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: W(24),
  },
  words: { flexShrink: 1, fontSize: W(28), lineHeight: W(40), color: Palette.textSoft },
  awaited: { opacity: 0, pointerEvents: 'none' },
  heading: { marginTop: W(44) },
}))
