import { NativeModules } from 'react-native'

/** Reports what went wrong in the app to its makers. */
export interface CrashReporter {
  setUserID(userId: string): void
  /** The same error counts again only after so many others. */
  setRepeatTrackInterval(errors: number): void
  reportRNError(message: string, stack: { stack: string }, extra: Record<string, string>): void
}

const module: Partial<CrashReporter> | undefined = NativeModules.KuvoRangersAPMModule

export const ApmReporter: CrashReporter = {
  setUserID: userId => module?.setUserID?.(userId),
  setRepeatTrackInterval: errors => module?.setRepeatTrackInterval?.(errors),
  reportRNError: (message, stack, extra) => module?.reportRNError?.(message, stack, extra),
}
