import { useRef } from 'react'
import { LoginModal } from '../../../components/login/LoginModal'
import { observer } from '../../../look/observer'
import type { BaseModalHandle } from '../../../navigation/BaseModal'
import type { HomeScreen } from '../screen/HomeScreen'

/** Login for guests, who afterwards continue the same conversation. */
export const LoginSheet = observer(function LoginSheet({ home }: { home: HomeScreen }) {
  const sheet = useRef<BaseModalHandle>(null)
  const { chat, measures } = home
  if (!chat.login.showLoginModal) return null
  const close = () =>
    sheet.current?.hide(() => {
      chat.login.hideLoginModal()
      home.refreshOrientation()
    })
  return (
    <LoginModal
      ref={sheet}
      isLandscape={measures.isLandscape}
      countryCode={chat.login.loginCountryCode}
      toySn={chat.device.toySn}
      guestUserId={chat.device.getUserId()}
      sentCode={chat.login.sentCode}
      onBackdropPress={close}
      onLoginSuccess={chat.login.onLoginSuccess}
    />
  )
})
