import { Emitter } from '../../src/core/Emitter'
import type { Permission, PermissionState, Permissions } from '../../src/native/permissions'
import { isAndroid } from '../phone/address'
import { askToAllow, type Wish } from './askToAllow'
import { storage } from './storage'

/** As the system's settings remember it. */
const key = (permission: Permission) => `permission:${permission}`

const NEEDS: Record<Permission, Wish> = {
  camera: 'camera',
  photos: 'photos',
  location: 'location',
  bluetoothScan: 'devices',
  bluetoothConnect: 'devices',
}

async function check(permission: Permission): Promise<PermissionState> {
  if (!isAndroid && permission.startsWith('bluetooth')) return 'unavailable'
  return ((await storage.getItem(key(permission))) as PermissionState | null) ?? 'denied'
}

async function ask(permission: Permission): Promise<PermissionState> {
  const answer = (await askToAllow(NEEDS[permission])) ? 'granted' : 'blocked'
  await storage.setItem(key(permission), answer)
  return answer
}

/** A refusal was taken back. */
export const permissionEvents = new Emitter<{ allowed: [permission: Permission] }>()

/** The system's settings, where that is done. False when there is no refusal. */
export async function openPermissionSettings(): Promise<boolean> {
  let hasRefusals = false
  for (const permission of Object.keys(NEEDS) as Permission[]) {
    if ((await check(permission)) !== 'blocked') continue
    hasRefusals = true
    if ((await ask(permission)) === 'granted') permissionEvents.emit('allowed', permission)
  }
  return hasRefusals
}

export const permissions: Permissions = {
  check,
  async request(permission) {
    const state = await check(permission)
    return state !== 'denied' || typeof document === 'undefined' ? state : ask(permission)
  },
}
