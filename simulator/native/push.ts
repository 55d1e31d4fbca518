import type { PushHandler, PushHost, PushPermission } from '../../src/native/push'
import { androidVersion, isAndroid } from '../phone/address'
import Linking from '../react-native/Linking'
import { askToAllow } from './askToAllow'
import { phoneStorage } from './files/storage'
import { trace } from './host/trace'

/** As the system's settings remember it. */
const KEY = 'permission:notifications'

let hear: PushHandler = () => {}

/** An older Android asks nobody, and its host tells nothing of the switch in the settings. */
const isOld = isAndroid && androidVersion < 33

const checkPermission = async (): Promise<PushPermission> =>
  isOld ? 'granted' : ((await phoneStorage.getItem(KEY)) ?? 'denied')

/** Nobody sends notifications to a simulated phone; it asks for the permission and has a token all the same. */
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
    const state = await checkPermission()
    if (state !== 'denied' || typeof document === 'undefined') return state
    const isAllowed = (await askToAllow('notifications')) === 'allowed'
    const answer = isAllowed ? 'granted' : isAndroid ? 'never_ask_again' : 'blocked'
    await phoneStorage.setItem(KEY, answer)
    return answer
  },
  openSettings: () => void Linking.openSettings(),
}
