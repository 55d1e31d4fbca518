import { configure } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { MINUTE, SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { ApiClient } from '../../../services/requests/ApiClient'
import * as Toast from '../../../services/Toast'
import type { Moment } from './Moment'
import { MomentRedo } from './MomentRedo'

configure({ enforceActions: 'always' })

/** Answers of the fake server. */
let price: object
let running: number[]
let results: { libraryId: number; success: boolean; finishTime: number }[]
let toasts: unknown[]
beforeEach(() => {
  vi.useFakeTimers()
  price = { currentLevel: 2, diamondPrice: 10, coveredByPack: false }
  running = []
  results = []
  toasts = []
  vi.spyOn(Toast, 'toast').mockImplementation(text => void toasts.push(text))
  vi.spyOn(Toast, 'toastError').mockImplementation(() => void toasts.push('error'))
  vi.spyOn(ApiClient, 'query').mockImplementation(async url => {
    const data = {
      redoMomentPrice: price,
      redoMoment: true,
      querySelfieGenerateStatus: { redoGeneratingLibraryIds: running, redoResults: results },
    }[url.split('/').at(-1)!]
    return { code: 0, data: data as never }
  })
})
const pass = (time: number) => vi.advanceTimersByTimeAsync(time)

const MOMENT: Moment = { id: 1, libraryId: 7, type: 2, currentLevel: 2 }

async function watch(known = MOMENT) {
  const reread = vi.fn(async () => {})
  const redo = new MomentRedo({ roleId: '1', deviceSn: async () => 'VAPP1', reread, latest: () => known })
  const stop = redo.start()
  redo.setVisible(true)
  await pass(0)
  const order = async () => {
    redo.open(MOMENT)
    await pass(0)
    await redo.submit()
  }
  return { redo, reread, order, stop }
}

test.each([
  ['success', true],
  ['failed', false],
])('how a redo ended is told once, when the moment can be seen: %s', async (word, success) => {
  // Result of an earlier redo, which must not be shown.
  results = [{ libraryId: 7, success: !success, finishTime: 100 }]
  const { redo, reread, order, stop } = await watch()
  await order()
  toasts = []
  // The server lists an accepted redo with a delay.
  await pass(20 * SECOND)
  expect(redo.isGenerating(MOMENT)).toBe(true)
  running = [7]
  await pass(MINUTE)
  expect(redo.isGenerating(MOMENT)).toBe(true)
  expect([reread.mock.calls, toasts]).toEqual([[], []])

  running = []
  results = [{ libraryId: 7, success, finishTime: 200 }]
  await pass(MINUTE)
  expect(reread.mock.calls).toEqual([[['7']]])
  expect(toasts).toEqual([t(`roleMoment.redo.toast.${word}` as 'roleMoment.redo.toast.failed')])
  expect(redo.isGenerating(MOMENT)).toBe(false)
  stop()
})

test('two redos that end together: the failed one is told', async () => {
  running = [7, 8]
  const { stop } = await watch()
  running = []
  results = [
    { libraryId: 7, success: false, finishTime: 200 },
    { libraryId: 8, success: true, finishTime: 200 },
  ]
  await pass(MINUTE)
  expect(toasts).toEqual([t('roleMoment.redo.toast.failed')])
  stop()
})

test('a moment stays in progress until its new pictures could be fetched', async () => {
  const { redo, reread, order, stop } = await watch()
  await order()
  results = [{ libraryId: 7, success: true, finishTime: 200 }]
  reread.mockRejectedValueOnce(new Error('no network'))
  await pass(10 * SECOND)
  expect(redo.isGenerating(MOMENT)).toBe(true)
  await pass(10 * SECOND)
  expect(redo.isGenerating(MOMENT)).toBe(false)
  stop()
})

test.each([
  ['is of another level', { currentLevel: 3, diamondPrice: 40, coveredByPack: false, videoSeconds: 10 }],
  ['doesn’t say who pays', { currentLevel: 2, diamondPrice: 10 }],
  ['is no number', { currentLevel: 2, diamondPrice: Number.NaN, coveredByPack: false }],
])('nobody pays a price that %s', async (_why, wrong) => {
  price = wrong
  const { redo, order, stop } = await watch()
  await order()
  expect(redo).toMatchObject({ price: undefined, isPriceUnknown: true, generatingIds: [] })
  price = { currentLevel: 2, diamondPrice: 0, coveredByPack: true }
  await redo.loadPrice()
  await redo.submit()
  expect(redo.generatingIds).toEqual(['7'])
  stop()
})

test.each([
  ['of more seconds out of a pack', { diamondPrice: 0, coveredByPack: true }, { videoSeconds: 30 }],
  ['that has risen', { diamondPrice: 10, coveredByPack: false }, { diamondPrice: 20 }],
])('nobody pays a price %s before they have seen it', async (_case, shown, news) => {
  const film = { ...MOMENT, currentLevel: 3 } as const
  price = { currentLevel: 3, videoSeconds: 5, ...shown }
  const { redo, stop } = await watch(film)
  redo.open(film)
  await pass(0)
  price = { ...price, ...news }
  await redo.submit()
  expect(redo.generatingIds).toEqual([])
  await redo.submit()
  expect(redo.generatingIds).toEqual(['7'])
  stop()
})

test('a film that was finished a moment ago is made anew as a film', async () => {
  const { redo, reread, stop } = await watch({ ...MOMENT, currentLevel: 3 })
  price = { currentLevel: 3, diamondPrice: 40, coveredByPack: false, videoSeconds: 10 }
  redo.open({ ...MOMENT, upgradeStatus: 'PROCESSING', upgradeTargetLevel: 3 })
  expect(redo.isTargetInProgress).toBe(true)
  await pass(0)
  expect(reread.mock.calls).toEqual([[['7']]])
  expect(redo).toMatchObject({ price, isTargetInProgress: false, target: { currentLevel: 3 } })
  stop()
})
