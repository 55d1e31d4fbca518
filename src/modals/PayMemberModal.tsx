import { ScrollView, useWindowDimensions } from 'react-native'
import type { MemberPlan } from '../components/membership/MemberPlan'
import { type MemberPlanChoice, MemberPlanList } from '../components/membership/MemberPlanList'
import { Sheet } from '../components/sheets/Sheet'
import { WhitePanel } from '../components/sheets/WhitePanel'
import { t } from '../i18n/KeyedI18n'

interface PayMemberModalProps extends MemberPlanChoice {
  list?: readonly MemberPlan[]
  onClose?: () => void
}

/** Sheet of membership plans. Its parent loads the plans, takes the payment and unmounts the sheet. */
export function PayMemberModal({ list = [], onClose, ...choice }: PayMemberModalProps) {
  const { height } = useWindowDimensions()
  return (
    <Sheet visible scaleContent backdropOpacity={136 / 255} onBackPress={onClose}>
      <WhitePanel
        title={t('payMemberModal.text.membership_service')}
        style={{ maxHeight: height * 0.8 }}
        onClose={() => onClose?.()}
      >
        <ScrollView style={{ maxHeight: height * 0.75 }}>
          <MemberPlanList {...choice} memberPlanList={list} />
        </ScrollView>
      </WhitePanel>
    </Sheet>
  )
}
