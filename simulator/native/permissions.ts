import type { Permission, PermissionState, Permissions } from '../../src/native/permissions'
import { isAndroid } from '../phone/address'
import { askToAllow } from '../phone/askUser'
import { storage } from './storage'

/** As the system's settings remember it. */
const key = (permission: Permission) => `permission:${permission}`

const NEEDS: Record<Permission, string> = {
  camera: 'use the camera',
  photos: 'see your photos',
  location: 'see where you are',
  bluetoothScan: 'find devices nearby',
  bluetoothConnect: 'connect to devices nearby',
}

async function check(permission: Permission): Promise<PermissionState> {
  if (!isAndroid && permission.startsWith('bluetooth')) return 'unavailable'
  return ((await storage.getItem(key(permission))) as PermissionState | null) ?? 'denied'
}

export const permissions: Permissions = {
  check,
  async request(permission) {
    const state = await check(permission)
    if (state !== 'denied' || typeof document === 'undefined') return state
    const answer = (await askToAllow(NEEDS[permission])) ? 'granted' : 'blocked'
    await storage.setItem(key(permission), answer)
    return answer
  },
}
