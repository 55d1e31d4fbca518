import { responsiveStyles, W } from '../../look/LayoutScale'
import { Text } from '../basic/Text'
import { ListRow, type ListRowProps } from './ListRow'
import { NO_FIGURE } from './noFigure'

interface MovementRowProps extends Pick<ListRowProps, 'title' | 'note' | 'onPress'> {
  isIncome: boolean
  /** Without its sign. */
  amount: number | undefined
}

const signed = (amount: number | undefined, isIncome: boolean) => {
  if (amount === undefined) return NO_FIGURE
  return amount ? `${isIncome ? '+' : '-'}${amount}` : '0'
}

/** A row of an account's history: money or diamonds received or spent. */
export const MovementRow = ({ isIncome, amount, ...row }: MovementRowProps) => (
  <ListRow {...row}>
    <Text style={[styles.amount, isIncome && styles.income]}>{signed(amount, isIncome)}</Text>
  </ListRow>
)

const SPENT = '#7A7B7F'
const INCOME = '#A78BFA'

const styles = responsiveStyles(() => ({
  amount: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: SPENT },
  income: { color: INCOME },
}))
