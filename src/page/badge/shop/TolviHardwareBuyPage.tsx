import { Image, ScrollView, StyleSheet, View } from 'react-native'
import { BottomDock } from '../../../components/BottomDock'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MainButton } from '../../../components/buttons/MainButton'
import { PaymentMethodSheet } from '../../../components/sheets/PaymentMethodSheet'
import { TitledPage } from '../../../components/TitledPage'
import { WWImage } from '../../../components/WWImage'
import { settings } from '../../../config/settings'
import { KeyedI18n, t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { basePage } from '../../../navigation/basePage'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { BadgeShop, PRICE } from './BadgeShop'

/** Heights of the pictures, from above, where each is 1125 wide: the page doesn't jump while they load. */
const HEIGHTS = [1125, 1962, 1938, 2055, 1806, 2390, 1980, 1950, 1538, 2007, 2274, 7034, 165]
const WIDTH = 1125

/** Presents the badge, and sells it. */
export class TolviHardwareBuyPage extends basePage {
  static override pageName = 'TolviHardwareBuyPage'
  static override options = { eventTitle: '购买Tolvi硬件' }

  readonly #vm = this.runs(new BadgeShop())

  override componentDidAppear() {
    super.componentDidAppear()
    this.#vm.appeared()
  }

  _render() {
    const vm = this.#vm
    const language = KeyedI18n.language.slice(0, 2)
    const pictures = settings.badgePictures.map(address => address.replace('{language}', language))
    return (
      <TitledPage
        title={t('tolviHardwareBuy.title.buy_tolvi_hardware')}
        over={
          <PaymentMethodSheet
            isVisible={vm.showPayActionSheet}
            priceStr={`¥${PRICE}`}
            methods={['alipay', 'wechatPay']}
            words={{
              title: 'tolviHardwareBuy.title.select_payment_method',
              wechatPay: 'tolviHardwareBuy.text.wechat_pay',
              confirm: 'tolviHardwareBuy.btn.confirm_payment',
            }}
            onCancel={vm.onPayClose}
            onConfirm={vm.onPayConfirm}
          >
            {this.#address()}
          </PaymentMethodSheet>
        }
      >
        {({ insets, contentWidth }) => (
          <>
            <ScrollView
              tabIndex={0}
              showsVerticalScrollIndicator={false}
              contentContainerStyle={{ paddingBottom: W(200) + insets.bottom }}
            >
              {HEIGHTS.map((height, index) => (
                <WWImage
                  key={index}
                  source={{
                    uri: ImageUrlUtil.compressImage(pictures[index] ?? '', { w: 750 }),
                  }}
                  style={{ width: contentWidth, height: (contentWidth * height) / WIDTH }}
                />
              ))}
            </ScrollView>
            <BottomDock inset={insets.bottom}>
              <MainButton
                testID="buy"
                title={vm.buyButtonTitle}
                isBusy={vm.loadingPurchaseLink}
                onPress={vm.onBuyPress}
              />
            </BottomDock>
          </>
        )}
      </TitledPage>
    )
  }

  #address() {
    const { deliveryAddress, onSelectAddress } = this.#vm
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
  }
}

const ARROW = '#9FA3B0'

const styles = responsiveStyles(() =>
  StyleSheet.create({
    address: {
      marginBottom: W(20),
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
  }),
)
