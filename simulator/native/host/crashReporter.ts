import type { CrashReporter } from '../../../src/native/host/crashReporter'

/** The developer reads the console. */
export const ApmReporter: CrashReporter = {
  setUserID() {},
  setRepeatTrackInterval() {},
  reportRNError: (message, { stack }) => console.error(`[app error] ${message}\n${stack}`),
}
