import { expect, test, vi } from 'vitest'
import { SECOND } from '../../core/time'
import { OptimisticSetting } from './OptimisticSetting'

/** A choice whose requests are answered by the test. */
function open() {
  const asked: { value: string; answer: PromiseWithResolvers<void> }[] = []
  const choice = new OptimisticSetting('tea', {
    save(value) {
      const answer = Promise.withResolvers<void>()
      asked.push({ value, answer })
      return answer.promise
    },
    isSaved: async () => false,
  })
  const next = async (isSaved: boolean) => {
    await new Promise(setImmediate)
    const { answer } = asked.at(-1)!
    if (isSaved) answer.resolve()
    else answer.reject(new Error('no'))
    await new Promise(setImmediate)
  }
  return { choice, next, values: () => asked.map(({ value }) => value) }
}

test('a choice is there at once, and goes back to what the server has when it fails', async () => {
  const { choice, next } = open()
  const saved = choice.choose('milk')
  expect(choice.value).toBe('milk')
  await next(true)
  expect(await saved).toBe(true)
  const failed = expect(choice.choose('juice')).rejects.toThrow('no')
  await next(false)
  await failed
  expect(choice.value).toBe('milk')
})

test('of several quick choices the last one stays, whatever becomes of the others', async () => {
  const { choice, next, values } = open()
  const wasTea = choice.since()
  const choices = [choice.choose('milk'), choice.choose('juice'), choice.choose('water')]
  await next(true)
  expect(await Promise.all(choices)).toEqual([false, false, true])
  expect([values(), choice.value, wasTea()]).toEqual([['water'], 'water', false])

  const first = choice.choose('milk')
  await new Promise(setImmediate)
  const second = choice.choose('juice')
  await next(false)
  expect(await first).toBe(false)
  await next(true)
  expect([await second, choice.value]).toEqual([true, 'juice'])
})

test('who asks the server while a choice is on its way, or has just been saved, may hear of the one before', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { choice, next } = open()
  void choice.choose('milk')
  const answers = [choice.since()]
  await next(true)
  answers.push(choice.since())
  vi.setSystemTime(Date.now() + 3 * SECOND)
  answers.push(choice.since())
  expect(answers.map(isCurrent => isCurrent())).toEqual([false, false, true])
})
