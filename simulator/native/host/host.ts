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
  // Who opens the phone's address has tapped the link in it. Loading it again stands for an Android that starts an app
  // which it had ended.
  isBroughtBack: async () => isAndroid && start?.type === 'reload',
}
