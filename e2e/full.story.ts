import fs from 'node:fs'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Sandbox, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import type { Router } from '../src/navigation/Router'
import type { PhotoTurn } from '../src/page/chat/turn/PhotoTurn'
import type { UserCenter } from '../src/services/account/UserCenter'
import { BarePhone } from './bare/BarePhone'
import { Disk } from './bare/Disk'
import type { OS } from './bare/systemModules'
import { phonesScript } from './phonesScript'
import { readBareAnswer } from './readAnswer'
import { signedIn } from './signedIn'

const FULL = 'The phone’s storage is full. Free some space and try again'

let sandbox: Sandbox
beforeAll(async () => {
  sandbox = await start({ world, port: 0, pace: 0.1 })
})
afterAll(() => sandbox.stop())

/** Starts the app on this disk, and ends it after `use`. */
async function using(system: OS, disk: Disk, use: (phone: BarePhone) => Promise<void>) {
  const phone = new BarePhone(phonesScript(system, sandbox), system, { disk })
  try {
    await use(phone)
    expect(phone.faults).toEqual([])
  } finally {
    phone.end()
  }
}

/** Leaves the app and returns: there is no other way to make room. */
function makeRoom(phone: BarePhone, disk: Disk) {
  phone.emit('appStateDidChange', { app_state: 'background' })
  disk.room = Number.POSITIVE_INFINITY
  phone.emit('appStateDidChange', { app_state: 'active' })
}

/** Resolves once the role's clips are on the disk. */
const hasScene = (disk: Disk) =>
  expect
    .poll(() => [...disk.values.keys()].some(key => key.startsWith('home_scene_push')), { interval: 200 })
    .toBe(true)

test.each(['ios', 'android'] as const)(
  'on a full phone the app starts and says so, and the role answers the message that was begun: %s',
  async system => {
    const disk = new Disk(signedIn(sandbox).stored)
    const text = `Good evening (${system})`
    await using(system, disk, async phone => {
      await hasScene(disk)
      await phone.press('scene')
      await phone.press('chat-text-entry')
      await phone.shown('chat-input')
      phone.tree.send('chat-input', 'topChange', { text, eventCount: 1 })
      phone.emit('appStateDidChange', { app_state: 'background' })
      await expect.poll(() => disk.values.get('chat_photo_break')).toContain(text)
    })
    // Enough for a few lines of the log.
    disk.room = 1000
    await using(system, disk, async phone => {
      await phone.shown('chat-input')
      phone.tree.send('chat-input', 'topSubmitEditing')
      await readBareAnswer(sandbox, phone, text)
      await expect.poll(() => phone.toasts.filter(text => text === FULL)).toHaveLength(1)
      expect(disk.room).toBe(0)
      makeRoom(phone, disk)
      const [log = ''] = fs.globSync(`${disk.folder}/documents/chat_logs/*`)
      const { size } = fs.statSync(log)
      await expect.poll(() => fs.statSync(log).size).toBeGreaterThan(size)
    })
    disk.end()
  },
)

test.each(['ios', 'android'] as const)(
  'without room for a first scene the cover tells why, and goes once there is some: %s',
  async system => {
    const disk = new Disk()
    disk.room = 1000
    await using(system, disk, async phone => {
      await expect.poll(() => phone.tree.textOf('cold-start')).toContain(FULL)
      makeRoom(phone, disk)
      await phone.shown('home-guide')
    })
    disk.end()
  },
)

test.each(['ios', 'android'] as const)(
  'half a recording or picture is never kept, and “finish” works once there is room: %s',
  async system => {
    const disk = new Disk(signedIn(sandbox).stored)
    await using(system, disk, async phone => {
      await phone.shown('scene')
      phone.exported<typeof Router>('Router').gotoPage('VoiceCreatePage')
      await phone.press('mode-record')
      await phone.press('record')
      await phone.shown('record-finish')
      disk.room = 50_000
      await phone.pause(500)
      await phone.press('record-finish')
      // Told once by the app, and once by the screen.
      await expect.poll(() => phone.toasts.filter(text => text === FULL)).toHaveLength(2)
      const recording = `${disk.folder}/documents/record.wav`
      expect(fs.existsSync(recording)).toBe(false)

      disk.room = 50_000
      const before = phone.toasts.length
      const chat = { model: { currentRoleId: 1001 }, device: { getUserId: () => '1' } }
      const photo = new (phone.exported<typeof PhotoTurn>('PhotoTurn'))(chat as never)
      await photo.uploadSelectedChatPhoto({ uri: 'file:///photo.heic', width: 400, height: 400 })
      expect(phone.toasts.slice(before)).toEqual([FULL])
      expect(fs.globSync(`${disk.folder}/caches/ImageManipulator/*`)).toEqual([])

      makeRoom(phone, disk)
      // A press too soon after the last one is ignored.
      await phone.pause(1000)
      await phone.press('record-finish')
      await phone.shown('sample')
      expect(fs.statSync(recording).size).toBeGreaterThan(100_000)
    })
    disk.end()
  },
)

test.each(['ios', 'android'] as const)('who signs out on a full phone stays signed out: %s', async system => {
  const disk = new Disk(signedIn(sandbox).stored)
  await using(system, disk, async phone => {
    await hasScene(disk)
    disk.room = 0
    phone.exported<typeof UserCenter>('UserCenter').logout()
    await expect.poll(() => disk.values.get('user_info_cache_key3')).toBe('{}')
    // The cover's picture is deleted, too.
    phone.faults.length = 0
  })
  await using(system, disk, async phone => {
    await phone.shown('scene')
    expect(phone.exported<typeof UserCenter>('UserCenter').isLogin()).toBe(false)
  })
  disk.end()
})
