import { DAY } from '../core/time'

/** The steps in using the app that are counted. */
const EVENT_NAMES = [
  'app_open',
  'chat_screen_shown',
  'chat_ready',
  'chat_send_attempt',
  'chat_send_dispatched',
  'chat_reply_visible',
  'chat_reply_received',
  'chat_error',
  'chat_resumed',
  'login_prompt_shown',
  'login_prompt_action',
  'auth_started',
  'auth_method_selected',
  'auth_result',
  'guest_binding_result',
  'role_selection_shown',
  'role_selection_action',
  'role_selection_result',
  'paywall_shown',
  'paywall_load_result',
  'product_selected',
  'checkout_started',
  'checkout_client_result',
  'guide_shown',
  'guide_action',
] as const
export type FunnelEventName = (typeof EVENT_NAMES)[number]

/** Values that an event's fields may have. All others are left out. */
const VALUES = {
  entryPoint: ['launch', 'chat', 'trial_limit', 'login', 'role', 'recharge', 'unknown'],
  result: ['success', 'failure', 'cancel', 'pending', 'timeout', 'shown', 'dismissed', 'selected', 'skipped'],
  method: ['email', 'google', 'apple', 'stripe', 'other', 'keyboard', 'voice'],
  errorKind: ['network', 'timeout', 'unavailable', 'auth', 'payment', 'other'],
} as const

export interface FunnelFields
  extends Partial<{ [Field in keyof typeof VALUES]: (typeof VALUES)[Field][number] }> {
  roleId?: number | string
  productId?: number | string
  durationMs?: number
}

export interface AnalyticsEvent extends FunnelFields {
  eventId: string
  eventName: FunnelEventName
  occurredAtMs: number
  platform: 'ios' | 'android'
  appVersion: string
}

/** Origin of an event; `now` is in milliseconds since the epoch. */
interface Origin extends Pick<AnalyticsEvent, 'eventId' | 'platform' | 'appVersion'> {
  now: number
}

/** Returns the event in the form that the server accepts, in released builds, too. Undefined if it is invalid. */
export function buildTestAnalyticsEvent(
  eventName: FunnelEventName,
  fields: FunnelFields,
  { eventId, now, platform, appVersion }: Origin,
): AnalyticsEvent | undefined {
  const isKnown = EVENT_NAMES.includes(eventName) && ['ios', 'android'].includes(platform)
  if (!isKnown || !/^[a-z\d][\w.-]{0,31}$/i.test(appVersion)) return
  return { eventId, eventName, occurredAtMs: now, platform, appVersion, ...allowedFields(fields) }
}

/** Returns the fields that may be sent: known values, numeric ids, and a duration up to a day. */
function allowedFields(fields: FunnelFields): FunnelFields {
  const known = Object.entries<readonly unknown[]>(VALUES).flatMap(([field, values]) => {
    const value = fields[field as keyof typeof VALUES]
    return values.includes(value) ? [[field, value]] : []
  })
  const allowed: FunnelFields = Object.fromEntries(known)
  for (const field of ['roleId', 'productId'] as const) {
    const id = String(fields[field] || '')
    if (/^\d{1,20}$/.test(id)) allowed[field] = id
  }
  const { durationMs = -1 } = fields
  if (Number.isInteger(durationMs) && durationMs >= 0 && durationMs <= DAY) allowed.durationMs = durationMs
  return allowed
}
