import { createLog } from '../core/log'

const log = createLog('PagePathLog')

const steps: string[] = []

/** Logs every screen and dialog that appears, for testers. */
export const PagePathLog = {
  appendPath(componentId: string, pageName: string) {
    steps.push(`${componentId.replace(/^component/, '')}_${pageName}`)
    log.info(steps.join(','))
  },
}
