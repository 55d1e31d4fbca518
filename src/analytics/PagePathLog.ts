import { createLog } from '../core/log'

const log = createLog('PagePath')

const steps: string[] = []

/** The way through the app, for testers: every screen and dialog that came into view. */
export const PagePathLog = {
  appendPath(componentId: string, pageName: string) {
    steps.push(`${componentId.replace(/^component/, '')}_${pageName}`)
    log.info(steps.join(','))
  },
}
