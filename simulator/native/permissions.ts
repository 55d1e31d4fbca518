import { Emitter } from '../../src/core/Emitter'
import type { Permission, PermissionState, Permissions } from '../../src/native/permissions'
import { androidVersion, isAndroid } from '../phone/address'
import { askToAllow, type Permit, type Wish } from './askToAllow'
import { phoneStorage } from './files/storage'

const NEEDS: Record<Permission, Wish> = {
  camera: 'camera',
  photos: 'photos',
  savePhotos: 'savePhotos',
  location: 'location',
  bluetoothScan: 'devices',
  bluetoothConnect: 'devices',
}

/** Storage key of a permission. Both Bluetooth permissions are one in the system's settings. */
const key = (permission: Permission) => `permission:${permission.replace(/^bluetooth.*/, 'bluetooth')}`

/** Permissions that were granted "only this time": not stored. */
const forNow = new Set<string>()

const STATES: Record<Permit, PermissionState> = {
  refused: 'blocked',
  // The app needs the exact location: counts as not granted, and can be requested again.
  roughly: 'denied',
  once: 'granted',
  allowed: 'granted',
}

async function stored(permission: Permission): Promise<PermissionState> {
  if (forNow.has(key(permission))) return 'granted'
  // On iPhones, an app that sees all photos may also add to them.
  if (permission === 'savePhotos' && !isAndroid && (await stored('photos')) === 'granted') return 'granted'
  return ((await phoneStorage.getItem(key(permission))) as PermissionState | null) ?? 'denied'
}

async function check(permission: Permission): Promise<PermissionState> {
  const hasQuestion = isAndroid && androidVersion >= 31
  if (permission.startsWith('bluetooth') && !hasQuestion) return 'unavailable'
  const state = await stored(permission)
  // Android doesn't report "blocked" here, only as the answer to a request.
  return isAndroid && state === 'blocked' ? 'denied' : state
}

async function ask(permission: Permission): Promise<PermissionState> {
  const permit = await askToAllow(NEEDS[permission])
  const state = STATES[permit]
  if (permit === 'once') forNow.add(key(permission))
  else await phoneStorage.setItem(key(permission), state)
  return state
}

const askOnce = async (permission: Permission): Promise<PermissionState> => {
  const state = await stored(permission)
  return state !== 'denied' || typeof document === 'undefined' ? state : ask(permission)
}

/** On iOS, some native modules request their permission on first use. */
const mayUse = async (permission: Permission): Promise<boolean> =>
  typeof document === 'undefined' ||
  (await (isAndroid ? stored(permission) : askOnce(permission))) === 'granted'

export const mayUseBluetooth = async (): Promise<boolean> => isAndroid || mayUse('bluetoothScan')
export const mayUseLocation = (): Promise<boolean> => mayUse('location')

/** Fires when the user grants a permission in the system's settings. */
export const permissionEvents = new Emitter<{ allowed: [permission: Permission] }>()

/** Opens the system's settings: asks again for each refused permission. Returns false if there is none. */
export async function openPermissionSettings(): Promise<boolean> {
  let hasRefusals = false
  for (const permission of Object.keys(NEEDS) as Permission[]) {
    if (permission === 'bluetoothConnect' || forNow.has(key(permission))) continue
    const state = await phoneStorage.getItem(key(permission))
    if (!state || state === 'granted') continue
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
