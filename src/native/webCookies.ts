import { Networking } from 'react-native'
import { isAndroid } from './platform'

/**
 * Deletes the cookies by which web pages recognise the user. On iOS the script has no access to them: there the page's
 * own sign-out does it.
 */
export function forgetWebCookies(): void {
  if (isAndroid) Networking.clearCookies(() => {})
}
