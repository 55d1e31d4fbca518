import { ScrollView, View } from 'react-native'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { AlertDialog } from '../../../components/dialogs/AlertDialog'
import { DropdownInput } from '../../../components/inputs/DropdownInput'
import { PasswordInput } from '../../../components/inputs/PasswordInput'
import { KeyboardAvoidingSpacer } from '../../../components/keyboard/KeyboardAvoidingSpacer'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { DAY, DayCard, DayHeading, DayPage } from '../day/DayPage'
import { CountdownLoadingModal } from './CountdownLoadingModal'
import { NetworkInput } from './NetworkInput'
import { WifiFault, wifiFaultText } from './WifiFault'
import { WifiTipsPanel } from './WifiTipsPanel'

/** Asks for the name and password of the Wi-Fi that a badge is to join. */
export class NetworkInputPage extends basePage<Screens['NetworkInputPage']> {
  static override pageName = 'NetworkInputPage'
  static override options = { ...DAY, eventTitle: '网络设置' }

  readonly #vm = this.retainStore(() => new NetworkInput(this.props, this.handlerBack))

  _render() {
    const vm = this.#vm
    return (
      <DayPage
        title={t('networkInput.title.network_configuration')}
        over={
          <>
            {vm.showNetworkModal && (
              <AlertDialog
                title={t('networkInput.title.switch_network')}
                message={t('networkInput.text.the_device_will_restart_after')}
                onConfirm={vm.onAlertConfirm}
                onClose={vm.onAlertClose}
              />
            )}
            <CountdownLoadingModal visible={vm.isShowLoadingModal} onLeave={vm.leaveWait} />
          </>
        }
      >
        {({ insets }) => (
          <>
            <Announcement text={wifiFaultText(vm.obstacle)} />
            <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
              <DayHeading>{t('networkInput.title.set_up_wi_fi')}</DayHeading>
              <DropdownInput
                arrowIcon={false}
                defaultValue={vm.wifiName}
                placeholder={t('networkInput.placeholder.please_enter_a_wi_fi')}
                onTextChange={vm.onNameChange}
              />
              <WifiFault field="missing" obstacle={vm.obstacle} />
              <PasswordInput
                defaultValue={vm.wifiPsd}
                placeholder={t('common.placeholder.please_enter_your_wi_fi')}
                style={styles.password}
                onTextChange={vm.onPsdChange}
                onSubmit={vm.checkConnect}
              />
              <WifiFault field="password" obstacle={vm.obstacle} />
              <DayCard style={styles.tips}>
                <Text style={styles.title}>{t('networkInput.title.please_note')}</Text>
                <Text style={styles.note}>{t('networkInput.text.only_supports_connection_to_wi')}</Text>
                <WifiTipsPanel />
              </DayCard>
            </ScrollView>
            <View style={[styles.bottom, { marginBottom: Math.max(insets.bottom, 20) }]}>
              <MainButton
                testID="join"
                title={t('common.text.join')}
                isDisabled={!vm.canConnect}
                onPress={vm.checkConnect}
              />
            </View>
            <KeyboardAvoidingSpacer />
          </>
        )}
      </DayPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingBottom: W(40) },
  password: { marginTop: W(24) },
  tips: { marginTop: W(40), padding: W(32) },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '700', color: Palette.ink },
  note: { marginTop: W(12), fontSize: W(24), lineHeight: W(36), color: Palette.inkQuiet },
  bottom: { marginHorizontal: W(42), marginTop: W(16) },
}))
