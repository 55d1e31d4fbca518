import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { storage } from '../../../native/files/storage'
import { storedJson } from '../../../native/files/storedJson'

const log = createLog('ChatVideoScale')

export type Orientation = 'portrait' | 'landscape'

/** How far the user has zoomed and moved a role. */
export interface RoleGesture {
  /** Undefined until the user has zoomed: the role then has the screen's own zoom. */
  pinchScale?: number
  panX: number
  panY: number
}

const keyOf = (roleId: Id, orientation: Orientation) =>
  `chat_video_gesture_v1_${roleId}${orientation === 'landscape' ? '_land' : ''}` as const

/** Stores the user's framing of each role. */
export class ChatVideoScale {
  async loadRoleGesture(roleId: Id, orientation: Orientation = 'portrait'): Promise<RoleGesture | null> {
    return roleId ? ((await storedJson(keyOf(roleId, orientation))) as RoleGesture | null) : null
  }

  async saveRoleGesture(
    roleId: Id,
    pinchScale: number | undefined,
    panX = 0,
    panY = 0,
    orientation: Orientation = 'portrait',
  ): Promise<void> {
    if (!roleId) return
    try {
      await storage.setItem(keyOf(roleId, orientation), JSON.stringify({ pinchScale, panX, panY }))
    } catch (error) {
      log.warn('gesture not saved', { error })
    }
  }
}
