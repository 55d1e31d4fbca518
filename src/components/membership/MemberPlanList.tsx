import { ScrollView, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Router } from '../../navigation/Router'
import { ServiceManager } from '../../services/requests/ServiceManager'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { PrimaryButton } from '../buttons/PrimaryButton'
import { AgreementCheckBox } from '../login/AgreementCheckBox'
import { isOffered, type MemberPlan, perCycle } from './MemberPlan'
import { MemberPlanCard } from './MemberPlanCard'
import { MemberPlanCountdown } from './MemberPlanCountdown'
import { OriginalPrice } from './OriginalPrice'

export interface MemberPlanChoice {
  /** Index of the selected plan; -1 for none. */
  current?: number
  /** Whether the agreement is ticked. */
  proxyAgree?: boolean
  onServeIndex?: (index: number) => void
  onProxySel?: () => void
  onPay?: () => void
  /** Fires when an offer has ended. */
  onRefresh?: () => void
}

/** Fewer cards share the width; from this number on they scroll. */
const MAX_MEMBERSHIP_SHOW_COUNT = 3

/** The membership plans, the benefits of the selected one, and the pay button. Holds no state of its own. */
export function MemberPlanList({
  memberPlanList = [],
  current = -1,
  proxyAgree = false,
  onServeIndex,
  onProxySel,
  onPay,
  onRefresh,
}: MemberPlanChoice & { memberPlanList?: readonly MemberPlan[] }) {
  const count = memberPlanList.length
  const isSingle = count === 1
  const areFew = count < MAX_MEMBERSHIP_SHOW_COUNT
  const plan = memberPlanList[current]
  return (
    <View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={[styles.cards, areFew && styles.whole]}
      >
        {memberPlanList.map((each, index) => (
          <MemberPlanCard
            key={index}
            plan={each}
            style={areFew ? styles.share : styles.card}
            isSelected={index === current}
            isSingle={isSingle}
            onPress={() => onServeIndex?.(index)}
            onRefresh={onRefresh}
          />
        ))}
      </ScrollView>
      {plan && <PlanDetail key={current} plan={plan} hasCountdown={isSingle} onRefresh={onRefresh} />}
      <AgreementCheckBox
        text={t('vip.text.please_read_before_opening')}
        highlightText={t('vip.title.member_service_agreement')}
        defaultChecked={proxyAgree}
        style={styles.agreement}
        iconStyle={styles.box}
        onPress={onProxySel}
        onHighlightPress={() => Router.runURIAction(ServiceManager.getPrivacyConfig().PROTOCAL_URL)}
      />
      <PrimaryButton
        testID="member-pay"
        text={t('vip.title.confirm_agreement_and_pay')}
        onPress={() => onPay?.()}
      />
    </View>
  )
}

interface PlanDetailProps {
  plan: MemberPlan
  hasCountdown: boolean
  onRefresh?: () => void
}

function PlanDetail({ plan, hasCountdown, onRefresh }: PlanDetailProps) {
  const { planFunctionsList = [], currencySymbol, price, discountLabel, validAfterPurchase } = plan
  return (
    <View style={styles.detail}>
      {planFunctionsList.map(({ functionIcon, functionName, functionDesc }) => (
        <View key={functionName} style={styles.benefit}>
          <RemoteImage source={{ uri: functionIcon }} style={styles.icon} />
          <View style={styles.beside}>
            <Text style={styles.name}>{functionName}</Text>
            <Text style={styles.text}>{functionDesc}</Text>
          </View>
        </View>
      ))}
      <OriginalPrice plan={plan} style={[styles.text, styles.right]} />
      <View style={styles.priceRow}>
        {hasCountdown && isOffered(plan) && (
          <View style={styles.tag}>
            <Text style={styles.tagText}>{t('vip.text.limited_time')}</Text>
            <MemberPlanCountdown
              remainingTime={plan.remainingTime}
              style={styles.tagText}
              onRefresh={onRefresh}
            />
          </View>
        )}
        {!!discountLabel && (
          <View style={styles.tag}>
            <Text style={styles.tagText}>{discountLabel}</Text>
          </View>
        )}
        <Text style={styles.name}>
          {currencySymbol}
          <Text style={styles.price}>{price}</Text>
          {perCycle(plan)}
        </Text>
      </View>
      <Text style={[styles.text, styles.right]}>
        {t('vip.text.valid_until')} {validAfterPurchase}
      </Text>
    </View>
  )
}

const TAG = '#D92D3A'

const styles = responsiveStyles(() => ({
  cards: { columnGap: W(20), paddingHorizontal: W(10) },
  whole: { width: '100%' },
  share: { flex: 1 },
  card: { width: W(210) },
  detail: { marginTop: W(24), padding: W(28), borderRadius: W(24), backgroundColor: Palette.daylight },
  benefit: { flexDirection: 'row', alignItems: 'center', columnGap: W(20), marginBottom: W(24) },
  icon: { width: W(72), height: W(72), borderRadius: W(36), backgroundColor: Palette.light },
  beside: { flex: 1 },
  name: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.ink },
  text: { fontSize: W(24), lineHeight: W(36), color: Palette.inkQuiet },
  right: { textAlign: 'right' },
  priceRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: W(12),
  },
  tag: {
    flexDirection: 'row',
    columnGap: W(8),
    paddingVertical: W(4),
    paddingHorizontal: W(12),
    borderRadius: W(10),
    backgroundColor: TAG,
  },
  tagText: { fontSize: W(20), lineHeight: W(28), color: Palette.text },
  price: { fontSize: W(48), lineHeight: W(64), fontWeight: '700' },
  agreement: { marginVertical: W(32) },
  box: { tintColor: Palette.accent },
}))
