import { Networking } from 'react-native'
import { isAndroid } from './platform'

/** Forgets whom web pages know by their cookies. iPhones let no app's script do so: there a page's own sign-out does. */
export function forgetWebCookies(): void {
  if (isAndroid) Networking.clearCookies(() => {})
}
