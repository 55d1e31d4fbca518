import { type ComponentRef, createRef } from 'react'
import { ActivityIndicator, Image, type ScrollView, View } from 'react-native'
import bluetooth from '../../../assets/badge/icon_ble.png'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { ArrowLink } from '../../../components/buttons/ArrowLink'
import { MainButton } from '../../../components/buttons/MainButton'
import { DropdownInput } from '../../../components/inputs/DropdownInput'
import { PasswordInput } from '../../../components/inputs/PasswordInput'
import { FormScroll } from '../../../components/keyboard/FormScroll'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import { DAY, DayCard, DayPage, DayRow } from '../day/DayPage'
import { WifiFault, wifiFaultText } from '../network/WifiFault'
import { BadgeProvision } from './BadgeProvision'
import { BadgesNearby } from './BadgesNearby'

/** Gives a nearby badge its Wi-Fi over Bluetooth, and offers to bind it. */
export class BluetoothProvisionPage extends basePage {
  static override pageName = 'BluetoothProvisionPage'
  static override options = { ...DAY, eventTitle: '蓝牙配网' }

  readonly #vm = this.retainStore(
    () =>
      new BadgeProvision(bound => {
        if (!bound) return this.handlerBack()
        const { serialNumber } = bound
        // This page closes beneath the next one: else the list that it came from would show, still without the badge.
        Router.gotoPage('DeviceConnectPage', { serialNumber }, () =>
          Router.closeScreen(this.props.componentId, false),
        )
      }),
  )

  readonly #scroll = createRef<ComponentRef<typeof ScrollView>>()
  /** In half a screen the form ends below the fold, with the words on what is wrong. */
  readonly #showFault = () => this.#scroll.current?.scrollToEnd()

  get #heading() {
    switch (this.#vm.stage) {
      case 'scanning':
        return [
          t('bluetoothProvision.text.select_the_tolvi_to_connect'),
          t('bluetoothProvision.text.make_sure_your_tolvi_is'),
        ]
      case 'joined':
        return [FitStr('Tolvi已联网'), FitStr('绑定后，角色就能住进这个Tolvi。')]
      default:
        return [
          t('bluetoothProvision.text.connect_your_device_to_wi'),
          t('bluetoothProvision.text.enter_your_wi_fi_details'),
        ]
    }
  }

  _render() {
    const { around, stage, obstacle, canSubmit, submit, binding, bind } = this.#vm
    const [title, note] = this.#heading
    return (
      <DayPage title={t('common.text.wi_fi_setup_via_bluetooth')}>
        {({ insets }) => (
          <>
            <Announcement
              text={stage === 'submitting' ? t('bluetoothProvision.text.sending_wi_fi_setup_details') : title}
            />
            <Announcement text={wifiFaultText(obstacle)} />
            <FormScroll ref={this.#scroll} room={W(40)} contentContainerStyle={styles.content}>
              <Text role="heading" style={styles.title}>
                {title}
              </Text>
              <Text style={styles.note}>{note}</Text>
              {stage === 'scanning' && (
                <BadgesNearby
                  around={around}
                  empty={t('bluetoothProvision.empty.no_nearby_devices_found_make')}
                  again={t('bluetoothProvision.text.research')}
                  waiting={
                    <ActivityIndicator
                      accessibilityLabel={t('common.text.loading')}
                      color={Palette.accent}
                      style={styles.spinner}
                    />
                  }
                />
              )}
              {(stage === 'wifi' || stage === 'joined') && this.#badge()}
              {stage === 'wifi' && this.#form()}
              {stage === 'submitting' && (
                <View style={styles.sending}>
                  <ActivityIndicator
                    accessibilityLabel={t('common.text.loading')}
                    size="large"
                    color={Palette.accent}
                  />
                  <Text style={styles.words}>{t('bluetoothProvision.text.sending_wi_fi_setup_details')}</Text>
                </View>
              )}
            </FormScroll>
            <View style={[styles.bottom, { marginBottom: Math.max(insets.bottom, 20) }]}>
              {stage === 'wifi' && (
                <MainButton
                  testID="provision"
                  title={t('bluetoothProvision.text.start_wi_fi_setup')}
                  isDisabled={!canSubmit}
                  onPress={submit}
                />
              )}
              {stage === 'joined' && (
                <MainButton
                  testID="bind"
                  title={FitStr(binding.pendingStep ? '正在绑定Tolvi…' : '绑定Tolvi')}
                  isBusy={binding.pendingStep !== undefined}
                  onPress={bind}
                />
              )}
            </View>
          </>
        )}
      </DayPage>
    )
  }

  #badge() {
    const { deviceName, isLinked } = this.#vm
    return (
      <DayCard>
        <DayRow>
          <Image source={bluetooth} style={styles.icon} />
          <Text numberOfLines={1} style={styles.name}>
            {deviceName}
          </Text>
          {isLinked && <Text style={styles.state}>{t('common.text.connected')}</Text>}
        </DayRow>
      </DayCard>
    )
  }

  #form() {
    const vm = this.#vm
    const { networks, wifiLoading, manualWifi, obstacle } = vm
    const fault = { obstacle, onLayout: this.#showFault }
    const rows = [
      ...networks.map(name => ({ key: name, value: name, name })),
      { key: 'other', value: '', name: t('bluetoothProvision.text.other_networks') },
    ]
    return (
      <>
        <View style={styles.label}>
          <Text style={styles.name}>{t('bluetoothProvision.text.select_wi_fi')}</Text>
          <ArrowLink
            showIcon={false}
            text={t(
              wifiLoading ? 'bluetoothProvision.text.searching_for' : 'bluetoothProvision.text.research',
            )}
            textStyle={styles.again}
            onPress={vm.fetchWifiList}
          />
        </View>
        <DropdownInput
          data={rows}
          checkedIndex={vm.selectedWifiIndex}
          defaultValue={vm.wifiName}
          editable={manualWifi}
          placeholder={t(
            wifiLoading
              ? 'bluetoothProvision.placeholder.searching_for_nearby_wi_fi'
              : 'bluetoothProvision.placeholder.select_or_enter_a_wi',
          )}
          onDropdownSelected={vm.onWifiSelected}
          onTextChange={vm.onWifiNameChange}
        />
        <WifiFault field="missing" {...fault} />
        <WifiFault field="offline" {...fault} />
        <PasswordInput
          defaultValue={vm.wifiPassword}
          placeholder={t('common.placeholder.please_enter_your_wi_fi')}
          style={styles.password}
          onTextChange={vm.onWifiPasswordChange}
          onSubmit={vm.submit}
        />
        <WifiFault field="password" {...fault} />
        <Text style={styles.rules}>{t('bluetoothProvision.text.only_supports_connection_to_wi')}</Text>
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingTop: W(16) },
  title: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.ink },
  note: {
    marginTop: W(10),
    marginBottom: W(32),
    fontSize: W(24),
    lineHeight: W(34),
    color: Palette.inkQuiet,
  },
  spinner: { marginVertical: W(40) },
  sending: { marginTop: W(160), alignItems: 'center', gap: W(40) },
  words: { fontSize: W(28), lineHeight: W(40), textAlign: 'center', color: Palette.inkQuiet },
  icon: { width: W(48), height: W(48), tintColor: Palette.inkAccent },
  name: { flex: 1, fontSize: W(32), lineHeight: W(46), color: Palette.ink },
  state: { fontSize: W(26), lineHeight: W(38), color: Palette.inkQuiet },
  label: { marginTop: W(40), marginBottom: W(18), flexDirection: 'row', alignItems: 'center', gap: W(24) },
  again: { fontSize: W(28), lineHeight: W(40), color: Palette.inkAccent },
  password: { marginTop: W(24) },
  rules: { marginTop: W(28), fontSize: W(24), lineHeight: W(36), color: Palette.inkQuiet },
  bottom: { marginHorizontal: W(42), marginTop: W(16) },
}))
