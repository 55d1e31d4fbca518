import { View } from 'react-native'
import { ArrowLink } from '../../../components/buttons/ArrowLink'
import { PillButton } from '../../../components/buttons/PillButton'
import { openAfter } from '../../../components/openAfter'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import { Router } from '../../../navigation/Router'
import type { UserToyDevice } from '../../../services/devices/DeviceListService'
import { untilReplicated } from '../../../services/RecentWrite'
import { ApiClient } from '../../../services/requests/ApiClient'
import { verifyOnFailure } from '../../../services/requests/verifyOnFailure'
import { DeviceListPage } from '../devices/DeviceListPage'
import { DeviceListVM } from '../devices/DeviceListVM'
import { DeviceNote, DeviceRow } from '../devices/DeviceRow'

/** Lists the badges with their AI mode: the product's cloud, or an agent of the user's own. */
export class OpenClawListPage extends basePage {
  static override pageName = 'OpenClawListPage'
  static override options = { eventTitle: '接入OpenClaw' }

  readonly #vm = this.attachStore(new DeviceListVM(({ flag }) => flag !== 'virtual_pc'))

  /** The AI mode may have changed on the page with the install command. */
  override componentDidAppear() {
    super.componentDidAppear()
    if (!this.#vm.list.loading) void this.#vm.list.load()
  }

  #details = (device: UserToyDevice) =>
    Router.gotoPage('OpenClawDetailPage', { toySn: device.toySn, deviceName: device.name ?? '' })

  async #switchTo(aiMode: 'openclaw' | 'cloud', device: UserToyDevice) {
    const { toySn: serialNumber, aiToken } = device
    if (!serialNumber) return
    const isAgent = aiMode === 'openclaw'
    const fields = { aiMode, serialNumber, ...(isAgent && aiToken !== undefined && { aiToken }) }
    const { list } = this.#vm
    const isShown = () =>
      list.rows.some(other => other.toySn === serialNumber && (other.aiMode === 'openclaw') === isAgent)
    const isSwitched = () => list.loadQuietly().then(isShown)
    await openAfter(async () => {
      await verifyOnFailure(ApiClient.mutate('/api/dcc/dcc/device/switchAiMode', fields), isSwitched)
      if (isAgent) return device
      if ((await list.load()) && !isShown()) await untilReplicated(isSwitched)
    }, this.#details)
  }

  _render() {
    return (
      <DeviceListPage
        vm={this.#vm}
        title={t('openClaw.title.connect_to_openclaw')}
        heading={t('openClaw.title.my_tolvi')}
        renderRow={this.#row}
      />
    )
  }

  #row = (device: UserToyDevice) => {
    const isAgent = device.aiMode === 'openclaw'
    const isOnline = device.clawStatus === 'online'
    return (
      <DeviceRow
        device={device}
        note={
          isAgent ? (
            <View style={styles.state}>
              <View style={[styles.dot, isOnline && styles.online]} />
              <ArrowLink
                underline
                showIcon={false}
                testID={`agent-${device.toySn}`}
                text={t(
                  isOnline
                    ? 'openClaw.text.openclaw_is_connected'
                    : 'openClaw.text.openclaw_is_not_connected',
                )}
                textStyle={styles.link}
                onPress={() => this.#details(device)}
              />
            </View>
          ) : (
            <DeviceNote>{t('openClaw.text.not_connected')}</DeviceNote>
          )
        }
      >
        <PillButton
          testID={`${isAgent ? 'disconnect' : 'connect'}-${device.toySn}`}
          title={t(isAgent ? 'openClaw.text.disconnect' : 'openClaw.text.access_now')}
          buttonStyle={styles.button}
          textStyle={isAgent && styles.red}
          onPress={() => void this.#switchTo(isAgent ? 'cloud' : 'openclaw', device)}
        />
      </DeviceRow>
    )
  }
}

const OFFLINE = '#FF5555'
const RED = '#FF9090'

const styles = responsiveStyles(() => ({
  state: { marginTop: W(4), flexDirection: 'row', alignItems: 'center', gap: W(10) },
  dot: { width: W(14), height: W(14), borderRadius: W(7), backgroundColor: OFFLINE },
  online: { backgroundColor: Palette.success },
  link: { fontSize: W(24), lineHeight: W(34), color: Palette.textSoft },
  button: { borderColor: alpha(Palette.light, 0.3), backgroundColor: 'transparent' },
  red: { color: RED },
}))
