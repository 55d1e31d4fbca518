import { EventTracker } from '../../../analytics/EventTracker'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { AppConfig } from '../../../config/AppConfig'
import type { WsButtonType } from '../ChatConstants'
import type { RoleId } from '../frames'

/** Tells one start of the app from the next. */
const launch = `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`
let count = 0

/** Words, words with a photo, or a photo alone. */
export type ContentType = 'text' | 'image_text' | 'image'

export function reportChatSendDispatched(roleId: RoleId, buttonType: WsButtonType, contentType: ContentType) {
  ProductAnalytics.track('chat_send_dispatched', { entryPoint: 'chat', method: 'keyboard', roleId })
  count += 1
  EventTracker.customEventWithNode('chat_input_send', {
    input_schema_version: 1,
    input_environment: AppConfig.IS_DEBUG ? 'test' : 'production',
    input_event_id: `${launch}-${count}`,
    input_type: 'keyboard',
    role_id: String(roleId),
    button_type: buttonType,
    content_type: contentType,
    asr_engine: '',
  })
}
