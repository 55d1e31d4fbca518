import { NativeModules } from 'react-native'
import { createLog } from '../../core/log'
import { isAndroid } from '../platform'

const log = createLog('host')

/** Functions of the host app that are needed at the start. */
export interface Host {
  /** Starts the host's own services, without waiting for them. */
  initSDK(): void
  /** Starts the reports of crashes and events, which Android doesn't do by itself. */
  startReports(): void
  /** Adds a line to the host's debug log, if it has one. */
  addDebugMessage(line: string): void
  /** Returns when the process was started, in milliseconds since the epoch. Only the first call has a result. */
  takeLaunchTime(): Promise<number | undefined>
  /**
   * Whether Android has ended the app in the background and restored it now: when the user returns from the camera, or
   * by the list of recent apps. The system then repeats the link that once opened the app, though the user hasn't
   * tapped it again. False if the host can't tell.
   */
  isBroughtBack(): Promise<boolean>
}

const { CommonRNModule: module, BuglyManager, RNTraceEventModule } = NativeModules
const LAUNCH = 'appStartTimestamp'

export const host: Host = {
  async initSDK() {
    if (!isAndroid) return
    try {
      await module?.initSDK?.()
    } catch (error) {
      log.error('its services did not start', { error })
    }
  },
  startReports() {
    if (!isAndroid) return
    BuglyManager?.init?.()
    RNTraceEventModule?.init?.()
  },
  addDebugMessage: line => module?.addDebugMessage?.(line),
  async takeLaunchTime() {
    const time = Number(await module?.getNativeMap?.(LAUNCH))
    if (!(time > 0)) return
    await module.putNativeMap(LAUNCH, '-1')
    return time
  },
  isBroughtBack: async () => (await module?.isBroughtBack?.()) === true,
}
