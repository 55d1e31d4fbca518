import { NativeModules } from 'react-native'
import { createLog } from '../../core/log'
import { isAndroid } from '../platform'

const log = createLog('host')

/** What the start-up has to say to the host app, and asks of it. */
export interface Host {
  /** Starts the host's own services; nobody waits for them. */
  initSDK(): void
  /** Android reports neither crashes nor events before it is told to. */
  startReports(): void
  /** Shows a line in the host's debug log, where it has one. */
  addDebugMessage(line: string): void
  /** When the process was started, in milliseconds since the epoch; told once, nothing after that. */
  takeLaunchTime(): Promise<number | undefined>
  /**
   * Android may end an app that was left, and start it again when people return from the camera or by the list of recent
   * apps. The phone then names the link that once opened it, though nobody has tapped it again. False where the host can't
   * tell.
   */
  isBroughtBack(): Promise<boolean>
}

const { CommonRNModule: module, BuglyManager, RNTraceEventModule } = NativeModules
const LAUNCH = 'appStartTimestamp'

export const host: Host = {
  initSDK() {
    if (isAndroid)
      module?.initSDK?.().catch((error: unknown) => log.error('its services did not start', { error }))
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
