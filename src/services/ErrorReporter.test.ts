import { expect, onTestFinished, test, vi } from 'vitest'
import { addLogSink } from '../core/log'
import * as uncaughtErrors from '../native/host/uncaughtErrors'
import { nativeToast } from '../native/toast'
import { ErrorReporter } from './ErrorReporter'

test('an error that nobody caught is told, and stands in the log', () => {
  onTestFinished(() => void vi.restoreAllMocks())
  const shown = vi.spyOn(console, 'error').mockImplementation(() => {})
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const lines: unknown[] = []
  onTestFinished(addLogSink((level, _tag, _message, facts) => lines.push([level, facts])))
  let fail = (_error: unknown) => {}
  vi.spyOn(uncaughtErrors, 'onUncaughtError').mockImplementation(handle => {
    fail = handle
  })
  ErrorReporter.setReportRNError()
  const error = new Error('a wheel came off')
  fail(error)
  expect(lines).toEqual([['error', { error }]])
  expect(shown).toHaveBeenCalledWith(expect.any(String), { error })
  expect(told).toHaveBeenCalledTimes(1)
})
