import { background } from '../../core/background'
import { storage } from '../../native/files/storage'
import { type StoredKey, storedKeys } from '../../native/files/storedKeys'
import { DeviceStore } from '../devices/DeviceStore'

/**
 * Storage key of the marketing campaign that brought the user. Screens opened with a `planChannel` write it; a login
 * deletes it.
 */
export const LOGIN_PLAN_CHANNEL = 'login_plan_Channel'

/** Stored values that belong to a login but not to the session itself. */
export const LoginFlags = {
  /** Called when a session ends. */
  clear() {
    DeviceStore.clear()
    LoginFlags.removeFormer()
  },
  /** Deletes session values written by earlier app versions. */
  removeFormer() {
    const keys = Object.keys(storedKeys.former) as StoredKey[]
    background(storage.multiRemove(keys), 'remove what earlier versions stored')
  },
  clearLoginPlanChannel: () => background(storage.removeItem(LOGIN_PLAN_CHANNEL), 'forget the campaign'),
}
