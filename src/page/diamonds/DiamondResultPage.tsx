import { ActivityIndicator, Image, type ImageSourcePropType, View } from 'react-native'
import paid from '../../assets/diamonds/paid.png'
import unpaid from '../../assets/diamonds/unpaid.png'
import { Announcement } from '../../components/Announcement'
import { Text } from '../../components/basic/Text'
import { MainButton } from '../../components/buttons/MainButton'
import { QuietButton } from '../../components/buttons/QuietButton'
import { DelayedSpinner } from '../../components/DelayedSpinner'
import { TitledPage } from '../../components/TitledPage'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { basePage } from '../../navigation/basePage'
import type { Screens } from '../../navigation/Screens'
import { OrderStatus } from '../../services/recharge/OrderStatus'
import { DiamondResultVM } from './DiamondResultVM'

/** The outcome of a payment. */
export class DiamondResultPage extends basePage<Screens['DiamondResultPage']> {
  static override pageName = 'DiamondResultPage'
  static override options = { eventTitle: '钻石支付' }

  readonly #vm = this.attachStore(new DiamondResultVM(this.props, this.handlerBack))

  _render() {
    return (
      <TitledPage title={t('diamondResult.title.payment_details')} dock={this.#button()}>
        {({ room }) => (
          <View style={[styles.result, { paddingBottom: room }]}>
            <View style={styles.air} />
            {this.#result()}
          </View>
        )}
      </TitledPage>
    )
  }

  #result() {
    const { isUnconfirmed, orderStatus } = this.#vm
    if (isUnconfirmed) return this.#say(t('diamondResult.toast.payment_status_is_unconfirmed_check'))
    switch (orderStatus) {
      case OrderStatus.Unknow:
        return (
          <View style={styles.picture}>
            <DelayedSpinner color={Palette.text} />
          </View>
        )
      case OrderStatus.SandboxCompleted:
        return this.#say(FitStr('沙盒测试完成，未扣款、未发放钻石'), paid)
      case OrderStatus.PaySucceed:
        return this.#say(FitStr('支付成功'), paid)
      case OrderStatus.PayFailure:
      case OrderStatus.Canceled:
        return this.#say(t('diamondResult.text.payment_failed'), unpaid)
      default:
        return (
          <>
            <ActivityIndicator size="large" color={Palette.accentLight} />
            <Announcement announceOnMount text={t('diamondResult.text.waiting_for_payment_result')} />
            <Text style={styles.text}>{t('diamondResult.text.waiting_for_payment_result')}</Text>
          </>
        )
    }
  }

  #say = (text: string, picture?: ImageSourcePropType) => (
    <>
      <Announcement announceOnMount text={text} />
      {picture && <Image source={picture} style={styles.picture} />}
      <Text role="heading" style={styles.text}>
        {text}
      </Text>
    </>
  )

  #button() {
    const { isUnconfirmed, canRefresh, canRepay, isOpen, hasFailed, isInternational } = this.#vm
    const { onBack, onRepay, refresh } = this.#vm
    if (canRefresh)
      return (
        <MainButton testID="refresh" title={t('ingotConvertDetail.text.refresh_result')} onPress={refresh} />
      )
    if (canRepay && !isUnconfirmed) {
      const title = isOpen ? t('diamondResult.btn.continue_payment') : t('diamondResult.btn.repay')
      return <QuietButton testID="repay" title={title} onPress={() => void onRepay()} />
    }
    // No button while an order is open, nor after a failed payment that can't be repeated.
    if (!isUnconfirmed && (isOpen || (hasFailed && !isInternational))) return null
    return (
      <MainButton
        testID="leave"
        title={hasFailed ? t('common.btn.return') : t('common.btn.ok_2')}
        onPress={onBack}
      />
    )
  }
}

const styles = responsiveStyles(() => ({
  result: { flex: 1, alignItems: 'center', paddingHorizontal: W(64) },
  /** Low windows need its room for the words. */
  air: { height: W(220), flexShrink: 1 },
  picture: { width: W(280), height: W(280) },
  text: { marginTop: W(32), fontSize: W(32), lineHeight: W(46), textAlign: 'center', color: Palette.text },
}))
