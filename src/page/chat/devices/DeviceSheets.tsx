import { observer } from 'mobx-react-lite'
import { DeviceSelectActionSheet } from '../../../components/devices/DeviceSelectActionSheet'
import { ScanModal } from '../../../components/devices/ScanModal'
import { t } from '../../../i18n/KeyedI18n'
import type { HomeScreen } from '../screen/HomeScreen'

/** Puts the role on a badge, and adds one. */
export const DeviceSheets = observer(function DeviceSheets({ home: { model, chat } }: { home: HomeScreen }) {
  const { devices } = chat
  return (
    <>
      {model.showDeviceSelector && (
        <DeviceSelectActionSheet
          ref={sheet => {
            devices.sheet = sheet
          }}
          title={t('chat.put_tolvi.title')}
          confirmBtnText={t('chat.put_tolvi.btn.confirm')}
          deviceList={model.deviceList}
          selectedToySn={model.selectedDevice?.toySn}
          authSubmitting={model.deviceSelectorSubmitting}
          onSelect={devices.onDeviceSelected}
          onConfirm={devices.onDeviceConfirm}
          onClose={devices.closeDeviceSelector}
          onAddDevice={devices.onAddDevice}
        />
      )}
      {model.showScanModal && (
        <ScanModal onSuccess={devices.onScanSuccess} onClose={devices.closeScanModal} />
      )}
    </>
  )
})
