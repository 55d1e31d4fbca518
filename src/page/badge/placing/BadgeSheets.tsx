import { DeviceSelectActionSheet } from '../../../components/devices/DeviceSelectActionSheet'
import { ScanModal } from '../../../components/devices/ScanModal'
import { EditNameModal } from '../../../components/dialogs/EditNameModal'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { t } from '../../../i18n/KeyedI18n'
import { observer } from '../../../look/observer'
import type { HomeBadges } from './HomeBadges'

interface BadgeSheetsProps {
  badges: HomeBadges
  title: string
  confirmBtnText: string
}

/** The sheets of `HomeBadges`: select a badge for the role, or scan, bind and name a new one. */
export const BadgeSheets = observer(function BadgeSheets({ badges, ...words }: BadgeSheetsProps) {
  return (
    <>
      {badges.showDeviceSelector && (
        <DeviceSelectActionSheet
          ref={sheet => {
            badges.sheet = sheet
          }}
          {...words}
          deviceList={badges.deviceList}
          selectedToySn={badges.selectedDevice?.toySn}
          authSubmitting={badges.deviceSelectorSubmitting}
          onSelect={badges.onDeviceSelected}
          onConfirm={badges.onDeviceConfirm}
          onClose={badges.closeDeviceSelector}
          onAddDevice={badges.onAddDevice}
        />
      )}
      {badges.showScanModal && <ScanModal onSuccess={badges.onScanSuccess} onClose={badges.closeScanModal} />}
      {badges.showEditNameModal && (
        <EditNameModal
          title={t('chat.device_rename.title')}
          tips={t('chat.device_rename.tips')}
          placeholder={t('chat.device_rename.input.placeholder')}
          name={badges.scannedDevice?.name}
          length={10}
          onConfirm={badges.onConfirmEditName}
          onClose={badges.onCloseEditNameModal}
        />
      )}
      <ImageAlertModal
        visible={badges.imageAlertUrl !== ''}
        imageSource={{ uri: badges.imageAlertUrl }}
        onClose={badges.onCloseImageAlert}
      />
    </>
  )
})
