import { observable, reaction, runInAction } from 'mobx'
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { EventTracker } from '../analytics/EventTracker'
import { background } from '../core/background'
import { Emitter } from '../core/Emitter'
import { addLogSink, createLog } from '../core/log'
import { ApmReporter } from '../native/host/crashReporter'
import * as uncaughtErrors from '../native/host/uncaughtErrors'
import { nativeToast } from '../native/toast'
import { ErrorBoundary } from '../navigation/toolkit/ErrorBoundary'
import { ErrorReporter } from './ErrorReporter'
import { NoAnswer, Refusal, RequestCancelled } from './requests/ApiResponse'
import { toastError } from './Toast'

/** What the phone calls with an error that nobody has caught. */
let fail: (error: unknown) => void

// Once, because its listeners stay for good.
beforeAll(() => {
  vi.spyOn(uncaughtErrors, 'onUncaughtError').mockImplementation(handle => {
    fail = handle
  })
  ErrorReporter.setReportRNError()
})

/** Returns what reaches the user, the log and the developers. */
function reporting() {
  const shown = vi.spyOn(console, 'error').mockImplementation(() => {})
  const toasts = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const reports = vi.spyOn(ApmReporter, 'reportRNError').mockImplementation(() => {})
  const events = vi.spyOn(EventTracker, 'customEventWithNode').mockImplementation(() => {})
  const lines: string[] = []
  onTestFinished(addLogSink((level, line) => void lines.push(`${level} ${line}`)))
  return { shown, toasts, reports, events, lines }
}

const settled = () => new Promise(resolve => setImmediate(resolve))

test('an error is told if nobody caught it, and reported once from wherever the app caught it itself', async () => {
  const { shown, toasts, reports, events, lines } = reporting()
  const uncaught = new TypeError('a wheel came off at https://a.example/?token=1')
  fail(uncaught)
  expect(lines).toEqual([expect.stringMatching(/^error .*a wheel came off/)])
  expect(shown).toHaveBeenCalledWith(expect.any(String), { error: uncaught })
  expect(toasts).toHaveBeenCalledTimes(1)

  const mistake = () => (undefined as never as { name: { length: number } }).name.length
  const emitter = new Emitter<{ returned: [] }>()
  emitter.on('returned', mistake)
  const box = observable.box(0)
  onTestFinished(reaction(() => box.get(), mistake))
  const view = new ErrorBoundary({ screen: 'SquarePage', children: null })
  const caught = (handle: (error: unknown) => void) => {
    try {
      mistake()
    } catch (error) {
      handle(error)
    }
  }
  for (let round = 1; round < 4; round++) {
    emitter.emit('returned')
    background(Promise.resolve().then(mistake), 'load the roles')
    runInAction(() => box.set(round))
    caught(error => view.componentDidCatch(error))
    caught(error => createLog('Clips').warn('a clip is missing', { round, error }))
    await settled()
  }
  const message = "Cannot read properties of undefined (reading 'name')"
  const titles = [
    'a wheel came off at …',
    `[Emitter] a listener failed {"event":"returned"}: ${message}`,
    `[ErrorReporter] a reaction failed: ${message}`,
    `[ErrorBoundary] a part of a screen could not be drawn {"screen":"SquarePage"}: ${message}`,
    `[Clips] a clip is missing {"round":1}: ${message}`,
    `[background] load the roles failed: ${message}`,
  ]
  expect(reports.mock.calls.map(([title]) => title)).toEqual(titles)
  expect(events.mock.calls.map(([, facts]) => facts?.message)).toEqual(titles)
  const stacks = reports.mock.calls.map(([, { stack }]) => stack)
  expect(stacks[0]).toMatch(/^v[\d.]+\nTypeError: a wheel came off at …\n {4}at /)
  for (const stack of stacks.slice(1)) expect(stack).toMatch(/^v[\d.]+\nTypeError: .*\n {4}at mistake /)
  expect(toasts).toHaveBeenCalledTimes(1)

  const passedOn = new TypeError('no outfit')
  toastError(passedOn)
  background(Promise.reject(passedOn), 'load the outfit')
  await settled()
  expect(reports).toHaveBeenCalledTimes(titles.length + 1)
})

test('failures that the app expects are not reported', async () => {
  const { reports, lines } = reporting()
  const failures = [
    new Refusal({ code: 7 }),
    new NoAnswer(undefined, { cause: new TypeError('Network request failed') }),
    new RequestCancelled(),
    Object.assign(new Error('The camera is in use'), { code: 'ERR_CAMERA' }),
  ]
  for (const failure of failures) background(Promise.reject(failure), 'take a photo')
  await settled()
  expect(lines).toHaveLength(failures.length)
  expect(reports).not.toHaveBeenCalled()
})
