import type { Ref } from 'react'
import { MarketConfig } from '../../config/MarketConfig'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { GlobalLoginFlow } from './GlobalLoginFlow'
import type { LoginHost } from './LoginHost'
import { SmsCodeLogin } from './SmsCodeLogin'

export interface LoginModalProps extends LoginHost {
  /** Lets the sheet leave; its owner takes it away afterwards. */
  ref?: Ref<BaseModalHandle>
  /** "+86": stands before the number. */
  countryCode: string
  /** False keeps number and invite code from being written. */
  editable?: boolean
  isLandscape?: boolean
  /** Somebody wants the sheet gone. */
  onBackdropPress: () => void
}

/** Signing in: by phone number in China, by e-mail, Apple and Google everywhere else. */
export function LoginModal(props: LoginModalProps) {
  return MarketConfig.isGlobal ? <GlobalLoginFlow {...props} /> : <SmsCodeLogin {...props} />
}
