import { useBadgeShop } from '../../../components/devices/useBadgeShop'
import { UserSidePanel } from '../../../components/sidePanel/UserSidePanel'
import { observer } from '../../../look/observer'
import { Router } from '../../../navigation/Router'
import type { HomeScreen } from '../screen/HomeScreen'

export const SidePanel = observer(function SidePanel({ home }: { home: HomeScreen }) {
  const { model, chat } = home
  // Known before the drawer opens: its rows would move when the answer comes.
  useBadgeShop(model.isLoggedIn)
  if (!home.isSidePanelOpen) return null
  const { isAvailable, title, open } = chat.fanGroupGuideVM
  return (
    <UserSidePanel
      side="left"
      roleId={model.currentRoleId}
      fanGroupTitle={isAvailable ? title : ''}
      onPressFanGroup={open}
      onPressInvitation={() => (model.isLoggedIn ? Router.gotoPage('InvitationPage') : home.login())}
      onPressScan={chat.badges.supportsHardwareDevice ? chat.badges.openScanModal : undefined}
      onClose={home.closeUserSidePanel}
    />
  )
})
