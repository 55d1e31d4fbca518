import { observable, runInAction } from 'mobx'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { KeyedI18n } from '../../i18n/KeyedI18n'
import { LanguageKey } from '../../i18n/texts'
import { EditConflict } from '../../services/saved/EditConflict'
import { LeaveGuard } from './LeaveGuard'
import { ScreenAlert } from './ScreenAlert'

beforeEach(() => {
  vi.useFakeTimers()
  KeyedI18n.setLang(LanguageKey.enUS)
})
const pass = (time = 0) => vi.advanceTimersByTimeAsync(time)

/** A screen with one text, which `save` saves when the screen closes. */
function write(save?: () => Promise<unknown>) {
  const letter = observable.box('Dear')
  const alert = new ScreenAlert('IdsPage')
  const writing = { name: () => 'letter', read: () => letter.get() || undefined, write() {} }
  const leaveGuard = new LeaveGuard(alert, [writing], { save })
  return { letter, alert, leaveGuard }
}

test.each([
  ['refuse', () => Promise.reject(new Error('Not now')), 'Not now'],
  ['never answer', () => new Promise(() => {}), 'Request failed. Please try again later'],
])('servers that %s keep nobody', async (_case, save, reason) => {
  const { alert, leaveGuard } = write(save)
  const [first, second] = [leaveGuard.mayLeave(), leaveGuard.mayLeave()]
  await pass(8000)
  expect(alert.shown).toMatchObject({ title: 'Leave without saving?', message: reason })
  alert.onAlertCancel()
  expect(await Promise.all([first, second])).toEqual([false, false])
  const third = leaveGuard.mayLeave()
  await pass(8000)
  alert.onAlertConfirm()
  expect(await third).toBe(true)
  // Closing asks nothing more.
  expect(leaveGuard.isGuarded).toBe(false)
})

test('the question whether to leave without saving goes, and the screen with it, once a slow server has saved', async () => {
  const saved = Promise.withResolvers<void>()
  const { alert, leaveGuard } = write(() => saved.promise)
  const isLeft = leaveGuard.mayLeave()
  await pass(16_000)
  expect(alert.isShown).toBe(true)
  saved.resolve()
  expect([await isLeft, alert.isShown]).toEqual([true, false])
})

test('who keeps another phone’s version has nothing left to save, and leaves without a line', async () => {
  const save = vi.fn(() => Promise.reject(new EditConflict(() => runInAction(() => letter.set('')))))
  const { letter, alert, leaveGuard } = write(save)
  const isLeft = leaveGuard.mayLeave()
  await pass()
  save.mockRejectedValue(new Error('No line'))
  alert.onAlertCancel()
  expect(await isLeft).toBe(true)
})

test('a question that another alert has taken away is asked again', async () => {
  const { alert, leaveGuard } = write()
  const first = leaveGuard.mayLeave()
  alert.showAlert({ message: 'Not enough diamonds' })
  expect(await first).toBe(false)
  const second = leaveGuard.mayLeave()
  alert.onAlertConfirm()
  expect(await second).toBe(true)
})

test('a screen that saves without asking also saves when the user leaves the app', () => {
  const save = vi.fn(async () => {})
  const { letter, leaveGuard } = write(save)
  onTestFinished(leaveGuard.start())
  const leaveApp = () => {
    for (const state of ['background', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
    return save.mock.calls.length
  }
  expect(leaveApp()).toBe(1)
  runInAction(() => letter.set(''))
  expect(leaveApp()).toBe(1)
})
