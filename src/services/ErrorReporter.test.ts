import { expect, onTestFinished, test, vi } from 'vitest'
import { addLogSink } from '../core/log'
import * as uncaughtErrors from '../native/host/uncaughtErrors'
import { nativeToast } from '../native/toast'
import { ErrorReporter } from './ErrorReporter'

test('an error that nobody caught is told, and stands in the log', () => {
  onTestFinished(() => void vi.restoreAllMocks())
  const shown = vi.spyOn(console, 'error').mockImplementation(() => {})
  const told = vi.spyOn(nativeToast, 'show').mockImplementation(() => {})
  const lines: string[] = []
  onTestFinished(addLogSink((level, line) => void lines.push(`${level} ${line}`)))
  let fail = (_error: unknown) => {}
  vi.spyOn(uncaughtErrors, 'onUncaughtError').mockImplementation(handle => {
    fail = handle
  })
  ErrorReporter.setReportRNError()
  const error = new Error('a wheel came off')
  fail(error)
  expect(lines).toEqual([expect.stringMatching(/^error .*a wheel came off/)])
  expect(shown).toHaveBeenCalledWith(expect.any(String), { error })
  expect(told).toHaveBeenCalledTimes(1)
})
