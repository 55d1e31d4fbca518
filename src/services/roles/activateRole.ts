import { when } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { type Id, sameId } from '../../core/ids'
import { SECOND } from '../../core/time'
import { UserCenter } from '../account/UserCenter'
import { DeviceListService } from '../devices/DeviceListService'
import { ApiClient } from '../requests/ApiClient'
import { getErrorMsg, toastError } from '../Toast'

/** Results of `bindRole` that mean success: 1 bound now, 2 bound before. */
const BOUND = [1, 2]
/** The server's message while the device is switched off or offline; this failure has no code of its own. */
const DEVICE_ASLEEP = '设备开机且联网后再激活角色'
/** Longest wait for the phone after a sign-in: the server mostly takes seconds to bind it to the user. */
const BINDING_TIMEOUT = 10 * SECOND

const post = <Data>(path: string, params: object, signal?: AbortSignal) =>
  ApiClient.mutate<Data>(path, { ...params }, { signal })

/** Adds a role to one of the user's devices. Resolves with whether the server confirms it. */
export async function bindRole(toySn: string, roleId: Id, signal?: AbortSignal): Promise<boolean> {
  const { data } = await post<{ result?: unknown }>('/api/user/bindRole', { toySn, roleId }, signal)
  return BOUND.includes(Number(data?.result))
}

/** Makes one of a device's roles the active one. */
export const activateRole = (
  order: { userToyId: Id; activateRoleId: Id; guest?: false },
  signal?: AbortSignal,
): Promise<unknown> => post('/api/user/userToyDevice/activate', { ...order, params_encrypt: true }, signal)

/** Like `activateRole` for guests, whose only device is the phone. Needs no `bindRole`. */
export const activateForGuest = (
  order: { userId: Id | null; userToyId: Id; activateRoleId: Id },
  signal?: AbortSignal,
): Promise<unknown> =>
  post('/api/user/userToyDevice/activateForGuest', { ...order, guest: true, params_encrypt: true }, signal)

/** False while the phone is still its guest's: the server then refuses to activate a role. */
const isPhoneBound = () => sameId(DeviceListService.getVirtualDevice().userId, UserCenter.userId())

/** Resolves once a role can be activated on the phone, after ten seconds at the latest. */
export const untilBound = () => when(isPhoneBound, { timeout: BINDING_TIMEOUT }).catch(() => {})

/** Activates a role on the phone. Shows a toast after a failure. */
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
