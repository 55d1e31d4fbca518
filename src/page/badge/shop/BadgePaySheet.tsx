import { Image, View } from 'react-native'
import alipay from '../../../assets/payment/alipay.png'
import wechat from '../../../assets/payment/wechat.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { DialogButton, DialogButtons } from '../../../components/dialogs/DialogParts'
import { BottomSheetModal } from '../../../components/sheets/BottomSheetModal'
import { t } from '../../../i18n/KeyedI18n'
import { bottomSapce, responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { type BadgeShop, PRICE } from './BadgeShop'

const METHODS = [
  { type: 'alipay', logo: alipay, name: 'common.text.alipay' },
  { type: 'wechatPay', logo: wechat, name: 'tolviHardwareBuy.text.wechat_pay' },
] as const

/** The order of a badge: its price, the delivery address and the payment method. */
export const BadgePaySheet = observer(function BadgePaySheet({ shop }: { shop: BadgeShop }) {
  return (
    <BottomSheetModal
      scrollable
      isVisible={shop.showPayActionSheet}
      backdropOpacity={0.6}
      onBackdropPress={shop.onPayClose}
    >
      <View testID="BadgePaySheet" style={[styles.sheet, { paddingBottom: bottomSapce() + W(20) }]}>
        <Text role="heading" style={styles.title}>
          {t('tolviHardwareBuy.title.select_payment_method')}
        </Text>
        <Text style={styles.price}>{`¥${PRICE}`}</Text>
        <Address shop={shop} />
        {METHODS.map(({ type, logo, name }) => {
          const isChosen = type === shop.payType
          return (
            <DebounceButton
              key={type}
              testID={`pay-${type}`}
              accessibilityRole="radio"
              accessibilityLabel={t(name)}
              aria-checked={isChosen}
              activeOpacity={0.6}
              style={[styles.method, isChosen && styles.chosen]}
              onPress={() => shop.onSelectPayType(type)}
            >
              <Image source={logo} style={styles.logo} />
              <Text style={styles.name}>{t(name)}</Text>
              {isChosen && <Image source={Res.icon.selected} style={styles.mark} />}
            </DebounceButton>
          )
        })}
        <DialogButtons>
          <DialogButton
            kind="cancel"
            title={t('common.title.cancel')}
            titleStyle={styles.cancel}
            onPress={shop.onPayClose}
          />
          <DialogButton
            title={t('tolviHardwareBuy.btn.confirm_payment')}
            style={styles.confirm}
            onPress={shop.onPayConfirm}
          />
        </DialogButtons>
      </View>
    </BottomSheetModal>
  )
})

const Address = observer(function Address({
  shop: { deliveryAddress, onSelectAddress },
}: {
  shop: BadgeShop
}) {
  const words = deliveryAddress
    ? `${deliveryAddress.receiverName} ${deliveryAddress.receiverPhone}\n${deliveryAddress.region} ${deliveryAddress.detailAddress}`
    : t('tolviHardwareBuy.placeholder.please_select_delivery_address')
  return (
    <DebounceButton
      testID="delivery-address"
      activeOpacity={0.6}
      style={styles.address}
      onPress={onSelectAddress}
    >
      <View style={styles.words}>
        <Text style={styles.label}>{t('tolviHardwareBuy.text.shipping_address')}</Text>
        <Text numberOfLines={2} style={[styles.text, !deliveryAddress && styles.hint]}>
          {words}
        </Text>
      </View>
      <Image source={Res.icon.next} style={styles.arrow} />
    </DebounceButton>
  )
})

const ARROW = '#9FA3B0'

const styles = responsiveStyles(() => ({
  sheet: {
    paddingTop: W(40),
    paddingHorizontal: W(42),
    borderTopLeftRadius: W(40),
    borderTopRightRadius: W(40),
    backgroundColor: Palette.paper,
  },
  title: {
    fontSize: W(32),
    lineHeight: W(46),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.ink,
  },
  price: {
    marginTop: W(12),
    marginBottom: W(28),
    fontSize: W(44),
    lineHeight: W(60),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.ink,
  },
  address: {
    paddingVertical: W(24),
    paddingHorizontal: W(32),
    borderRadius: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(16),
    backgroundColor: Palette.daylight,
  },
  words: { flex: 1 },
  label: { fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
  text: { marginTop: W(4), fontSize: W(28), lineHeight: W(40), color: Palette.ink },
  hint: { color: Palette.inkQuiet },
  arrow: { width: W(32), height: W(32), tintColor: ARROW },
  method: {
    height: W(112),
    marginTop: W(20),
    paddingHorizontal: W(32),
    borderWidth: 1.5,
    borderRadius: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(24),
    borderColor: Palette.paperLine,
  },
  chosen: { borderColor: Palette.accent, backgroundColor: Palette.accentPale },
  logo: { width: W(56), height: W(56) },
  name: { flex: 1, fontSize: W(32), lineHeight: W(46), color: Palette.ink },
  mark: { width: W(40), height: W(40), tintColor: Palette.accent },
  cancel: { color: Palette.inkQuiet },
  confirm: { backgroundColor: Palette.accentGround },
}))
