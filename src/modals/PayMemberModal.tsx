import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { Text } from '../components/basic/Text'
import { DialogClose } from '../components/dialogs/DialogParts'
import type { MemberPlan } from '../components/membership/MemberPlan'
import { type MemberPlanChoice, MemberPlanList } from '../components/membership/MemberPlanList'
import { Sheet } from '../components/sheets/Sheet'
import { t } from '../i18n/KeyedI18n'
import { bottomSapce, W } from '../look/LayoutScale'
import { responsiveStyles } from '../look/responsiveStyles'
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
      <View style={[styles.panel, { maxHeight: height * 0.8, paddingBottom: bottomSapce() + W(32) }]}>
        <Text role="heading" style={styles.title}>
          {t('payMemberModal.text.membership_service')}
        </Text>
        <ScrollView style={{ maxHeight: height * 0.75 }}>
          <MemberPlanList {...choice} memberPlanList={list} />
        </ScrollView>
        <DialogClose onPress={() => onClose?.()} />
      </View>
    </Sheet>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    panel: {
      paddingTop: W(40),
      paddingHorizontal: W(32),
      borderTopLeftRadius: W(40),
      borderTopRightRadius: W(40),
      backgroundColor: 'white',
    },
    title: {
      marginBottom: W(32),
      fontSize: W(34),
      lineHeight: W(48),
      fontWeight: '600',
      textAlign: 'center',
      color: '#191C32',
    },
  }),
)
