import type { Ref } from 'react'
import { MarketConfig } from '../../config/MarketConfig'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { GlobalLoginFlow } from './GlobalLoginFlow'
import type { LoginHost } from './LoginHost'
import { SmsCodeLogin } from './SmsCodeLogin'

export interface LoginModalProps extends LoginHost {
  /** `hide` closes the sheet; the owner removes it afterwards. */
  ref?: Ref<BaseModalHandle>
  /** Shown before the number, such as "+86". */
  countryCode: string
  /** False disables the fields for phone number and invite code. */
  editable?: boolean
  isLandscape?: boolean
  /** Fires when the user wants to close the sheet. */
  onBackdropPress: () => void
}

/** The sign-in sheet: by phone number in China, by e-mail or a provider's account elsewhere. */
export function LoginModal(props: LoginModalProps) {
  return MarketConfig.isGlobal ? <GlobalLoginFlow {...props} /> : <SmsCodeLogin {...props} />
}
