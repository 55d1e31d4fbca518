import type { PushHandler, PushHost, PushPermission } from '../../src/native/push'
import { androidVersion, isAndroid } from '../phone/address'
import Linking from '../react-native/Linking'
import { askToAllow } from './askToAllow'
import { phoneStorage } from './files/storage'
import { trace } from './host/trace'

/** Storage key of the system's setting. */
const KEY = 'permission:notifications'

let hear: PushHandler = () => {}

/** Android before 13 has no permission dialog, and the native host doesn't report the setting. */
const isOld = isAndroid && androidVersion < 33

const stored = async (): Promise<PushPermission> => (await phoneStorage.getItem(KEY)) ?? 'denied'

/** Android reports "never_ask_again" only as the answer to a request. */
async function checkPermission(): Promise<PushPermission> {
  if (isOld) return 'granted'
  const state = await stored()
  return isAndroid && state !== 'granted' ? 'denied' : state
}

/** Requests the permission and returns a token, but never receives notifications. */
export const push: PushHost = {
  register(handler) {
    hear = handler
  },
  async onNotifyLoginChange() {
    hear('ACTION_UPDATE_TOKEN', { token: `push-${trace.deviceId()}` })
  },
  tellsPermission: !isOld,
  checkPermission,
  async requestPermission() {
    if (isOld) return 'never_ask_again'
    const state = await stored()
    if (state !== 'denied' || typeof document === 'undefined') return state
    const isAllowed = (await askToAllow('notifications')) === 'allowed'
    const answer = isAllowed ? 'granted' : isAndroid ? 'never_ask_again' : 'blocked'
    await phoneStorage.setItem(KEY, answer)
    return answer
  },
  openSettings: () => void Linking.openSettings(),
}
