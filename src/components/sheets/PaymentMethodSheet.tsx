import { useState } from 'react'
import { Image, type ImageSourcePropType, View } from 'react-native'
import alipay from '../../assets/payment/alipay.png'
import stripe from '../../assets/payment/stripe.png'
import wechat from '../../assets/payment/wechat.png'
import { MarketConfig } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import type { TextKey } from '../../i18n/texts'
import { bottomSapce, PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { PAY_TYPES, type PayType } from '../../services/recharge/diamondOrders'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { BottomSheetModal } from './BottomSheetModal'

const ICONS: Record<PayType, ImageSourcePropType> = { alipay, wechatPay: wechat, stripe }

const WORDS = {
  title: 'payModal.title.select_a_payment_method',
  alipay: 'common.text.alipay',
  wechatPay: 'payModal.text.wechat_pay',
  stripe: 'payModal.text.stripe',
  confirm: 'payModal.title.confirm_payment',
} satisfies Record<PayType | 'title' | 'confirm', TextKey>

/** Payment methods of this market, in its order. */
const OFFERED = MarketConfig.supportedPayments.flatMap(name => PAY_TYPES.find(type => type === name) ?? [])

interface PaymentMethodSheetProps {
  isVisible?: boolean
  /** Formatted price, such as "¥30" or "USD 4.99". */
  priceStr?: string
  /** What the payment is for; shown below the price. */
  description?: string
  /** The owner has to close the sheet after both callbacks. `type` is empty if the market has no payment method. */
  onCancel?: () => void
  onConfirm?: (choice: { type: PayType | '' }) => void
}

/** Selects a payment method. While mounted, it remembers the last choice. */
export function PaymentMethodSheet({
  isVisible = false,
  priceStr = '',
  description = '',
  onCancel,
  onConfirm,
}: PaymentMethodSheetProps) {
  const [chosen, choose] = useState<PayType | ''>(OFFERED[0] ?? '')
  return (
    <BottomSheetModal scrollable isVisible={isVisible} backdropOpacity={0.6} onBackdropPress={onCancel}>
      <View testID="PaymentMethodSheet" style={[styles.sheet, { paddingBottom: bottomSapce() + W(20) }]}>
        <View style={styles.header}>
          <Text role="heading" style={styles.heading}>
            {t(WORDS.title)}
          </Text>
          <DebounceButton testID="pay-cancel" activeOpacity={0.5} onPress={() => onCancel?.()}>
            <Text style={styles.quiet}>{t('common.title.cancel')}</Text>
          </DebounceButton>
        </View>
        <View style={styles.sum}>
          <Text style={styles.quiet}>{t('payModal.title.amount_paid')}</Text>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.price}>
            {priceStr}
          </Text>
        </View>
        {!!description && <Text style={styles.description}>{description}</Text>}
        {OFFERED.map((type, index) => {
          const name = t(WORDS[type])
          const isChosen = type === chosen
          return (
            <DebounceButton
              key={type}
              testID={`pay-${type}`}
              accessibilityRole="radio"
              accessibilityLabel={name}
              aria-checked={isChosen}
              activeOpacity={0.5}
              style={[styles.method, index > 0 && styles.line]}
              onPress={() => choose(type)}
            >
              <Image source={ICONS[type]} style={styles.logo} />
              <Text style={styles.name}>{name}</Text>
              <Image
                source={isChosen ? Res.icon.checked : Res.icon.unchecked}
                style={[styles.mark, isChosen && styles.chosen]}
              />
            </DebounceButton>
          )
        })}
        <DebounceButton
          testID="pay-confirm"
          activeOpacity={0.5}
          style={styles.confirm}
          onPress={() => onConfirm?.({ type: chosen })}
        >
          <Text style={styles.confirmText}>{t(WORDS.confirm)}</Text>
        </DebounceButton>
      </View>
    </BottomSheetModal>
  )
}

const QUIET = '#4E5969'
const LINE = '#EDEEF0'
const UNCHOSEN = '#9FA3B0'

const styles = responsiveStyles(() => ({
  sheet: {
    paddingTop: W(40),
    paddingHorizontal: W(42),
    borderTopLeftRadius: W(40),
    borderTopRightRadius: W(40),
    backgroundColor: Palette.paper,
  },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: W(24) },
  heading: { flexShrink: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.ink },
  quiet: { fontSize: W(28), lineHeight: W(40), color: QUIET },
  sum: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: W(24),
    marginTop: W(36),
    marginBottom: W(20),
    paddingVertical: W(28),
    paddingHorizontal: W(32),
    borderRadius: W(24),
    backgroundColor: Palette.daylight,
  },
  price: { flexShrink: 1, fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.ink },
  description: { marginBottom: W(12), fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
  method: { height: W(112), flexDirection: 'row', alignItems: 'center', gap: W(24) },
  line: { borderTopWidth: PIXEL, borderColor: LINE },
  logo: { width: W(56), height: W(56) },
  name: { flex: 1, fontSize: W(32), lineHeight: W(46), color: Palette.ink },
  mark: { width: W(48), height: W(48), tintColor: UNCHOSEN },
  chosen: { tintColor: Palette.accent },
  confirm: {
    height: W(104),
    marginTop: W(32),
    borderRadius: W(52),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Palette.accentGround,
  },
  confirmText: { fontSize: W(32), lineHeight: W(46), fontWeight: '500', color: Palette.text },
}))
