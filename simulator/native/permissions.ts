import { Emitter } from '../../src/core/Emitter'
import type { Permission, PermissionState, Permissions } from '../../src/native/permissions'
import { androidVersion, isAndroid } from '../phone/address'
import { askToAllow, type Permit, type Wish } from './askToAllow'
import { phoneStorage } from './files/storage'

const NEEDS: Record<Permission, Wish> = {
  camera: 'camera',
  photos: 'photos',
  savePhotos: 'photos',
  location: 'location',
  bluetoothScan: 'devices',
  bluetoothConnect: 'devices',
}

/** As the system's settings remember it; those for Bluetooth are one there. */
const key = (permission: Permission) => `permission:${permission.replace(/^bluetooth.*/, 'bluetooth')}`

/** Allowed only this time: the next start knows nothing of it. */
const forNow = new Set<string>()

const STATES: Record<Permit, PermissionState> = {
  refused: 'blocked',
  // Whoever needs the exact place has no permission; the system asks once more whether it may be told.
  roughly: 'denied',
  once: 'granted',
  allowed: 'granted',
}

async function stored(permission: Permission): Promise<PermissionState> {
  if (forNow.has(key(permission))) return 'granted'
  return ((await phoneStorage.getItem(key(permission))) as PermissionState | null) ?? 'denied'
}

async function check(permission: Permission): Promise<PermissionState> {
  const hasQuestion = isAndroid && androidVersion >= 31
  if (permission.startsWith('bluetooth') && !hasQuestion) return 'unavailable'
  const state = await stored(permission)
  // Android tells only whether it is granted; that it won't ask again comes as the answer to a request.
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

/** Some of an iPhone's modules ask as soon as they are used, without being told to. */
const mayUse = async (permission: Permission): Promise<boolean> =>
  typeof document === 'undefined' ||
  (await (isAndroid ? stored(permission) : askOnce(permission))) === 'granted'

export const mayUseBluetooth = async (): Promise<boolean> => isAndroid || mayUse('bluetoothScan')
export const mayUseLocation = (): Promise<boolean> => mayUse('location')

/** A refusal was taken back. */
export const permissionEvents = new Emitter<{ allowed: [permission: Permission] }>()

/** The system's settings, where that is done. False when there is nothing to take back. */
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
