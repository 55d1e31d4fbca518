import type { Host } from '../../../src/native/host/host'
import { isAndroid } from '../../phone/address'

const [start] = (performance.getEntriesByType?.('navigation') ?? []) as PerformanceNavigationTiming[]

let launchTime: number | undefined = Math.round(performance.timeOrigin)

export const host: Host = {
  initSDK() {},
  startReports() {},
  addDebugMessage() {},
  async takeLaunchTime() {
    const time = launchTime
    launchTime = undefined
    return time
  },
  // Whoever opens the phone's address taps the link in it; the phone itself starts an app anew that it had ended.
  isBroughtBack: async () => isAndroid && start?.type === 'reload',
}
