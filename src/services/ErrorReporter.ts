import { EventTracker } from '../analytics/EventTracker'
import { BaseConfig } from '../config/BaseConfig'
import { createLog } from '../core/log'
import { ApmReporter } from '../native/host/crashReporter'
import { onUncaughtError } from '../native/host/uncaughtErrors'
import { toast } from './Toast'

const log = createLog('ErrorReporter')

/** Reports uncaught errors and shows a toast. The app keeps running. */
export const ErrorReporter = {
  setReportRNError() {
    ApmReporter.setRepeatTrackInterval(10)
    onUncaughtError(error => {
      // Logged explicitly: this handler replaces the one that prints errors to the console.
      log.error('nobody caught an error', { error })
      const { message = '', stack: trace = '' } = (error ?? {}) as Partial<Error>
      const { appVersion } = BaseConfig
      const stack = `v${appVersion}\n${trace}`
      ApmReporter.reportRNError(message, { stack }, { message, rnVersion: appVersion })
      toast('出错啦，请重启app后再进行尝试')
      EventTracker.customEventWithNode('RNError', { stack, message })
    })
  },
}
