import { observer } from 'mobx-react-lite'
import { AlertDialog } from '../../../components/AlertDialog'
import { t } from '../../../i18n/KeyedI18n'
import { EditNameModal } from '../../../modals/EditNameModal'
import { ImageAlertModal } from '../../../modals/ImageAlertModal'
import { FanGroupModal } from '../fanGroup/FanGroupModal'
import type { HomeScreen } from '../screen/HomeScreen'
import { LoginSheet } from './LoginSheet'
import { MissingSheets } from './MissingSheets'
import { SidePanel } from './SidePanel'

interface SheetProps {
  home: HomeScreen
}

/** Sheets and dialogs over the home screen; those further down lie over those above. */
export function Sheets({ home }: SheetProps) {
  return (
    <>
      <MissingSheets home={home} />
      <SidePanel home={home} />
      <StoreAlert home={home} />
      <DeviceName home={home} />
      <Picture home={home} />
      <LoginSheet home={home} />
      <FanGroupModal chat={home.chat} />
    </>
  )
}

const StoreAlert = observer(function StoreAlert({ home: { model, chat } }: SheetProps) {
  if (!model.showAlertModal) return null
  return (
    <AlertDialog
      title={model.alertTitle}
      message={model.alertMessage}
      messageRegex={model.alertMessageRegex}
      messageHighlightColor={model.alertMessageHighlightColor}
      confirmText={model.alertConfirmText || undefined}
      cancelText={model.alertCancelText || undefined}
      keyboardHeight={model.keyboardHeight}
      onConfirm={chat.sharedAlert.onAlertConfirm}
      onClose={chat.sharedAlert.onAlertClose}
      onCancel={chat.sharedAlert.onAlertCancel}
    />
  )
})

const DeviceName = observer(function DeviceName({ home: { model, chat } }: SheetProps) {
  if (!model.showEditNameModal) return null
  return (
    <EditNameModal
      title={t('chat.device_rename.title')}
      tips={t('chat.device_rename.tips')}
      placeholder={t('chat.device_rename.input.placeholder')}
      name={model.scannedDevice?.name}
      length={10}
      onClose={chat.devices.onCloseEditNameModal}
      onConfirm={chat.devices.onConfirmEditName}
    />
  )
})

const Picture = observer(function Picture({ home: { model, chat } }: SheetProps) {
  if (!model.showImageAlert) return null
  return (
    <ImageAlertModal
      visible
      imageSource={{ uri: model.imageAlertUrl }}
      imageWidth={model.imageAlertWidth}
      imageHeight={model.imageAlertHeight}
      onClose={chat.devices.onCloseImageAlert}
    />
  )
})
