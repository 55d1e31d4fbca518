import { appEvents } from '../../core/AppEvents'
import { t } from '../../i18n/KeyedI18n'
import { ApiClient } from '../requests/ApiClient'

/**
 * A device bound to the user, as the server lists it: a badge, a computer, or this phone. Times are UTC,
 * "YYYY-MM-DD HH:mm:ss".
 */
export interface UserToyDevice {
  /** The serial number: a computer's begins with "VPC", the phone's own with "VAPP". */
  toySn: string
  /** This user's binding to the device. */
  userToyId: number | string
  id: number | string
  /** As the user named it; may be empty. */
  name?: string
  /** "virtual_app" is the phone itself, "virtual_pc" a computer, anything else a badge. */
  flag?: string
  isLost?: boolean
  createdTime?: string
  /** "openclaw" when an outside agent drives the device. */
  aiMode?: 'cloud' | 'openclaw'
  aiToken?: string
  /** "online" when that agent is connected. */
  clawStatus?: string
  lastLoginTime?: string
  lastLoginAt?: string
  recentLoginTime?: string
  updatedTime?: string
}

/** What a device is called, also when nobody has named it yet. */
export const nameOfDevice = (name: string | undefined) =>
  name || t('deviceSelectActionSheet.text.unnamed_device')

/** For who knows no more of a device than its serial number. */
export const isComputer = (toySn: string) => toySn.startsWith('VPC')

/** The phone as a device of its own: the chat runs over it. */
interface VirtualDevice {
  /** Belongs to this installation; the phone proves itself with it. */
  clientId: string
  toySn: string
  /** What the chat socket calls the device. */
  macId: string
  bound: boolean
  userId: number | string | null
  userToyId: number | string
  /** The role to begin with when the user has chosen none. */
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

/** The user's devices, asked from the server each time, and the phone's own one. */
export class UserDevices {
  readonly #api: Pick<typeof ApiClient, 'doPostRequest'>
  #virtualDevice = NO_DEVICE

  constructor(api: Pick<typeof ApiClient, 'doPostRequest'>) {
    this.#api = api
  }

  /** All of them, the phone itself too. */
  async getDevices(): Promise<UserToyDevice[]> {
    const { data } = await this.#api.doPostRequest<{ dataList?: UserToyDevice[] }>(
      '/api/user/userToyDevice/queryList',
      { params_encrypt: true },
    )
    return Array.isArray(data?.dataList) ? data.dataList : []
  }

  /** Without the phone itself. */
  getTolviList = async (): Promise<UserToyDevice[]> =>
    (await this.getDevices()).filter(({ flag }) => flag !== 'virtual_app')

  /** Replaces the whole record after each authentication; what the server leaves out is unknown again. */
  setVirtualDevice(device?: Partial<{ [Field in keyof VirtualDevice]: VirtualDevice[Field] | null }> | null) {
    this.#virtualDevice = {
      clientId: device?.clientId ?? '',
      toySn: device?.toySn ?? '',
      macId: device?.macId ?? '',
      bound: Boolean(device?.bound),
      userId: device?.userId ?? null,
      userToyId: device?.userToyId ?? '',
      defaultRoleId: device?.defaultRoleId ?? null,
    }
  }

  getVirtualDevice = (): Readonly<VirtualDevice> => this.#virtualDevice
  getVirtualToySn = (): string => this.#virtualDevice.toySn
  getVirtualUserToyId = (): number | string => this.#virtualDevice.userToyId
}

export const DeviceListService = new UserDevices(ApiClient)

/** Resolves with whether it has its new name; a refusal was told. */
export async function renameDevice(userToyId: number | string, name: string): Promise<boolean> {
  const params = { userToyId, name, params_encrypt: true }
  const answer = await ApiClient.commonPost('/api/user/userToyDevice/update', params)
  if (answer) appEvents.emit('TOLVI_NAME_CHANGED')
  return answer !== undefined
}
