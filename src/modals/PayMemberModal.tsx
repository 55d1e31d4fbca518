import { ScrollView, useWindowDimensions } from 'react-native'
import type { MemberPlan } from '../components/membership/MemberPlan'
import { type MemberPlanChoice, MemberPlanList } from '../components/membership/MemberPlanList'
import { Sheet } from '../components/sheets/Sheet'
import { WhitePanel } from '../components/sheets/WhitePanel'
import { t } from '../i18n/KeyedI18n'
import { useLayoutScaleWidth } from '../look/useLayoutScaleWidth'

interface PayMemberModalProps extends MemberPlanChoice {
  list?: readonly MemberPlan[]
  onClose?: () => void
}

/** Sells a membership. Whoever opens it has the plans, pays, and takes it away again. */
export function PayMemberModal({ list = [], onClose, ...choice }: PayMemberModalProps) {
  useLayoutScaleWidth()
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
