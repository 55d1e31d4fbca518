import { observer } from 'mobx-react-lite'
import { DeviceSelectActionSheet } from '../../../components/devices/DeviceSelectActionSheet'
import { ScanModal } from '../../../components/devices/ScanModal'
import { EditNameModal } from '../../../components/dialogs/EditNameModal'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { t } from '../../../i18n/KeyedI18n'
import type { HomeBadges } from './HomeBadges'

interface BadgeSheetsProps {
  devices: HomeBadges
  title: string
  confirmBtnText: string
}

/** Puts the role on a badge, which may be a new one that gets its name here. */
export const BadgeSheets = observer(function BadgeSheets({ devices, ...words }: BadgeSheetsProps) {
  return (
    <>
      {devices.showDeviceSelector && (
        <DeviceSelectActionSheet
          ref={sheet => {
            devices.sheet = sheet
          }}
          {...words}
          deviceList={devices.deviceList}
          selectedToySn={devices.selectedDevice?.toySn}
          authSubmitting={devices.deviceSelectorSubmitting}
          onSelect={devices.onDeviceSelected}
          onConfirm={devices.onDeviceConfirm}
          onClose={devices.closeDeviceSelector}
          onAddDevice={devices.onAddDevice}
        />
      )}
      {devices.showScanModal && (
        <ScanModal onSuccess={devices.onScanSuccess} onClose={devices.closeScanModal} />
      )}
      {devices.showEditNameModal && (
        <EditNameModal
          title={t('chat.device_rename.title')}
          tips={t('chat.device_rename.tips')}
          placeholder={t('chat.device_rename.input.placeholder')}
          name={devices.scannedDevice?.name}
          length={10}
          onConfirm={devices.onConfirmEditName}
          onClose={devices.onCloseEditNameModal}
        />
      )}
      <ImageAlertModal
        visible={devices.imageAlertUrl !== ''}
        imageSource={{ uri: devices.imageAlertUrl }}
        onClose={devices.onCloseImageAlert}
      />
    </>
  )
})
