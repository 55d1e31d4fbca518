import { expect, test, vi } from 'vitest'
import { appEvents } from './AppEvents'
import { untilDone } from './untilDone'

test('what needs the network is tried at each return to the app, one try at a time, until it is done', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const answers: ((isDone: boolean) => void)[] = []
  const attempt = vi.fn(() => new Promise<boolean>(resolve => answers.push(resolve)))
  const comeBack = () => appEvents.emit('APP_STATE_CHANGE', 'active')
  const answer = async (isDone: boolean) => {
    answers.pop()!(isDone)
    await vi.waitFor(() => new Promise(resolve => setImmediate(resolve)))
  }
  untilDone(attempt, 'testing')
  comeBack()
  expect(attempt).toHaveBeenCalledTimes(1)
  await answer(false)
  comeBack()
  expect(attempt).toHaveBeenCalledTimes(2)
  await answer(true)
  comeBack()
  expect(attempt).toHaveBeenCalledTimes(2)
})
