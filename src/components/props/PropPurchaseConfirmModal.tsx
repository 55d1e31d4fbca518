import { View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { getPeriodUnitText, type PropItem } from '../../services/props/propUtil'
import { Text } from '../basic/Text'
import { DiamondIcon } from '../DiamondIcon'
import { DialogButton, DialogButtons, DialogMessage } from '../dialogs/DialogParts'
import { ModalCard } from '../dialogs/ModalCard'
import { useDialog } from '../dialogs/useDialog'
import { WWImage } from '../WWImage'

interface PropPurchaseConfirmModalProps {
  visible?: boolean
  propData?: PropItem
  /** Both callbacks run after the sheet has closed. */
  onCancel?: () => void
  onConfirm?: () => void
}

/** Shows a prop with its price and asks for confirmation of the purchase. */
export const PropPurchaseConfirmModal = ({ visible = false, ...props }: PropPurchaseConfirmModalProps) =>
  visible ? <Card {...props} /> : null

function Card({ propData = {}, onCancel, onConfirm }: Omit<PropPurchaseConfirmModalProps, 'visible'>) {
  const { modal, hideThen } = useDialog()
  const { propName, propDesc, imageUrl, price = 0, periodUnit } = propData
  const leave = hideThen(onCancel)
  return (
    <ModalCard
      ref={modal}
      testID="PropPurchaseConfirm"
      backdropColor={Palette.backdrop}
      title={propName || t('propStore.title.purchase_confirmation')}
      onBackPress={leave}
      onPressOutside={leave}
    >
      {imageUrl ? (
        <WWImage
          source={{ uri: imageUrl }}
          imageType="big"
          resizeMode="contain"
          transparentBackground
          style={styles.picture}
        />
      ) : null}
      <DialogMessage text={propDesc || t('propStore.text.are_you_sure_you_want')} style={styles.words} />
      <View style={styles.price}>
        <DiamondIcon size={W(40)} />
        <Text style={styles.amount}>
          {price}
          {getPeriodUnitText(periodUnit)}
        </Text>
      </View>
      <DialogButtons>
        <DialogButton kind="cancel" title={t('common.title.cancel')} onPress={leave} />
        <DialogButton title={t('identitySelect.btn.confirm')} onPress={hideThen(onConfirm)} />
      </DialogButtons>
    </ModalCard>
  )
}

const styles = responsiveStyles(() => ({
  picture: { width: W(240), height: W(240), marginTop: W(28) },
  words: { marginTop: W(24) },
  price: { marginTop: W(24), flexDirection: 'row', alignItems: 'center', gap: W(8) },
  amount: { fontSize: W(36), lineHeight: W(50), fontWeight: '700', color: Palette.dialogTitle },
}))
