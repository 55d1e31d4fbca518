import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { FitStr } from '../i18n/SourceTextI18n'
import type { Res } from '../look/Res'
import { androidPermission } from '../native/androidPermission'
import { storage } from '../native/files/storage'
import { type Permission, type PermissionState, type Permissions, permissions } from '../native/permissions'
import { isAndroid, systemVersion } from '../native/platform'

const log = createLog('PermissionManager')

/** Source texts that explain a permission: above Android's own dialog, and after a refusal. */
interface PermissionPurpose {
  icon: keyof typeof Res.icon
  title: string
  description: string
  refusal: string
}

const STORAGE: PermissionPurpose = {
  icon: 'pmsStorage',
  title: '存储权限使用说明',
  description: '访问相册为您提供更换头像服务',
  refusal: '我们需要您的存储/媒体权限，否则无法访问相册进行头像更换服务',
}

const PURPOSES: Record<Permission, PermissionPurpose> = {
  location: {
    icon: 'pmsLocation',
    title: '位置权限使用说明',
    description: '根据您的位置信息为您搜索附近的玩偶设备',
    refusal: '我们需要您的位置权限，否则无法为您搜索附近的玩偶设备',
  },
  photos:
    systemVersion >= 33
      ? { ...STORAGE, refusal: '我们需要您的存储权限，否则无法访问相册进行头像更换服务' }
      : STORAGE,
  savePhotos: STORAGE,
  camera: {
    icon: 'pmsTakePhoto',
    title: '相机权限使用说明',
    description: '打开相机拍照为您提供扫码、更换头像服务',
    refusal: '我们需要您的相机权限，否则无法打开相机拍照进行头像更换服务',
  },
  bluetoothScan: {
    icon: 'pmsStorage',
    title: '蓝牙权限使用说明',
    description: '获取蓝牙权限为您搜索周边可用的玩偶设备',
    refusal: '我们需要蓝牙权限，否则无法搜索周边的蓝牙设备',
  },
  bluetoothConnect: {
    icon: 'pmsStorage',
    title: '蓝牙连接权限使用说明',
    description: '获取蓝牙链接权限为您连接玩偶设备',
    refusal: '我们需要蓝牙链接权限，否则无法连接周边的蓝牙设备',
  },
}

/** Shorter than on Android: the iOS dialog has already explained the purpose. */
const REFUSED = '我们需要获取相应权限，否则您将无法正常使用。'
const NEARBY_REFUSED = '我们需要获取【附近的设备】权限，否则您将无法正常使用。'

/** Dialogs around the system's permission requests. Services can't import dialogs, so `main.ts` passes them in. */
export interface PermissionDialogs {
  /**
   * Explains a permission at the top of the screen (`PrivacyTopDialog`). Returns the function that closes the
   * explanation.
   */
  showPurpose(purpose: PermissionPurpose): () => void
  /** Explains why a permission is needed, with a button for the system settings (`MessageModal`). */
  showSettingsAlert(message: string, onClose?: () => void): void
}

const isUsable = (state: PermissionState) => state === 'granted' || state === 'unavailable'

/** In milliseconds. Lets the previous dialog close first. */
const ALERT_DELAY = 100

/**
 * Requests permissions for features; each method resolves with whether the feature can be used. After a refusal on
 * Android, the app doesn't request again but refers to the system settings. A permission that has expired, such as one
 * for "only this time", is requested again.
 */
export class PermissionDesk {
  readonly #permissions: Permissions
  #dialogs?: PermissionDialogs

  constructor(system: Permissions) {
    this.#permissions = system
  }

  setDialogs(dialogs: PermissionDialogs) {
    this.#dialogs = dialogs
  }

  /** @param showSettings after a refusal, explain why the permission is needed and offer the system settings */
  async checkPermission(permission: Permission, showSettings = false): Promise<boolean> {
    const state = await this.#permissions.check(permission)
    if (isUsable(state)) return true
    const isGranted = isAndroid ? await this.#askOnce(permission) : await this.#request(permission)
    if (!isGranted && showSettings) this.openSettingAlert(isAndroid ? PURPOSES[permission].refusal : REFUSED)
    return isGranted
  }

  /** Requests one permission after the other, and stops at the first refusal. */
  async checkMultiplePermission(list: Permission[]): Promise<boolean> {
    for (const permission of list) if (!(await this.checkPermission(permission, true))) return false
    return true
  }

  /** Permission to save pictures and videos to the gallery. */
  async checkMediaSavePermission(): Promise<boolean> {
    return (isAndroid && systemVersion >= 29) || this.checkPermission('savePhotos', true)
  }

  /** Shows no explanation: the screens that need the location have their own. */
  async checkLocationPermission(): Promise<boolean> {
    return (await this.#permissions.check('location')) === 'granted' || this.#request('location')
  }

  /** Permission to search for Bluetooth devices. */
  async requestBluetoothPermission(): Promise<boolean> {
    if (!isAndroid) return true
    // The search needs the location only before Android 12 (API 31). It is requested on later versions too, because
    // reading Wi-Fi names needs it.
    if (!(await this.#request('location')) && systemVersion < 31) {
      this.openSettingAlert(PURPOSES.location.refusal)
      return false
    }
    for (const permission of ['bluetoothScan', 'bluetoothConnect'] as const) {
      const state = await this.#permissions.check(permission)
      if (isUsable(state)) continue
      if (state === 'denied' && (await this.#request(permission))) continue
      this.openSettingAlert(NEARBY_REFUSED)
      return false
    }
    return true
  }

  /**
   * Explains a missing permission and offers the system settings. Also used after pickers that request permissions
   * themselves.
   */
  openSettingAlert = (message: string, onClose?: () => void): void => {
    new Scope().after(ALERT_DELAY, () => this.#dialogs?.showSettingsAlert(FitStr(message), onClose))
  }

  #request = async (permission: Permission): Promise<boolean> =>
    isUsable(await this.#permissions.request(permission))

  async #askOnce(permission: Permission): Promise<boolean> {
    const name = androidPermission(permission)
    try {
      if ((await storage.getItem(name)) === '1') return false
    } catch (error) {
      log.warn('could not read whether it was asked for', { name, error })
    }
    const closePurpose = this.#dialogs?.showPurpose(PURPOSES[permission])
    try {
      const isGranted = await this.#request(permission)
      if (!isGranted)
        storage.setItem(name, '1').catch(error => log.warn('could not remember the refusal', { name, error }))
      return isGranted
    } finally {
      closePurpose?.()
    }
  }
}

export const PermissionManager = new PermissionDesk(permissions)
export const { openSettingAlert } = PermissionManager
