import type { StyleProp, TextStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { Text } from '../basic/Text'
import { type MemberPlan, perCycle } from './MemberPlan'

interface OriginalPriceProps {
  plan: MemberPlan
  style: StyleProp<TextStyle>
}

/** The price of a plan without its offer. */
export const OriginalPrice = ({ plan, style }: OriginalPriceProps) => (
  <Text style={style}>
    {t('vip.title.original')}{' '}
    <Text style={{ textDecorationLine: 'line-through' }}>
      {plan.currencySymbol}
      {plan.linePrice}
    </Text>
    {perCycle(plan)}
  </Text>
)
