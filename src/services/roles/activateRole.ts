import { appEvents } from '../../core/AppEvents'
import type { Id } from '../../core/ids'
import { DeviceListService } from '../devices/DeviceListService'
import { ApiClient } from '../requests/ApiClient'
import { getErrorMsg, toastError } from '../Toast'

/** What the server says of a role that was put on a device: it is there now, or was before. */
const BOUND = [1, 2]
/** The server's words for a device that sleeps: nothing can be activated before it wakes. */
const DEVICE_ASLEEP = '设备开机且联网后再激活角色'

const post = <Data>(path: string, params: object, signal?: AbortSignal) =>
  ApiClient.doPostRequest<Data>(path, { ...params }, undefined, signal)

/** Puts a role on one of the user's devices. False when the server doesn't say that it's there. */
export async function bindRole(toySn: string, roleId: Id, signal?: AbortSignal): Promise<boolean> {
  const { data } = await post<{ result?: unknown }>('/api/user/bindRole', { toySn, roleId }, signal)
  return BOUND.includes(Number(data?.result))
}

/** Of the roles on a device, this is the one that it speaks for from now on. */
export const activateRole = (
  order: { userToyId: Id; activateRoleId: Id; guest?: false },
  signal?: AbortSignal,
): Promise<unknown> => post('/api/user/userToyDevice/activate', { ...order, params_encrypt: true }, signal)

/** A guest has no device but the phone, where no role has to be put first. */
export const activateForGuest = (
  order: { userId: Id | null; userToyId: Id; activateRoleId: Id },
  signal?: AbortSignal,
): Promise<unknown> =>
  post('/api/user/userToyDevice/activateForGuest', { ...order, guest: true, params_encrypt: true }, signal)

/** The same as `activateRole` on the phone itself, for a role's own pages. A failure has been told. */
export async function activateOnPhone(activateRoleId: Id): Promise<'active' | 'asleep' | 'failed'> {
  try {
    await activateRole({ userToyId: DeviceListService.getVirtualUserToyId(), activateRoleId })
    appEvents.emit('ROLE_BIND_STATE_CHANGED', activateRoleId)
    return 'active'
  } catch (error) {
    toastError(error)
    return getErrorMsg(error) === DEVICE_ASLEEP ? 'asleep' : 'failed'
  }
}
