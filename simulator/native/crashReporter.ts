import type { CrashReporter } from '../../src/native/crashReporter'

/** The developer reads the console. */
export const crashReporter: CrashReporter = {
  setUserID() {},
  setRepeatTrackInterval() {},
  reportRNError: (message, { stack }) => console.error(`[app error] ${message}\n${stack}`),
}
