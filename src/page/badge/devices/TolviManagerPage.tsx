import { Image, Pressable } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { UserToyDevice } from '../../../services/devices/DeviceListService'
import { utcToLocal } from '../../../services/values/DateUtil'
import { DeviceListPage } from './DeviceListPage'
import { DeviceListVM } from './DeviceListVM'
import { DeviceNote, DeviceRow } from './DeviceRow'

/** Lists the user's badges and computers; each leads to its settings. */
export class TolviManagerPage extends basePage {
  static override pageName = 'TolviManagerPage'
  static override options = { eventTitle: '我的' }

  readonly #vm = this.attachStore(new DeviceListVM())

  _render() {
    const title = t('roleCreate.section.tolvi_manage')
    return (
      <DeviceListPage
        vm={this.#vm}
        title={title}
        heading={title}
        action={t('common.text.wi_fi_setup_via_bluetooth')}
        onAction={this.#vm.openBluetoothProvision}
        onPressBluetoothProvision={this.#vm.openBluetoothProvision}
        renderRow={this.#row}
      />
    )
  }

  #row = (device: UserToyDevice) => {
    const boundOn = utcToLocal(device.createdTime, 'YYYY-MM-DD')
    return (
      <DeviceRow
        device={device}
        note={boundOn !== '' && <DeviceNote>{boundOn + t('tolviManager.empty.binding')}</DeviceNote>}
        onPress={() => Router.gotoPage('TolviDetailManagerPage', { toySn: device.toySn })}
      >
        {device.isLost && (
          // Takes its own taps, so that they don't open the row.
          <Pressable accessible={false} tabIndex={-1} style={styles.lost} onPress={() => {}}>
            <Text style={styles.text}>{t('tolviManager.text.unlock_lost')}</Text>
            <Image source={Res.icon.next} style={styles.arrow} />
          </Pressable>
        )}
      </DeviceRow>
    )
  }
}

const RED = '#D64550'

const styles = responsiveStyles(() => ({
  lost: {
    height: W(36),
    paddingLeft: W(16),
    paddingRight: W(8),
    borderRadius: W(18),
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: RED,
  },
  text: { fontSize: W(22), lineHeight: W(30), color: Palette.text },
  arrow: { width: W(24), height: W(24), tintColor: Palette.text },
}))
