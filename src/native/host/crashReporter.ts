import { NativeModules } from 'react-native'

/** Reports errors to the app's developers. */
export interface CrashReporter {
  setUserID(userId: string): void
  /** Number of other errors after which the same error is reported again. */
  setRepeatTrackInterval(errors: number): void
  reportRNError(message: string, stack: { stack: string }, extra: Record<string, string>): void
}

const module: Partial<CrashReporter> | undefined = NativeModules.KuvoRangersAPMModule

export const ApmReporter: CrashReporter = {
  setUserID: userId => module?.setUserID?.(userId),
  setRepeatTrackInterval: errors => module?.setRepeatTrackInterval?.(errors),
  reportRNError: (message, stack, extra) => module?.reportRNError?.(message, stack, extra),
}
