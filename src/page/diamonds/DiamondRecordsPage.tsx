import { StyleSheet } from 'react-native'
import { Text } from '../../components/basic/Text'
import { EmptyView } from '../../components/EmptyView'
import { BalanceHeading } from '../../components/lists/BalanceHeading'
import { ListRow } from '../../components/lists/ListRow'
import { PagedRows } from '../../components/lists/PagedRows'
import { SectionHeading } from '../../components/lists/SectionHeading'
import { TitledPage } from '../../components/TitledPage'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import { basePage } from '../../navigation/basePage'
import { utcToLocal } from '../../services/values/DateUtil'
import { type DiamondRecord, DiamondRecordsVM } from './DiamondRecordsVM'
import { recordTitle } from './recordTitle'

/** Where the diamonds came from and went to. */
export class DiamondRecordsPage extends basePage {
  static override pageName = 'DiamondRecordsPage'
  static override options = {
    topBar: { visible: false },
    eventName: 'DiamondRecordsPage',
    eventTitle: '钻石记录',
  }

  readonly #vm = new DiamondRecordsVM()

  override start() {
    return this.#vm.start()
  }

  override componentDidReappear() {
    super.componentDidReappear()
    this.#vm.reappeared()
  }

  _render() {
    const { diamondBalance, records } = this.#vm
    return (
      <TitledPage title={t('diamondRecords.title.diamond_record')}>
        {({ insets }) => (
          <PagedRows
            isCard
            list={records}
            keyOf={({ key }) => key}
            renderRow={record => <Movement record={record} />}
            room={insets.bottom}
            header={
              <>
                <BalanceHeading label={t('common.text.my_diamond')} amount={diamondBalance} />
                <SectionHeading title={t('diamondRecords.title.diamond_details')} />
              </>
            }
            empty={<EmptyView factor={0.35} tips={t('common.empty.no_record')} />}
          />
        )}
      </TitledPage>
    )
  }
}

function Movement({ record: { remark, acceptTime, type, diamondCnt } }: { record: DiamondRecord }) {
  const isIncome = type === 1
  return (
    <ListRow title={recordTitle(remark)} note={utcToLocal(acceptTime)}>
      <Text style={[styles.amount, isIncome && styles.income]}>
        {isIncome ? '+' : '-'}
        {diamondCnt}
      </Text>
    </ListRow>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    amount: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: '#7A7B7F' },
    income: { color: '#A78BFA' },
  }),
)
