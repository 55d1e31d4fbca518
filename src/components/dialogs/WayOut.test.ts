import { observable, runInAction } from 'mobx'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { KeyedI18n } from '../../i18n/KeyedI18n'
import { LanguageKey } from '../../i18n/texts'
import { OtherVersion } from '../../services/saved/OtherVersion'
import { ScreenAlert } from './ScreenAlert'
import { WayOut } from './WayOut'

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
  const wayOut = new WayOut(alert, [writing], { save })
  return { letter, alert, wayOut }
}

test.each([
  ['refuse', () => Promise.reject(new Error('Not now')), 'Not now'],
  ['never answer', () => new Promise(() => {}), 'Request failed. Please try again later'],
])('servers that %s keep nobody', async (_case, save, reason) => {
  const { alert, wayOut } = write(save)
  const [first, second] = [wayOut.mayLeave(), wayOut.mayLeave()]
  await pass(8000)
  expect(alert.shown).toMatchObject({ title: 'Leave without saving?', message: reason })
  alert.onAlertCancel()
  expect(await Promise.all([first, second])).toEqual([false, false])
  const third = wayOut.mayLeave()
  await pass(8000)
  alert.onAlertConfirm()
  expect(await third).toBe(true)
  // Closing asks nothing more.
  expect(wayOut.isGuarded).toBe(false)
})

test('who keeps another phone’s version has nothing left to save, and leaves without a line', async () => {
  const save = vi.fn(() => Promise.reject(new OtherVersion(() => runInAction(() => letter.set('')))))
  const { letter, alert, wayOut } = write(save)
  const isLeft = wayOut.mayLeave()
  await pass()
  save.mockRejectedValue(new Error('No line'))
  alert.onAlertCancel()
  expect(await isLeft).toBe(true)
})

test('a question that another alert has taken away is asked again', async () => {
  const { alert, wayOut } = write()
  const first = wayOut.mayLeave()
  alert.showAlert({ message: 'Not enough diamonds' })
  expect(await first).toBe(false)
  const second = wayOut.mayLeave()
  alert.onAlertConfirm()
  expect(await second).toBe(true)
})

test('a screen that saves without asking also saves when the user leaves the app', () => {
  const save = vi.fn(async () => {})
  const { letter, wayOut } = write(save)
  onTestFinished(wayOut.start())
  const leaveApp = () => {
    for (const state of ['background', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
    return save.mock.calls.length
  }
  expect(leaveApp()).toBe(1)
  runInAction(() => letter.set(''))
  expect(leaveApp()).toBe(1)
})
