import { EmptyView } from '../../components/EmptyView'
import { BalanceHeading } from '../../components/lists/BalanceHeading'
import { MovementRow } from '../../components/lists/MovementRow'
import { PagedRows } from '../../components/lists/PagedRows'
import { SectionHeading } from '../../components/lists/SectionHeading'
import { TitledPage } from '../../components/TitledPage'
import { t } from '../../i18n/KeyedI18n'
import { basePage } from '../../navigation/basePage'
import type { DiamondRecord } from '../../services/diamonds/diamondRecords'
import { Wallet } from '../../services/diamonds/Wallet'
import { utcToLocal } from '../../services/values/DateUtil'
import { DiamondRecordsVM } from './DiamondRecordsVM'
import { recordTitle } from './recordTitle'

/** The list of diamonds received and spent. */
export class DiamondRecordsPage extends basePage {
  static override pageName = 'DiamondRecordsPage'
  static override options = { eventTitle: '钻石记录' }

  readonly #vm = this.attachStore(new DiamondRecordsVM())

  _render() {
    const { records } = this.#vm
    return (
      <TitledPage title={t('diamondRecords.title.diamond_record')}>
        {({ insets }) => (
          <PagedRows
            isCard
            list={records}
            renderRow={record => <Movement record={record} />}
            room={insets.bottom}
            header={
              <>
                <BalanceHeading label={t('common.text.my_diamond')} amount={Wallet.balance} />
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
    <MovementRow
      title={recordTitle(remark)}
      note={utcToLocal(acceptTime)}
      isIncome={isIncome}
      amount={diamondCnt}
    />
  )
}
