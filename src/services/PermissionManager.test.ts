import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { storage } from '../native/files/storage'
import type { Permission, PermissionState } from '../native/permissions'
import { PermissionDesk } from './PermissionManager'

const platform = vi.hoisted(() => ({ OS: 'android', isAndroid: true, isIOS: false, systemVersion: 34 }))
vi.mock('../native/platform', () => platform)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  Object.assign(platform, { isAndroid: true, systemVersion: 34 })
})

/** A fake phone whose user answers as given, and a record of the dialogs that were shown. */
function phone(
  states: Partial<Record<Permission, PermissionState>>,
  answers: Partial<Record<Permission, PermissionState>> = {},
) {
  const seen: string[] = []
  const desk = new PermissionDesk({
    check: async permission => states[permission] ?? 'denied',
    request: async permission => {
      seen.push(`? ${permission}`)
      return answers[permission] ?? 'denied'
    },
  })
  desk.setDialogs({
    showPurpose: ({ title }) => {
      seen.push(title)
      return () => seen.push('closed')
    },
    showSettingsAlert: message => seen.push(message),
  })
  const ask = async (question: (desk: PermissionDesk) => Promise<boolean>) => {
    const answer = await question(desk)
    vi.advanceTimersByTime(100)
    return [answer, ...seen.splice(0)]
  }
  return { ask, states }
}

const CAMERA_REFUSED = expect.stringContaining('相机')

test('Android asks once, with its purpose above; a refusal then leads to the settings', async () => {
  const { ask, states } = phone({})
  const camera = (desk: PermissionDesk) => desk.checkPermission('camera', true)
  expect(await ask(camera)).toEqual([false, '相机权限使用说明', '? camera', 'closed', CAMERA_REFUSED])
  expect(await storage.getItem('android.permission.CAMERA')).toBe('1')
  expect(await ask(camera)).toEqual([false, CAMERA_REFUSED])
  states.camera = 'granted'
  expect(await ask(camera)).toEqual([true])
})

test('who allowed it only this time is asked again the next day', async () => {
  const { ask, states } = phone({}, { camera: 'granted' })
  const asked = [true, '相机权限使用说明', '? camera', 'closed']
  const camera = () => ask(desk => desk.checkPermission('camera', true))
  expect(await camera()).toEqual(asked)
  states.camera = 'denied'
  expect(await camera()).toEqual(asked)
})

test('iOS asks every time, and the alert speaks of no banner that was never there', async () => {
  platform.isAndroid = false
  const { ask } = phone({})
  const save = () => ask(desk => desk.checkMediaSavePermission())
  const refused = [false, '? savePhotos', '我们需要获取相应权限，否则您将无法正常使用。']
  expect([await save(), await save()]).toEqual([refused, refused])
})

test('the oldest Androids ask before something goes into the gallery, newer ones don’t', async () => {
  const { ask } = phone({}, { savePhotos: 'granted' })
  const save = () => ask(desk => desk.checkMediaSavePermission())
  expect(await save()).toEqual([true])
  platform.systemVersion = 28
  expect(await save()).toEqual([true, '存储权限使用说明', '? savePhotos', 'closed'])
})

test('the first refusal of several ends the questions', async () => {
  const { ask } = phone({ bluetoothScan: 'granted' })
  const answer = await ask(desk => desk.checkMultiplePermission(['bluetoothScan', 'location', 'camera']))
  expect(answer).toEqual([false, '位置权限使用说明', '? location', 'closed', expect.stringContaining('位置')])
})

test.each<[string, PermissionState, PermissionState, unknown[]]>([
  ['granted when asked', 'denied', 'granted', [true, '? location', '? bluetoothScan', '? bluetoothConnect']],
  ['blocked', 'blocked', 'granted', [false, '? location', expect.stringContaining('附近的设备')]],
])('devices nearby, with the place refused: %s', async (_case, state, answer, seen) => {
  const { ask } = phone(
    { bluetoothScan: state, bluetoothConnect: state },
    { bluetoothScan: answer, bluetoothConnect: answer },
  )
  expect(await ask(desk => desk.requestBluetoothPermission())).toEqual(seen)
})

test.each<[PermissionState, unknown[]]>([
  ['granted', [true, '? location']],
  ['denied', [false, '? location', expect.stringContaining('位置')]],
])('an older Android finds devices only with the place: %s', async (location, seen) => {
  platform.systemVersion = 30
  const older = { bluetoothScan: 'unavailable', bluetoothConnect: 'unavailable' } as const
  const { ask } = phone(older, { location })
  expect(await ask(desk => desk.requestBluetoothPermission())).toEqual(seen)
})
