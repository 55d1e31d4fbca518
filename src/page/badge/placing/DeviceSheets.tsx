import { observer } from 'mobx-react-lite'
import { DeviceSelectActionSheet } from '../../../components/devices/DeviceSelectActionSheet'
import { ScanModal } from '../../../components/devices/ScanModal'
import { EditNameModal } from '../../../components/dialogs/EditNameModal'
import { t } from '../../../i18n/KeyedI18n'
import type { DeviceModel, HomeDevices } from './HomeDevices'

interface DeviceSheetsProps {
  model: DeviceModel
  devices: HomeDevices
  title: string
  confirmBtnText: string
}

/** Puts the role on a badge, which may be a new one that gets its name here. */
export const DeviceSheets = observer(function DeviceSheets({ model, devices, ...words }: DeviceSheetsProps) {
  return (
    <>
      {model.showDeviceSelector && (
        <DeviceSelectActionSheet
          ref={sheet => {
            devices.sheet = sheet
          }}
          {...words}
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
      {model.showEditNameModal && (
        <EditNameModal
          title={t('chat.device_rename.title')}
          tips={t('chat.device_rename.tips')}
          placeholder={t('chat.device_rename.input.placeholder')}
          name={model.scannedDevice?.name}
          length={10}
          onConfirm={devices.onConfirmEditName}
          onClose={devices.onCloseEditNameModal}
        />
      )}
    </>
  )
})
