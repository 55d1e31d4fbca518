import { Image, ScrollView, View } from 'react-native'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import cluster from '../../assets/diamonds/cluster.png'
import region from '../../assets/diamonds/region.png'
import { Text } from '../../components/basic/Text'
import { DebounceButton } from '../../components/buttons/DebounceButton'
import { MainButton } from '../../components/buttons/MainButton'
import { PillButton } from '../../components/buttons/PillButton'
import { DelayedSpinner } from '../../components/DelayedSpinner'
import { ScreenAlertView } from '../../components/dialogs/ScreenAlert'
import { BalanceHeading } from '../../components/lists/BalanceHeading'
import { ListCard } from '../../components/lists/ListCard'
import { ListRow } from '../../components/lists/ListRow'
import { PaymentMethodSheet } from '../../components/sheets/PaymentMethodSheet'
import { TitledPage } from '../../components/TitledPage'
import { WWImage } from '../../components/WWImage'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { basePage } from '../../navigation/basePage'
import type { Screens } from '../../navigation/Screens'
import { Wallet } from '../../services/diamonds/Wallet'
import { toast } from '../../services/Toast'
import { CountryPickerSheet } from './CountryPickerSheet'
import { countryLabel } from './countryLabel'
import { MyDiamondVM } from './MyDiamondVM'
import { PackageGrid } from './PackageGrid'
import { formatPrice } from './priceTexts'

/** Shows the diamond balance and sells diamonds. */
export class MyDiamondPage extends basePage<Screens['MyDiamondPage']> {
  static override pageName = 'MyDiamondPage'
  static override options = { eventTitle: '我的钻石' }

  readonly #vm = this.retainStore(() => new MyDiamondVM(this.props))

  override componentDidAppear() {
    super.componentDidAppear()
    ProductAnalytics.track('paywall_shown', { entryPoint: 'recharge' })
  }

