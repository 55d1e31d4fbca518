import type { Host } from '../../../src/native/host/host'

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
}
