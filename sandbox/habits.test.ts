import { beforeEach, expect, test, vi } from 'vitest'
import { HABITS, type Habit } from './habits'
import { Sandbox } from './Sandbox'
import { Phone } from './testing/Phone'
import { tinyWorld } from './testing/tinyWorld'

beforeEach(() => void vi.useFakeTimers())

/** Returns all that a phone receives, and when: a scene, a reply, and a role's page. */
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
  all.push(await phone.ask('/api/character/appCharacterDetail', { characterNo: 'C101' }))
  // Without what is random.
  return JSON.stringify(all).replace(/Signature=\w+|[\da-f-]{32,}|\d+-[\da-f]{10}/g, '')
}

test.each(['none', ...HABITS])('phones notice it when the servers have this habit: %s', async name => {
  const habits = HABITS.filter(habit => habit === name)
  const isUsual = (await received()) === (await received(...habits))
  expect(isUsual).toBe(!habits.length)
})
