import { Image, ScrollView } from 'react-native'
import mobile from '../../../assets/badge/icon_4g.png'
import remove from '../../../assets/badge/icon_delete.png'
import wifi from '../../../assets/badge/icon_wifi.png'
import noWifi from '../../../assets/badge/icon_wifi_off.png'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { DelayedSpinner } from '../../../components/DelayedSpinner'
import { AlertDialog } from '../../../components/dialogs/AlertDialog'
import { ConfirmDialog } from '../../../components/dialogs/ConfirmDialog'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { NotNow } from '../bluetooth/BadgesNearby'
import { DAY, DayCard, DayHeading, DayPage } from '../day/DayPage'
import { CountdownLoadingModal } from './CountdownLoadingModal'
import { NetworkRow } from './NetworkRow'
import { NetworkSettings } from './NetworkSettings'

/** Shows how a badge is connected, 4G or Wi-Fi, and changes it. */
export class NetworkSettingPage extends basePage<Screens['NetworkSettingPage']> {
  static override pageName = 'NetworkSettingPage'
  static override options = { ...DAY, eventTitle: '网络设置页面' }

  readonly #vm = this.retainStore(() => new NetworkSettings(this.props))

  /** Skips the Bluetooth search that opened this page. */
  override leave() {
    if (this.isGuarded) Router.runPopToRootAction()
    else this.handlerBack()
  }

  override get isGuarded() {
    return this.props.isBluetooth === true
  }

  _render() {
    const vm = this.#vm
    return (
      <DayPage title={t('networkSetting.title.network_configuration')} over={this.#over()}>
        {({ insets }) => {
          if (vm.record.isPending) return <DelayedSpinner color={Palette.accent} />
          if (vm.record.isFailed)
            return <NotNow text={FitStr('加载失败，请重试')} action={FitStr('重试')} onPress={vm.retry} />
          return (
            <ScrollView contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + W(40) }]}>
              <DayHeading>{t('networkSetting.title.network_mode')}</DayHeading>
              <DayCard>
                <NetworkRow
                  testID="mode-4g"
                  title={t('networkSetting.title.4g_mode')}
                  icon={mobile}
                  isChecked={!vm.isWifiMode}
                  onPress={() => vm.onPressNet('4G')}
                />
                <NetworkRow
                  testID="mode-wifi"
                  title={t('networkSetting.title.wi_fi_mode')}
                  note={t('networkSetting.text.only_supports_2_4g_band')}
                  icon={wifi}
                  isChecked={vm.isWifiMode}
                  onPress={() => vm.onPressNet('WIFI')}
                />
              </DayCard>
              {vm.isWifiMode && this.#networks()}
            </ScrollView>
          )
        }}
      </DayPage>
    )
  }

  #networks() {
    const vm = this.#vm
    return (
      <>
        {vm.connectionName !== '' && (
          <>
            <DayHeading>{t('networkSetting.title.current_connection')}</DayHeading>
            <DayCard>
              <NetworkRow isChecked title={vm.connectionName} icon={wifi} />
            </DayCard>
          </>
        )}
        {vm.myWifiList.length > 0 && (
          <>
            <DayHeading>{t('networkSetting.title.my_network')}</DayHeading>
            <DayCard>{vm.myWifiList.map(this.#known)}</DayCard>
          </>
        )}
        <DayHeading>{t('networkSetting.title.other_available_networks')}</DayHeading>
        <DayCard>
          {vm.otherWifiList.map(name => (
            <NetworkRow
              key={name}
              testID={`wifi-${name}`}
              title={name}
              icon={wifi}
              onPress={() => vm.openInput(name)}
            />
          ))}
          <NetworkRow
            testID="wifi-other"
            title={t('networkSetting.text.other_networks')}
            note={vm.isLooking ? t('bluetoothProvision.placeholder.searching_for_nearby_wi_fi') : undefined}
            icon={wifi}
            onPress={() => vm.openInput('')}
          />
        </DayCard>
      </>
    )
  }

  #known = (ssid: string) => {
    const vm = this.#vm
    const isGone = vm.isOutOfRange(ssid)
    return (
      <NetworkRow
        key={ssid}
        testID={`wifi-${ssid}`}
        title={ssid}
        icon={isGone ? noWifi : wifi}
        isGone={isGone}
        onPress={() => vm.openInput(ssid, true)}
      >
        <DebounceButton
          testID={`forget-${ssid}`}
          accessibilityLabel={`${t('networkSetting.title.remove_wireless_lan')}, ${ssid}`}
          hitSlop={W(20)}
          onPress={() => vm.showDeleteModal(ssid)}
        >
          <Image source={remove} style={styles.icon} />
        </DebounceButton>
      </NetworkRow>
    )
  }

  #over() {
    const vm = this.#vm
    return (
      <>
        {vm.showNetworkModal && (
          <ConfirmDialog
            title={t('networkSetting.title.switch_network')}
            message={t('networkSetting.text.the_device_will_restart_after')}
            loading={vm.isConfirmed}
            onConfirm={vm.onAlertConfirm}
            onClose={vm.onAlertClose}
          />
        )}
        {vm.deleteValue !== '' && (
          <AlertDialog
            title={t('networkSetting.title.remove_wireless_lan')}
            message={t('networkSetting.text.to_remove_wireless_lan_value', {
              values: { value: vm.deleteValue },
            })}
            onConfirm={vm.onPressDelete}
            onClose={vm.onDeleteModalClose}
          />
        )}
        <CountdownLoadingModal visible={vm.isShowLoadingModal} onLeave={vm.leaveWait} />
      </>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42) },
  icon: { width: W(40), height: W(40), tintColor: Palette.inkQuiet },
}))
