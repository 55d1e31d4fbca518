import { Image, ScrollView, View } from 'react-native'
import check from '../../../assets/common/icon_checked_green.png'
import { Text } from '../../../components/basic/Text'
import { MainButton } from '../../../components/buttons/MainButton'
import { EmptyView } from '../../../components/EmptyView'
import { TitledPage } from '../../../components/TitledPage'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { isComputer } from '../../../services/devices/DeviceListService'

/** Confirms that a badge was bound or a computer signed in. */
export class DeviceConnectPage extends basePage<Screens['DeviceConnectPage']> {
  static override pageName = 'DeviceConnectPage'
  static override options = { eventName: 'deviceConnectPage', eventTitle: '连接设备' }

  _render() {
    const { serialNumber } = this.props
    // Opened by a link: no device was added.
    if (!serialNumber) return <TitledPage title="">{() => <EmptyView factor={0.6} />}</TitledPage>
    return (
      <TitledPage title="">
        {({ insets }) => (
          <>
            <ScrollView contentContainerStyle={styles.content}>
              <Image source={check} style={styles.check} />
              <Text role="heading" style={styles.title}>
                {t(
                  isComputer(serialNumber)
                    ? 'device.title.login_successful'
                    : 'device.title.binding_successful',
                )}
              </Text>
              <Text style={styles.number}>{`${t('common.title.device_number')} ${serialNumber}`}</Text>
            </ScrollView>
            <View style={[styles.bottom, { marginBottom: W(32) + insets.bottom }]}>
              <MainButton testID="done" title={t('common.btn.ok_2')} onPress={this.handlerBack} />
            </View>
          </>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingTop: W(56), paddingHorizontal: W(42), alignItems: 'center' },
  check: { width: W(124), height: W(124), marginBottom: W(16) },
  title: {
    fontSize: W(55),
    lineHeight: W(80),
    fontWeight: '700',
    textAlign: 'center',
    color: Palette.text,
  },
  number: {
    marginTop: W(60),
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'center',
    color: Palette.text,
  },
  bottom: { width: W(666), maxWidth: '100%', alignSelf: 'center' },
}))
