import { beforeEach, expect, test, vi } from 'vitest'
import { pressBack } from '../../simulator/react-native/BackHandler'
import { LoadingManager } from './LoadingManager'

/** The native overlays; the test resolves each `show` itself. */
const host = vi.hoisted(() => ({
  answers: [] as PromiseWithResolvers<string>[],
  shown: new Set<string>(),
  showLoading() {
    const answer = Promise.withResolvers<string>()
    this.answers.push(answer)
    return answer.promise
  },
  hideLoading(index: string) {
    this.shown.delete(index)
  },
  answer(index: string) {
    this.shown.add(index)
    this.answers.shift()!.resolve(index)
  },
}))
vi.mock('../native/loadingOverlay', () => ({ loadingOverlay: host }))

const settle = () => new Promise(setImmediate)

beforeEach(() => {
  host.answers = []
  host.shown.clear()
})

test('a request that is faster than the host leaves no overlay behind', async () => {
  const loading = new LoadingManager()
  loading.show()
  loading.hide()
  expect(loading.isLoading()).toBe(false)
  host.answer('1')
  await settle()
  expect(host.shown).toEqual(new Set())
})

test('an overlay that could not be shown is in nobody’s way', async () => {
  const loading = new LoadingManager()
  loading.show()
  host.answers.shift()!.reject(new Error('no window'))
  await settle()
  loading.hide()
  loading.show()
  host.answer('2')
  await settle()
  expect(host.shown).toEqual(new Set(['2']))
  loading.hide()
  await settle()
  expect(host.shown).toEqual(new Set())
})

test('what covers the screen takes the back key, and only as long as it does', async () => {
  const loading = new LoadingManager()
  expect(pressBack()).toBe(false)
  loading.show()
  expect(pressBack()).toBe(true)
  loading.hide()
  expect(pressBack()).toBe(false)
  loading.show()
  host.answers.at(-1)!.reject(new Error('no window'))
  await settle()
  expect(pressBack()).toBe(false)
  loading.hide()
  loading.show(false)
  expect(pressBack()).toBe(false)
})

test('while one overlay shows, a second is not asked for', () => {
  const loading = new LoadingManager()
  loading.show()
  loading.show()
  expect(host.answers).toHaveLength(1)
  loading.hide()
})
