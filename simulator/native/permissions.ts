import { Emitter } from '../../src/core/Emitter'
import type { Permission, PermissionState, Permissions } from '../../src/native/permissions'
import { isAndroid } from '../phone/address'
import { askToAllow, type Wish } from './askToAllow'
import { storage } from './files/storage'

/** As the system's settings remember it; those for Bluetooth are one there. */
const key = (permission: Permission) => `permission:${permission.replace(/^bluetooth.*/, 'bluetooth')}`

const NEEDS: Record<Permission, Wish> = {
  camera: 'camera',
  photos: 'photos',
  location: 'location',
  bluetoothScan: 'devices',
  bluetoothConnect: 'devices',
}

const stored = async (permission: Permission) =>
  ((await storage.getItem(key(permission))) as PermissionState | null) ?? 'denied'

const check = async (permission: Permission): Promise<PermissionState> =>
  !isAndroid && permission.startsWith('bluetooth') ? 'unavailable' : stored(permission)

async function ask(permission: Permission): Promise<PermissionState> {
  const answer = (await askToAllow(NEEDS[permission])) ? 'granted' : 'blocked'
  await storage.setItem(key(permission), answer)
  return answer
}

const askOnce = async (permission: Permission): Promise<PermissionState> => {
  const state = await stored(permission)
  return state !== 'denied' || typeof document === 'undefined' ? state : ask(permission)
}

/** iPhones ask as soon as an app uses Bluetooth, without being told to. */
export const mayUseBluetooth = async (): Promise<boolean> =>
  isAndroid || typeof document === 'undefined' || (await askOnce('bluetoothScan')) === 'granted'

/** A refusal was taken back. */
export const permissionEvents = new Emitter<{ allowed: [permission: Permission] }>()

/** The system's settings, where that is done. False when there is no refusal. */
export async function openPermissionSettings(): Promise<boolean> {
  let hasRefusals = false
  for (const permission of Object.keys(NEEDS) as Permission[]) {
    if (permission === 'bluetoothConnect' || (await stored(permission)) !== 'blocked') continue
    hasRefusals = true
    if ((await ask(permission)) === 'granted') permissionEvents.emit('allowed', permission)
  }
  return hasRefusals
}

export const permissions: Permissions = {
  check,
  request: async permission =>
    (await check(permission)) === 'unavailable' ? 'unavailable' : askOnce(permission),
}
