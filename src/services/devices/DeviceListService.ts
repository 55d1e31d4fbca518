import { observable, runInAction } from 'mobx'
import { appEvents } from '../../core/AppEvents'
import { sameId } from '../../core/ids'
import { nameOr } from '../../core/nameOr'
import { t } from '../../i18n/KeyedI18n'
import { untilReplicated } from '../RecentWrite'
import { ApiClient } from '../requests/ApiClient'
import { dataOrToast } from '../requests/dataOrToast'
import { verifyOnFailure } from '../requests/verifyOnFailure'

/** A device bound to the user: a badge, a computer, or the phone itself. Times are UTC, "YYYY-MM-DD HH:mm:ss". */
export interface UserToyDevice {
  /** Serial number; begins with "VPC" for a computer, with "VAPP" for a phone. */
  toySn: string
  /** Id of the user's binding to the device. */
  userToyId: number | string
  id: number | string
  /** Given by the user; may be empty. */
  name?: string
  /** "virtual_app" for a phone, "virtual_pc" for a computer, anything else for a badge. */
  flag?: string
  isLost?: boolean
  createdTime?: string
  /** "openclaw" if an outside AI agent drives the device. */
  aiMode?: 'cloud' | 'openclaw'
  aiToken?: string
  /** "online" if that agent is connected. */
  clawStatus?: string
  lastLoginTime?: string
  lastLoginAt?: string
  recentLoginTime?: string
  updatedTime?: string
}

/** Returns the name to show, also for a device without one. */
export const nameOfDevice = (name: string | undefined) =>
  nameOr(name, t('deviceSelectActionSheet.text.unnamed_device'))

/** For places that have only the serial number; `UserToyDevice` has a `flag`. */
export const isComputer = (toySn: string) => toySn.startsWith('VPC')

/** The phone as a device: the chat socket and roles are bound to it. */
interface VirtualDevice {
  /** Id of this installation, with which the phone authenticates. */
  clientId: string
  toySn: string
  /** Sent to the chat socket as `device-id`. */
  macId: string
  bound: boolean
  userId: number | string | null
  userToyId: number | string
  /** Role to start with if the user has selected none. */
  defaultRoleId: number | string | null
}

const NO_DEVICE: VirtualDevice = {
  clientId: '',
  toySn: '',
  macId: '',
  bound: false,
  userId: null,
  userToyId: '',
  defaultRoleId: null,
}

/** The user's devices, which are requested anew each time, and the record of the phone's own one. */
export class UserDevices {
  readonly #api: Pick<typeof ApiClient, 'query'>
  readonly #virtualDevice = observable.box(NO_DEVICE, { deep: false })

  constructor(api: Pick<typeof ApiClient, 'query'>) {
    this.#api = api
  }

  /** Returns all devices, the phone included. */
  async getDevices(): Promise<UserToyDevice[]> {
    const { data } = await this.#api.query<{ dataList?: UserToyDevice[] }>(
      '/api/user/userToyDevice/queryList',
      { params_encrypt: true },
    )
    return Array.isArray(data?.dataList) ? data.dataList : []
  }

  /** Returns badges and computers, without phones. */
  getTolviList = async (): Promise<UserToyDevice[]> =>
    (await this.getDevices()).filter(({ flag }) => flag !== 'virtual_app')

  /** Replaces the whole record after each authentication; missing fields return to their defaults. */
  setVirtualDevice(device?: Partial<{ [Field in keyof VirtualDevice]: VirtualDevice[Field] | null }> | null) {
    const known = {
      clientId: device?.clientId ?? '',
      toySn: device?.toySn ?? '',
      macId: device?.macId ?? '',
      bound: Boolean(device?.bound),
      userId: device?.userId ?? null,
      userToyId: device?.userToyId ?? '',
      defaultRoleId: device?.defaultRoleId ?? null,
    }
    runInAction(() => this.#virtualDevice.set(known))
  }

  getVirtualDevice = (): Readonly<VirtualDevice> => this.#virtualDevice.get()
  /** Empty after a start until the session has set it: requests that need it use `ownToySn`. */
  getVirtualToySn = (): string => this.#virtualDevice.get().toySn
  isPhoneKnown = (): boolean => this.getVirtualToySn() !== ''
  getVirtualUserToyId = (): number | string => this.#virtualDevice.get().userToyId
}

export const DeviceListService = new UserDevices(ApiClient)

/**
 * Lists load again after the event. It is repeated, without `device`, once the servers know of the change: the first
 * answers may be stale.
 */
export function tellChange(
  event: 'EVENT_TOLVI_BIND' | 'EVENT_TOLVI_UNBIND' | 'TOLVI_NAME_CHANGED',
  isKnown: () => Promise<boolean>,
  device?: { toySn: string },
) {
  appEvents.emit(event, device)
  void untilReplicated(isKnown).then(() => appEvents.emit(event))
}

/** Resolves with whether the name was saved. On failure shows a toast. */
export async function renameDevice(userToyId: number | string, name: string): Promise<boolean> {
  const params = { userToyId, name, params_encrypt: true }
  const isRenamed = async () =>
    (await DeviceListService.getDevices()).some(one => sameId(one.userToyId, userToyId) && one.name === name)
  const request = ApiClient.mutate('/api/user/userToyDevice/update', params)
  if (!(await dataOrToast(verifyOnFailure(request, isRenamed, name)))) return false
  tellChange('TOLVI_NAME_CHANGED', isRenamed)
  return true
}
