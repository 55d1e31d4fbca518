import bell from '../../../assets/chat/push_open_success.png'
import { AlertDialog } from '../../../components/dialogs/AlertDialog'
import { ImageAlertModal } from '../../../components/dialogs/ImageAlertModal'
import { NoticeAlert } from '../../../components/dialogs/NoticeAlert'
import { ScreenAlertView } from '../../../components/dialogs/ScreenAlert'
import { UnlockedSuccessModal } from '../../../components/dialogs/UnlockedSuccessModal'
import { ChatPhotoUnlockModal } from '../../../components/photos/ChatPhotoUnlockModal'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { BadgeSheets } from '../../badge/placing/BadgeSheets'
import { CheckinBoard } from '../../checkIn/CheckinBoard'
import { CreationSheets } from '../../creations/sheets/CreationSheets'
import { InteractionSettingsSheet } from '../interaction/controls/InteractionSettingsSheet'
import { InteractionTutorial } from '../interaction/tutorial/InteractionTutorial'
import { FanGroupModal } from '../invitations/FanGroupModal'
import { PushPermissionModal } from '../prompts/PushPermissionModal'
import type { HomeScreen } from '../screen/HomeScreen'
import { LoginSheet } from './LoginSheet'
import { SidePanel } from './SidePanel'

interface SheetProps {
  home: HomeScreen
}

/** Sheets and dialogs over the home screen; later ones lie over earlier ones. */
export const Sheets = observer(function Sheets({ home }: SheetProps) {
  return (
    <>
      <ShareCard home={home} />
      <OfferedPhoto home={home} />
      <CreationSheets creations={home.chat.creations} />
      <BadgeSheets
        badges={home.chat.badges}
        title={t('chat.put_tolvi.title')}
        confirmBtnText={t('chat.put_tolvi.btn.confirm')}
      />
      <SidePanel home={home} />
      <StoreAlert home={home} />
      <Gift home={home} />
      <PushPermissionModal chat={home.chat} />
      <PushAnswers home={home} />
      <TouchSheets home={home} />
      <CheckinBoard vm={home.chat.checkinVM} />
      <LoginSheet home={home} />
      <FanGroupModal chat={home.chat} />
    </>
  )
})

const ShareCard = observer(function ShareCard({ home: { chat } }: SheetProps) {
  const { poster, share, close } = chat.roleShareVM
  return (
    poster && (
      <UnlockedSuccessModal
        data={poster}
        onShare={channel => background(share(channel), 'share the role')}
        onClose={close}
      />
    )
  )
})

const OfferedPhoto = observer(function OfferedPhoto({ home: { chat } }: SheetProps) {
  return (
    <ChatPhotoUnlockModal
      screen="ChatPage"
      photo={chat.photoPill.activeChatPhotoModal}
      onUnlocked={chat.photoPill.onChatPhotoUnlocked}
      onClose={chat.photoPill.closeChatPhotoModal}
    />
  )
})

const StoreAlert = observer(function StoreAlert({ home: { chat } }: SheetProps) {
  return <ScreenAlertView alert={chat.sharedAlert} keyboardHeight={chat.composer.keyboardHeight} />
})

/** Result of the request for notifications that the role has made. */
const PushAnswers = observer(function PushAnswers({ home: { chat } }: SheetProps) {
  const { push } = chat.prompts
  if (push.showPushRejectAlert)
    return (
      <AlertDialog
        title={t('chat.notification_permission.title')}
        message={t('chat.notification_permission.message')}
        cancelText={t('chat.notification_permission.btn.keep')}
        confirmText={t('chat.mic_permission.btn.go_settings')}
        onConfirm={push.onPushRejectAlertConfirm}
        onClose={push.onPushRejectAlertClose}
      />
    )
  if (!push.showPushAcceptAlert) return null
  return (
    <NoticeAlert
      title={t('common.title.reminder')}
      icon={bell}
      message={t('chat.notification_permission.success_message')}
      confirmText={t('common.btn.ok_2')}
      onClose={push.onPushAcceptAlertClose}
    />
  )
})

/** Sheets of the touch interaction: the tutorial and the settings. */
const TouchSheets = observer(function TouchSheets({ home: { model, interaction } }: SheetProps) {
  const { haptics, tutorial, isSettingsOpen } = interaction
  if (tutorial.state === 'open')
    return (
      <InteractionTutorial avatarUrl={model.currentRole?.avatarImageUrl ?? ''} onClose={tutorial.close} />
    )
  if (!isSettingsOpen) return null
  return (
    <InteractionSettingsSheet
      mode={haptics.mode}
      onSelect={haptics.choose}
      onClose={interaction.closeSettings}
      onOpenGuide={interaction.showTutorial}
    />
  )
})

/** Shows what a new customer got as a gift. */
const Gift = observer(function Gift({ home: { chat } }: SheetProps) {
  return (
    <ImageAlertModal
      visible={chat.login.imageAlertUrl !== ''}
      imageSource={{ uri: chat.login.imageAlertUrl }}
      imageWidth={W(750)}
      imageHeight={W(950)}
      onClose={chat.login.onCloseImageAlert}
    />
  )
})
