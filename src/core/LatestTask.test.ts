import { reaction } from 'mobx'
import { expect, test, vi } from 'vitest'
import { LatestTask } from './LatestTask'

test('only the newest run is applied; late answers and late failures vanish', async () => {
  const latest = new LatestTask()
  const seen: string[] = []
  const answers: Record<string, PromiseWithResolvers<string>> = {
    old: Promise.withResolvers(),
    failing: Promise.withResolvers(),
    new: Promise.withResolvers(),
  }
  const ask = (name: string) =>
    latest.run(
      async (_signal, wait) => {
        const first = await wait(answers[name]!.promise)
        seen.push(`went on with ${first}`)
        return first
      },
      value => void seen.push(value),
    )
  const runs = [ask('old'), ask('failing'), ask('new')]
  answers.old!.resolve('old')
  answers.failing!.reject(new Error('offline'))
  answers.new!.resolve('new')
  expect(await Promise.all(runs)).toEqual([false, false, true])
  expect(seen).toEqual(['went on with new', 'new'])
  await expect(latest.run(() => Promise.reject(new Error('now')))).rejects.toThrow('now')
})

test('a run ends at the next wait once it is not wanted any more', async () => {
  const latest = new LatestTask()
  let user = 'ann'
  const isWanted = () => user === 'ann'
  const seen = vi.fn()
  const run = latest.run(async (_signal, wait) => seen(await wait('list')), seen, isWanted)
  user = 'bob'
  expect(await run).toBe(false)
  expect(await latest.run(() => Promise.reject(new Error('late')), seen, isWanted)).toBe(false)
  expect(seen).not.toHaveBeenCalled()
})

test('isRunning is observable, and false however a run ends', async () => {
  const latest = new LatestTask()
  const seen: boolean[] = []
  reaction(
    () => latest.isRunning,
    isRunning => void seen.push(isRunning),
  )
  await latest.run(async () => {})
  await expect(latest.run(() => Promise.reject(new Error('offline')))).rejects.toThrow()
  await latest.run(
    async () => {},
    undefined,
    () => false,
  )
  void latest.run(() => new Promise(() => {}))
  latest.cancel()
  expect(seen).toEqual([true, false, true, false, true, false, true, false])
})
