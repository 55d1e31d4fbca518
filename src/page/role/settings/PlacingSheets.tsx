import { observer } from 'mobx-react-lite'
import { DeviceSelectActionSheet } from '../../../components/devices/DeviceSelectActionSheet'
import { ScanModal } from '../../../components/devices/ScanModal'
import { EditNameModal } from '../../../components/dialogs/EditNameModal'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { t } from '../../../i18n/KeyedI18n'
import type { RolePlacing } from './RolePlacing'

/** The way of the role onto a badge, which may be a new one. */
export const PlacingSheets = observer(function PlacingSheets({ placing }: { placing: RolePlacing }) {
  const { model, devices } = placing
  return (
    <>
      {model.showDeviceSelector && (
        <DeviceSelectActionSheet
          ref={sheet => {
            devices.sheet = sheet
          }}
          title={t('roleSettingNew.device.select_title')}
          confirmBtnText={t('roleSettingNew.btn.put_into_tolvi')}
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
      <ImageAlertModal
        visible={placing.imageAlertUrl !== ''}
        imageSource={{ uri: placing.imageAlertUrl }}
        onClose={placing.onCloseImageAlert}
      />
    </>
  )
})
