import { PageTimeTracker } from '../analytics/PageTimeTracker'
import { type HostMessage, type HostMessageType, onHostMessage } from '../native/host/hostMessages'
import { OrientationPolicy } from './OrientationPolicy'

/** Name in analytics for a page that the host draws itself. */
const HOST_PAGE = 'service'

const ANSWERS: Record<HostMessageType, () => void> = {
  LOCK_LEFT: () => OrientationPolicy.requestVisibleOrientation('left'),
  LOCK_PORTAL: () => OrientationPolicy.requestVisibleOrientation('auto'),
  ACTION_SESSION_PAGE_DIDAPPEAR: () => PageTimeTracker.begin(HOST_PAGE),
  ACTION_SESSION_PAGE_DIDDISAPPEAR: () => PageTimeTracker.end(HOST_PAGE),
}

const answer = (message: HostMessage | undefined) => {
  // Newer hosts may send other types.
  if (message?.event_type) ANSWERS[message.event_type]?.()
}

/** Carries out what the host app requests. */
export const followHost = () => onHostMessage(answer)
