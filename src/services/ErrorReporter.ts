import { onReactionError } from 'mobx'
import { EventTracker } from '../analytics/EventTracker'
import { BaseConfig } from '../config/BaseConfig'
import { addFaultSink, createLog } from '../core/log'
import { ApmReporter } from '../native/host/crashReporter'
import { onUncaughtError } from '../native/host/uncaughtErrors'
import { toast } from './Toast'

const log = createLog('ErrorReporter')

/** Anything can be thrown, also without a message or a stack. */
const fieldOf = (error: unknown, name: 'message' | 'stack') => {
  const value = (error as Partial<Error> | undefined | null)?.[name]
  return typeof value === 'string' ? value : ''
}

/** An address may contain a token or an id. */
const withoutAddresses = (text: string) => text.replace(/\b\w+:\/\/\S+/g, '…')

/** `place` is the log line of the code that caught the error. */
function report(error: unknown, place = '') {
  const message = fieldOf(error, 'message')
  const words = withoutAddresses(message)
  const { appVersion } = BaseConfig
  // The stack begins with the message. Its lines contain the script's address, which the source map needs.
  const stack = `v${appVersion}\n${fieldOf(error, 'stack').replace(message, () => words)}`
  const title = place ? `${place}: ${words}` : words
  ApmReporter.reportRNError(title, { stack }, { message: title, rnVersion: appVersion })
  EventTracker.customEventWithNode('RNError', { stack, message: title })
}

/** Reports uncaught errors and shows a toast. The app keeps running. */
export const ErrorReporter = {
  setReportRNError() {
    ApmReporter.setRepeatTrackInterval(10)
    // Code that fails in a loop or at each rendering would send thousands of reports.
    const reported = new Set<unknown>()
    onUncaughtError(error => {
      // The log would report a mistake once more.
      reported.add(error)
      // Logged explicitly: this handler replaces the one that prints errors to the console.
      log.error('nobody caught an error', { error })
      report(error)
      toast('出错啦，请重启app后再进行尝试')
    })
    onReactionError(error => log.fault('a reaction failed', { error }))
    addFaultSink((error, line) => {
      const [innermost = fieldOf(error, 'message')] = fieldOf(error, 'stack').match(/^\s+at .*/m) ?? []
      // Facts may differ each time, such as the id of a role.
      const fault = line.replace(/ \{.*/, '') + innermost
      // Whoever shows an error may also pass it on.
      if (reported.has(fault) || reported.has(error)) return
      reported.add(fault).add(error)
      report(error, line)
    })
  },
}
