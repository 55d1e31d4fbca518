import { AppConfig } from '../config/AppConfig'
import { BaseConfig } from '../config/BaseConfig'
import { BuildFlags } from '../config/BuildFlags'
import { MarketConfig } from '../config/MarketConfig'
import { createLog } from '../core/log'
import { hostBuild } from '../native/host/hostBuild'
import { OS } from '../native/platform'
import { NetStatus } from './NetStatus'
import { PageEventNames } from './PageEventNames'
import { type EventProperties, TraceEventBridge } from './TraceEventBridge'

const log = createLog('EventTracker')

/**
 * Facts about the app's state that every event contains. Their sources are in layers above analytics, so `main.ts`
 * passes them in.
 */
export interface EventContext {
  userId(): string
  /** "toy_app", unless a link has named another channel. */
  sessionChannel(): string
  /** The binding ids of the user's devices. */
  deviceIds(): string[]
  currentDeviceId(): string
  /** Serial number of the device as which this phone takes part in chats. */
  virtualDeviceSerial(): string
  topPage(): string
  /** The previous page; dialogs don't count. */
  previousPage(): string
  /** The campaign that has brought the user here. */
  attribution(): EventProperties
}

/** Names that are reserved by the analytics server. */
const RESERVED = new Set([
  'date',
  'datetime',
  'distinct_id',
  'event',
  'events',
  'first_id',
  'id',
  'original_id',
  'properties',
  'second_id',
  'time',
  'user_id',
  'users',
])

/** Props of a page that analytics may get. All others could identify the user, or grant access to something. */
const HARMLESS = [
  ...['roleId', 'characterNo', 'clothNo', 'toySn', 'userToyId', 'orderNo', 'withdrawNo'],
  ...['fromPage', 'planChannel', 'mediaType', 'createMode', 'operatorSource', 'mode', 'sendType', 'payType'],
  ...['generateKey', 'diamondValue', 'connectionStatus', 'isBluetooth', 'hasPsd', 'unlock', 'result'],
]

/**
 * Reports to the analytics server, through the host, what happens in the app. Callers neither wait nor get errors. The
 * steps that lead to a purchase are counted by `ProductAnalytics`, for the product's own server.
 */
export class EventReporter {
  #context?: EventContext
  #deviceId = ''
  #boundDevices = ''
  #lastPage = ''

  setContext(context: EventContext) {
    this.#context = context
  }

  /** Reports that a page has appeared. */
  pageEvent(page: string, properties?: object) {
    this.#lastPage = PageEventNames(page)
    this.#send('page', { page: this.#lastPage, ad_ext: JSON.stringify(properties, HARMLESS) })
  }

  clickEvent(properties?: EventProperties, extra?: EventProperties) {
    this.#send('click', { page: this.#lastPage, ...properties, ...extra })
  }

  clickAd(ad: string, extra?: EventProperties) {
    this.clickEvent({ ad }, extra)
  }

  customEvent(properties?: EventProperties) {
    this.#send('app_custom', { ...properties })
  }

  customEventWithNode(node: string, properties?: EventProperties) {
    this.customEvent({ node, ...properties })
  }

  /** Reports how long a page was visible. */
  pageTimeEvent(properties: EventProperties) {
    this.#send('pageTime', properties)
  }

  locationEvent(type: string) {
    this.#send('getLocation', { event_type: type })
  }

  lanuchEvent() {
    this.#send('AppStart', {})
  }

  #send(event: string, payload: EventProperties) {
    if (BuildFlags.IS_TEST_PACKAGE && MarketConfig.isGlobal) return
    try {
      this.#report(event, payload)
    } catch (error) {
      // Errors are only logged: the start, the sign-in and every request report events, and must not fail because of
      // that.
      log.warn('an event was lost', { event, error })
    }
  }

  #report(event: string, payload: EventProperties) {
    const properties = Object.entries({ ...this.#common(), ...payload })
    const isForeign = ([name]: [string, unknown]) => RESERVED.has(name) || name.includes('-')
    const foreign = properties.filter(isForeign)
    if (foreign.length && AppConfig.IS_DEBUG)
      log.warn('names that an event may not use', { names: foreign.map(([name]) => name) })
    TraceEventBridge.triggerTraceEvent(
      event,
      Object.fromEntries(properties.filter(property => !isForeign(property))),
    )
  }

  #common(): EventProperties {
    const context = this.#context
    this.#deviceId ||= TraceEventBridge.getBiDeviceId()
    // The first ids stay: analytics follow the phone, not devices that are bound later.
    this.#boundDevices ||= context?.deviceIds().join(',') ?? ''
    return {
      os_type: OS,
      userid_num: context?.userId() || '-',
      app_version: BaseConfig.appVersion,
      origin_version: BaseConfig.nativeVersion,
      time_stamp: Date.now(),
      channel: 'pembrix_app',
      bi_device_id: this.#deviceId,
      bind_toy_id: this.#boundDevices,
      current_toy_sn: context?.virtualDeviceSerial() ?? '',
      current_toy_id: context?.currentDeviceId() ?? '',
      page: PageEventNames(context?.topPage() ?? ''),
      ref_page: PageEventNames(context?.previousPage() ?? ''),
      build_number: hostBuild.buildNumber,
      ses_channel: context?.sessionChannel() ?? 'toy_app',
      channelFrom: TraceEventBridge.getAppChannelSync() || 'app',
      ...context?.attribution(),
      ...NetStatus.netInfoParam(),
    }
  }
}

export const EventTracker = new EventReporter()
