import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { DialogBox, DialogButton, DialogButtons } from '../../../components/dialogs/DialogParts'
import { ModalCard } from '../../../components/dialogs/ModalCard'
import { useDialog } from '../../../components/dialogs/useDialog'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

interface WithdrawConfirmModalProps {
  items: [label: string, value: string][]
  onConfirm: () => void
  onClose: () => void
}

/**
 * Shows what is withdrawn, the costs, and the amount received. Confirming doesn't close it: the owner has to unmount
 * it.
 */
export function WithdrawConfirmModal({ items, onConfirm, onClose }: WithdrawConfirmModalProps) {
  const { modal, hideThen } = useDialog()
  return (
    <ModalCard
      ref={modal}
      testID="WithdrawConfirmModal"
      title={t('yuanbaoWithdraw.title.yuanbao_withdrawal')}
      onBackPress={hideThen(onClose)}
    >
      <DialogBox style={styles.box}>
        {items.map(([label, value]) => (
          <View key={label} style={styles.row}>
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.value}>{value}</Text>
          </View>
        ))}
      </DialogBox>
      <DialogButtons>
        <DialogButton kind="cancel" title={t('common.title.cancel')} onPress={hideThen(onClose)} />
        <DialogButton title={t('identitySelect.btn.confirm')} onPress={() => onConfirm()} />
      </DialogButtons>
    </ModalCard>
  )
}

const LABEL = '#4E5969'

const styles = responsiveStyles(() => ({
  box: { gap: W(20) },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: W(24) },
  label: { flexShrink: 1, fontSize: W(26), lineHeight: W(38), color: LABEL },
  value: { fontSize: W(26), lineHeight: W(38), fontWeight: '700', color: Palette.ink },
}))
