import { test } from 'vitest'
import type { Habit } from '../sandbox/habits'
import { SECOND } from '../src/core/time'
import { openStage, type PhoneOptions } from './browser'
import { readAnswer } from './readAnswer'
import { say } from './talking'

const stage = await openStage()

const HOMES: [PhoneOptions, ...Habit[]][] = [
  [{ os: 'ios' }, 'polled', 'unhashed', 'texts', 'hasty'],
  [{ os: 'android', market: 'china' }, 'early', 'twice', '200', 'wordless'],
  [{ os: 'android' }, 'late', 'bare', 'sparse', 'endless', 'eager'],
]

async function talk(options: PhoneOptions, habits: Habit[]) {
  const own = await stage.beside()
  own.sandbox.trouble.habits = habits
  const phone = await own.phoneOf({}, options)
  const { app } = phone
  await app.locator('canvas').waitFor()
  // Takes a second, but longer on a busy machine. A cover that is forgotten stays for 30 or 50.
  await app.getByTestId('cold-start').waitFor({ state: 'detached', timeout: 25 * SECOND })
  await app.getByTestId('scene').click()
  await say(phone, 'Good evening')
  await readAnswer(own, phone, 'Good evening', { isWhole: true })
  await own.sandbox.stop()
}

test('whatever the servers make use of, a role is soon there, and her reply is read to its end', async () => {
  // Side by side, because most of the time is waiting.
  await Promise.all(
    HOMES.map(([options, ...habits]) =>
      talk(options, habits).catch(cause => {
        throw new Error(`with servers that are ${habits}`, { cause })
      }),
    ),
  )
})
