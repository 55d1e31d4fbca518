import { expect, test } from 'vitest'
import { appEvents } from './AppEvents'
import { untilDone } from './untilDone'

test('what needs the network is tried at each return to the app, one try at a time, until it is done', async () => {
  const tries: PromiseWithResolvers<boolean>[] = []
  const attempt = () => {
    tries.push(Promise.withResolvers())
    return tries.at(-1)!.promise
  }
  const comeBack = async () => {
    await new Promise(setImmediate)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    return tries.length
  }
  untilDone(attempt, 'testing')
  expect(await comeBack()).toBe(1)
  tries[0]!.resolve(false)
  expect(await comeBack()).toBe(2)
  tries[1]!.reject(new Error('no network'))
  expect(await comeBack()).toBe(3)
  tries[2]!.resolve(true)
  expect(await comeBack()).toBe(3)
})
