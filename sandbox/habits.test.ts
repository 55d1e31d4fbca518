import { beforeEach, expect, test, vi } from 'vitest'
import { HOUR } from '../src/core/time'
import { HABITS, type Habit } from './habits'
import { prices } from './prices'
import { Sandbox } from './Sandbox'
import { Phone } from './testing/Phone'
import { tinyWorld } from './testing/tinyWorld'

beforeEach(() => void vi.useFakeTimers())

/** Returns all that a phone receives, and when: a scene, a reply, the page of a role just liked, and her picture later. */
async function received(...habits: Habit[]) {
  vi.setSystemTime(0)
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0.1 })
  sandbox.trouble.habits = habits
  const phone = new Phone(sandbox, { clientId: 'app:1' })
  const all: unknown[] = []
  phone.onFrame = frame => all.push([Date.now(), frame])
  void phone.start()
  await vi.advanceTimersByTimeAsync(5000)
  phone.say('Hello!')
  await vi.advanceTimersByTimeAsync(1000)
  phone.token = sandbox.records.startSession(sandbox.welcome({ isGuest: false }))
  await phone.ask('/api/character/characterLike', { characterNo: 'C101', type: 1 })
  const page = await phone.ask('/api/character/appCharacterDetail', { characterNo: 'C101' })
  await vi.advanceTimersByTimeAsync(HOUR)
  const picture = await sandbox.fetch(page.data.avatarImageUrl)
  all.push(page, picture.status)
  // Without what is random.
  return JSON.stringify(all).replace(/Signature=\w+|sceneUserId":\d+|[\da-f-]{32,}|\d+-[\da-f]{10}/g, '')
}

test.each(['none', ...HABITS])('phones notice it when the servers have this habit: %s', async name => {
  const habits = HABITS.filter(habit => habit === name)
  const isUsual = (await received()) === (await received(...habits))
  expect(isUsual).toBe(!habits.length)
})

test('servers that are behind answer for half a second as before each change, and lose none', async () => {
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  sandbox.trouble.habits = ['behind']
  const phone = new Phone(sandbox)
  const person = sandbox.welcome({ isGuest: false, diamonds: 900, role: 101 })
  phone.token = sandbox.records.startSession(person)
  // Signs the phone in.
  await phone.start()
  await vi.advanceTimersByTimeAsync(500)
  const { toySn, userToyId } = phone.device
  const seen = async () => {
    const ready = phone.next('ready_new')
    phone.ready()
    const { roleInfo, roleList } = await ready
    const { data } = await phone.ask('/api/badge/diamond/show')
    return [roleInfo.activateRoleId, roleList.length, data.diamondCnt]
  }
  expect(await seen()).toEqual([101, 2, 900])
  const order = { toySn, roleId: 103, rolePrice: prices.role, unlockMethod: 'DIAMOND' }
  await phone.ask('/api/badge/role/unlock', order)
  await vi.advanceTimersByTimeAsync(300)
  await phone.ask('/api/user/userToyDevice/activate', { userToyId, activateRoleId: 103 }, { sealed: true })
  expect(await seen()).toEqual([101, 2, 900])
  await vi.advanceTimersByTimeAsync(200)
  expect(await seen()).toEqual([101, 3, 900 - prices.role])
  await vi.advanceTimersByTimeAsync(300)
  expect(await seen()).toEqual([103, 3, 900 - prices.role])
})
