import { background } from '../../core/background'
import { storage } from '../../native/files/storage'
import { DeviceStore } from '../devices/DeviceStore'

/** Holds the campaign under which the user signs in: a screen that is opened with a `planChannel` stores it here. */
export const LOGIN_PLAN_CHANNEL = 'login_plan_Channel'

/** What earlier versions kept about a session. */
const FORMER_KEYS = [
  'key_has_bind_device',
  'key_toy_index',
  'key_first_sight_square',
  'CACHE_DEVICES_DATA',
  'CACHE_DEVICES_SEL_ID',
]

/** What the phone remembers of a login beside the session itself. */
export const LoginFlags = {
  /** The session has ended. */
  clear() {
    DeviceStore.clear()
    background(storage.multiRemove(FORMER_KEYS), 'forget the last session')
  },
  clearLoginPlanChannel: () => background(storage.removeItem(LOGIN_PLAN_CHANNEL), 'forget the campaign'),
}
