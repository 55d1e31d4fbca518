import { appEvents } from '../core/AppEvents'
import { EventTracker } from './EventTracker'

/** Reports each return to the app, and how long it was in the background. */
export const ExposureTracker = {
  initialize(present: string = 'active') {
    let state = present
    let leftAt = 0
    return appEvents.on('APP_STATE_CHANGE', next => {
      const from = state
      state = next
      if (next !== 'active') {
        if (from === 'active') leftAt = Date.now()
        return
      }
      if (from === 'active') return
      EventTracker.customEventWithNode('app_lifecycle', {
        action: 'resume_from_suspend',
        from_state: from,
        to_state: next,
        suspend_duration: leftAt && Date.now() - leftAt,
      })
      leftAt = 0
    })
  },
}