  _render() {
    const { model, alert, selPriceStr, onRecordsPress, onPayModalCancel, onPayModalConfirm } = this.#vm
    return (
      <TitledPage
        title={t('common.text.my_diamond')}
        action={t('myDiamond.btn.diamond_record')}
        onAction={onRecordsPress}
        dock={
          <>
            {this.#button()}
            {this.#agreement()}
          </>
        }
        over={
          <>
            {model.showCountrySelector && this.#countryPicker()}
            {!model.usesStorePayment && (
              <PaymentMethodSheet
                isVisible={model.payModalVisible}
                priceStr={selPriceStr}
                description={this.#quoteText()}
                onCancel={onPayModalCancel}
                onConfirm={onPayModalConfirm}
              />
            )}
            <ScreenAlertView alert={alert} />
          </>
        }
      >
        {({ contentWidth, width, height, room }) => (
          <ScrollView
            showsVerticalScrollIndicator={false}
            contentContainerStyle={[styles.content, { paddingBottom: room }]}
          >
            <View style={styles.balance}>
              <Image source={cluster} style={styles.cluster} />
              <BalanceHeading label={t('common.text.my_diamond')} amount={Wallet.balance} />
            </View>
            {model.showCountrySelector && this.#country()}
            {this.#packages(contentWidth - 2 * (W(42) + W(18)), width > height)}
            {this.#banner()}
          </ScrollView>
        )}
      </TitledPage>
    )
  }

  #country() {
    const { model, onOpenCountryPicker } = this.#vm
    return (
      <View style={styles.country}>
        <ListCard isFirst isLast>
          <ListRow
            testID="country"
            icon={region}
            title={t('myDiamond.title.country_or_region')}
            value={countryLabel(model.selectedCountry)}
            isDisabled={model.submitting || !model.countries.length}
            onPress={onOpenCountryPicker}
          />
        </ListCard>
      </View>
    )
  }

  #packages(width: number, isLandscape: boolean) {
    const { model, onSelectPackage } = this.#vm
    const { loading, packagesList, loadingPackages, usesInternationalRecharge } = model
    const isWaiting = loading && !packagesList.length
    const packages = isWaiting ? loadingPackages : packagesList
    return (
      <View style={styles.bag}>
        <View style={styles.heading}>
          <Text role="heading" style={styles.title}>
            {t('myDiamond.text.diamond_bag')}
          </Text>
          {usesInternationalRecharge && (
            <Text style={styles.currency}>{model.selectedCountry?.currency}</Text>
          )}
        </View>
        {packages.length ? (
          <PackageGrid
            packages={packages}
            width={width}
            columns={isLandscape && width < W(632) ? 2 : 3}
            selectedId={model.selectedPackageId}
            isDisabled={isWaiting || (model.isGlobal && model.isPaying)}
            priceOf={one => (isWaiting ? t('myDiamond.text.loading_price') : formatPrice(model, one))}
            usualTag={usesInternationalRecharge ? t('myDiamond.text.standard_package') : undefined}
            onSelect={onSelectPackage}
          />
        ) : (
          this.#nothing()
        )}
      </View>
    )
  }

  #nothing() {
    const { model, packages } = this.#vm
    if (model.loading)
      return (
        <View style={styles.waiting}>
          <DelayedSpinner color={Palette.text} text={FitStr('获取价格中')} />
        </View>
      )
    return (
      <View style={styles.nothing}>
        <Image
          source={model.loadFailed ? Res.icon.empty_error : Res.icon.empty_common}
          style={styles.picture}
        />
        <Text style={styles.hint}>{FitStr(model.loadFailed ? '价格加载失败，请重试' : '暂无数据')}</Text>
        {model.loadFailed && (
          <PillButton
            testID="retry"
            title={t('myDiamond.btn.retry')}
            buttonStyle={styles.retry}
            onPress={() => void packages.retry()}
          />
        )}
      </View>
    )
  }

  #banner() {
    const { model, onDiamondAdPress } = this.#vm
    if (!model.diamondRechargeAd) return null
    return (
      <DebounceButton
        testID="recharge-banner"
        accessibilityLabel={t('common.text.diamonds')}
        activeOpacity={0.85}
        style={styles.banner}
        onPress={onDiamondAdPress}
      >
        <WWImage source={{ uri: model.diamondRechargeAd }} imageType="big" style={styles.bannerImage} />
      </DebounceButton>
    )
  }

  #button() {
    const { model, onRechargePress } = this.#vm
    const { isGlobal, isReloading, submitting, usesInternationalRecharge } = model
    const isLoading = isGlobal && model.loading && !isReloading
    const isBusy = submitting || isLoading
    const title = isLoading ? '正在获取价格' : submitting ? '加载中...' : '立即充值'
    return (
      <MainButton
        testID="recharge"
        title={isLoading || usesInternationalRecharge ? FitStr(title) : t('myDiamond.text.recharge_now')}
        isBusy={isBusy}
        isDisabled={!isBusy && !isReloading && !model.canRecharge}
        onPress={() => void onRechargePress()}
      />
    )
  }

  #agreement = () => (
    <Text style={styles.agreement}>
      {t('myDiamond.text.by_purchasing_you_agree')}
      <Text role="link" testID="agreement" style={styles.link} onPress={this.#vm.onAgreementPress}>
        {t('myDiamond.text.tolvi_value_added_service_agreement')}
      </Text>
    </Text>
  )

  #quoteText() {
    const { model, quoted } = this.#vm
    const { quote } = quoted
    if (!quote) return ''
    const country = model.countries.find(({ countryCode }) => countryCode === quote.selectedCountryCode)
    return `${countryLabel(country)} · ${t('common.text.diamonds')} ${quote.diamondCount}`
  }

  #countryPicker() {
    const { model, onSelectCountry, onCloseCountryPicker } = this.#vm
    return (
      <CountryPickerSheet
        visible={model.isPickingCountry}
        countries={model.countries}
        selected={model.selectedCountryCode}
        onClose={onCloseCountryPicker}
        onSelect={country => {
          const isNew = country.countryCode !== model.selectedCountryCode
          onSelectCountry(country)
          if (isNew) toast(`${t('myDiamond.toast.switched_to')} ${countryLabel(country)}`)
        }}
      />
    )
  }
}

const LINK = '#A68DFF'

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42) },
  balance: { marginBottom: W(4) },
  cluster: { position: 'absolute', right: -W(30), top: -W(28), width: W(300), height: W(240) },
  country: { marginBottom: W(24) },
  bag: {
    paddingTop: W(24),
    paddingBottom: W(18),
    paddingHorizontal: W(18),
    borderRadius: W(24),
    backgroundColor: Palette.glass,
  },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  currency: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  // As high as two rows of packages.
  waiting: { height: W(416) },
  nothing: { alignItems: 'center', paddingVertical: W(24) },
  picture: { width: W(250), height: W(250) },
  hint: {
    marginTop: W(12),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  retry: {
    minWidth: W(200),
    marginTop: W(32),
    backgroundColor: Palette.pane,
    borderWidth: 0,
  },
  banner: { aspectRatio: 702 / 200, marginTop: W(24), borderRadius: W(24), overflow: 'hidden' },
  bannerImage: { width: '100%', height: '100%', backgroundColor: Palette.card },
  agreement: {
    marginTop: W(20),
    fontSize: W(22),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  link: { textDecorationLine: 'underline', color: LINK },
}))
