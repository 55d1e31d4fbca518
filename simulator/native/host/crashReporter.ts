import type { CrashReporter } from '../../../src/native/host/crashReporter'

/** Writes errors to the console instead of reporting them. */
export const ApmReporter: CrashReporter = {
  setUserID() {},
  setRepeatTrackInterval() {},
  reportRNError: (message, { stack }) => console.error(`[app error] ${message}\n${stack}`),
}
