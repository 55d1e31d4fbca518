import { background } from '../../core/background'
import { storage } from '../../native/files/storage'
import { type StoredKey, storedKeys } from '../../native/files/storedKeys'
import { DeviceStore } from '../devices/DeviceStore'

/** Holds the campaign under which the user signs in: a screen that is opened with a `planChannel` stores it here. */
export const LOGIN_PLAN_CHANNEL = 'login_plan_Channel'

/** What the phone remembers of a login beside the session itself. */
export const LoginFlags = {
  /** The session has ended. */
  clear() {
    DeviceStore.clear()
    LoginFlags.removeFormer()
  },
  /** What earlier versions stored about a session. */
  removeFormer() {
    const keys = Object.keys(storedKeys.former) as StoredKey[]
    background(storage.multiRemove(keys), 'remove what earlier versions stored')
  },
  clearLoginPlanChannel: () => background(storage.removeItem(LOGIN_PLAN_CHANNEL), 'forget the campaign'),
}
