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
  // Reloading the page counts as a restart by Android after it had killed the app; opening the address counts as a
  // fresh start.
  isBroughtBack: async () => isAndroid && start?.type === 'reload',
}
