import { ActivityIndicator, Image, type ImageSourcePropType, View } from 'react-native'
import unpaid from '../../../assets/badge/pay_fail.png'
import paid from '../../../assets/badge/pay_success.png'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { PillButton } from '../../../components/buttons/PillButton'
import { ProgressRing } from '../../../components/ProgressRing'
import { TitledPage } from '../../../components/TitledPage'
import { settings } from '../../../config/settings'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { OrderStatus } from '../../../services/recharge/OrderStatus'
import { BadgeOrder } from './BadgeOrder'

/** Shows the result of the payment for a badge. */
export class TolviOrderResultPage extends basePage<Screens['TolviOrderResultPage']> {
  static override pageName = 'TolviOrderResultPage'
  static override options = {
    statusBar: { style: 'dark' as const },
    layout: { componentBackgroundColor: Palette.paper },
    eventTitle: '订单支付',
  }

  readonly #vm = this.attachStore(new BadgeOrder(this.props))

  _render() {
    return (
      <TitledPage
        title={t('tolviOrderResult.title.payment_details')}
        bar={{ titleColor: INK, backIconColor: INK }}
        ground={{ style: { backgroundColor: Palette.paper } }}
      >
        {({ insets }) => (
          <>
            <View style={styles.result}>
              <View style={styles.air} />
              {this.#result()}
            </View>
            <View style={[styles.bottom, { marginBottom: Math.max(insets.bottom, 20) }]}>
              {this.#button()}
            </View>
          </>
        )}
      </TitledPage>
    )
  }

  #result() {
    if (this.#vm.isUnknown) return say(unpaid, FitStr('没有找到这个订单，请联系客服。'))
    switch (this.#vm.orderStatus) {
      case OrderStatus.PaySucceed: {
        const delivery = t('tolviOrderResult.text.payment_successful_for_specific_delivery')
        return say(paid, [delivery, ...settings.customerService].join('\n'))
      }
      case OrderStatus.PayFailure:
      case OrderStatus.Canceled:
        return say(unpaid, t('tolviOrderResult.text.payment_failed'))
      case OrderStatus.Unknow:
        return <ActivityIndicator accessibilityLabel={t('common.text.loading')} color={INK} />
      default:
        return (
          <>
            <ProgressRing size={W(100)} width={W(8)} />
            <Announcement announceOnMount text={t('tolviOrderResult.text.waiting_for_payment_result')} />
            <Text style={styles.text}>{t('tolviOrderResult.text.waiting_for_payment_result')}</Text>
          </>
        )
    }
  }

  #button() {
    if (this.#vm.isUnknown)
      return <MainButton testID="leave" title={t('common.btn.return')} onPress={this.handlerBack} />
    const { orderStatus, canRepay, onRepay } = this.#vm
    if (orderStatus === OrderStatus.PaySucceed)
      return <MainButton testID="done" title={t('common.btn.ok_2')} onPress={this.handlerBack} />
    if (!canRepay) return null
    const isOpen = orderStatus === OrderStatus.Paying
    return (
      <PillButton
        testID="repay"
        title={t(isOpen ? 'diamondResult.btn.continue_payment' : 'tolviOrderResult.btn.repay')}
        buttonStyle={styles.again}
        textStyle={styles.againText}
        onPress={onRepay}
      />
    )
  }
}

const INK = '#242529'

const say = (picture: ImageSourcePropType, text: string) => (
  <>
    <Announcement announceOnMount text={text} />
    <Image source={picture} style={styles.picture} />
    <Text role="heading" style={styles.text}>
      {text}
    </Text>
  </>
)

const AGAIN = '#E5DFFF'

const styles = responsiveStyles(() => ({
  result: { flex: 1, alignItems: 'center', paddingHorizontal: W(64), paddingBottom: W(32) },
  /** Low windows need its room for the words. */
  air: { height: W(220), flexShrink: 1 },
  picture: { width: W(140), height: W(140) },
  text: {
    marginTop: W(32),
    fontSize: W(40),
    lineHeight: W(58),
    fontWeight: '500',
    textAlign: 'center',
    color: INK,
  },
  bottom: { width: W(666), alignSelf: 'center' },
  again: { height: W(90), borderRadius: W(45), borderWidth: 0, backgroundColor: AGAIN },
  againText: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.inkAccent },
}))
