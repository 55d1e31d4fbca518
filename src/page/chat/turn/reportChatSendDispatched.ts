import { EventTracker } from '../../../analytics/EventTracker'
import { ProductAnalytics } from '../../../analytics/ProductAnalytics'
import { AppConfig } from '../../../config/AppConfig'
import type { Id } from '../../../core/ids'
import type { WsButtonType } from '../ChatConstants'

/** Identifies this start of the app in event ids. */
const launch = `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`
let count = 0

/** `engine` is the speech recogniser. */
export interface SaidBy {
  method: 'keyboard' | 'voice'
  engine?: string
}

export interface Dispatched {
  contentType: 'text' | 'image_text' | 'image' | 'audio'
  buttonType: WsButtonType
  by?: SaidBy
}

export function reportChatSendDispatched(
  roleId: Id,
  { contentType, buttonType, by: { method, engine = '' } = { method: 'keyboard' } }: Dispatched,
) {
  ProductAnalytics.track('chat_send_dispatched', { entryPoint: 'chat', method, roleId })
  count += 1
  EventTracker.customEventWithNode('chat_input_send', {
    input_schema_version: 1,
    input_environment: AppConfig.IS_DEBUG ? 'test' : 'production',
    input_event_id: `${launch}-${count}`,
    input_type: method,
    role_id: String(roleId),
    button_type: buttonType,
    content_type: contentType,
    asr_engine: engine,
  })
}
