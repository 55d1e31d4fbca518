import { NetStatus } from '../../analytics/NetStatus'
import { type RequestStatistics, RequestTelemetry } from '../../analytics/RequestTelemetry'
import { AppConfig } from '../../config/AppConfig'
import { BaseConfig } from '../../config/BaseConfig'
import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { appEvents } from '../../core/AppEvents'
import { isRecord } from '../../core/isRecord'
import { createLog } from '../../core/log'
import { SECOND } from '../../core/time'
import { withoutNulls } from '../../core/withoutNulls'
import { t } from '../../i18n/KeyedI18n'
import { uuid } from '../../native/host/uuid'
import { OS } from '../../native/platform'
import { noteChange } from '../RecentWrite'
import { resetOfflineToast, toast } from '../Toast'
import { type ApiResponse, failureOf, NoAnswer, RequestCancelled, RequestFailure } from './ApiResponse'
import { apiSignHead } from './apiSignHead'
import { RequestLife } from './RequestLife'
import { ResponseCode } from './ResponseCode'
import { decryptText, encryptText } from './requestCipher'
import { ServiceManager } from './ServiceManager'
import { serverNow, syncServerTime } from './serverNow'

const log = createLog('ApiClient')

/** Default time-out; slower calls pass their own. */
const TIMEOUT = 30 * SECOND

/**
 * The fields of a request. The three flags aren't sent: `params_encrypt` encrypts request and response, `input_encrypt`
 * only the request, `output_encrypt` only the response.
 */
export type RequestParams = Record<string, unknown> & {
  params_encrypt?: boolean
  input_encrypt?: boolean
  output_encrypt?: boolean
}

export interface RequestOptions {
  /** In milliseconds; 0 means the default. */
  timeout?: number
  /** Cancels the request. */
  signal?: AbortSignal
  /** Extra headers; they replace common ones of the same name. */
  headers?: Record<string, string>
  /** If true, a 401 doesn't end the session. */
  suppressLoginOnUnauthorized?: boolean
}

/** Provides the headers that describe phone and user. */
export interface HeaderInfoProvider {
  /** Empty for guests. */
  getAuthToken(): string
  getVersion(): string
  getDeviceId(): string
  getChannelFrom(): string
  getOSVersion(): string
  getLongitude(): string
  getLatitude(): string
  getLanguage(): string
  getTimeZone(): string
  getAppId(): string
  getCountry(): string
}

interface RequestDeps {
  region: Pick<typeof ServiceManager, 'afterServiceSet' | 'getApiHost' | 'isOnline'>
  fetch: (url: string, request: RequestInit) => Promise<Pick<Response, 'text' | 'headers'>>
  isNetConnected(): boolean
}

/** A request ready to send. */
interface SignedRequest {
  address: string
  method: string
  headers: Record<string, string>
  body?: string
  /** The session's token; empty for guests and foreign hosts. */
  token: string
  /** The host isn't one of the product's servers: it gets no token, and any response counts as a success. */
  isForeign: boolean
  isReplySealed?: boolean
}

const isForeignHost = (url: string) =>
  AppConfig.RequestWhiteDomains.includes(url.match(/^https?:\/\/(?:www\.)?([^/:?#]*)/)?.[1] ?? '')

function queryString(url: string, fields: Record<string, unknown>): string {
  const pairs = Object.entries(fields).filter(([, value]) => value !== undefined)
  if (!pairs.length) return ''
  return (url.includes('?') ? '&' : '?') + pairs.map(([name, value]) => `${name}=${value}`).join('&')
}

/** Removes null fields; `data: null` becomes an empty record. */
const normalize = (envelope: Record<string, unknown>): ApiResponse =>
  withoutNulls(envelope.data === null ? { ...envelope, data: {} } : envelope) as unknown as ApiResponse

/**
 * Parses the envelope, whatever the HTTP status. Anything else, such as a gateway's error page, counts as no answer.
 */
async function readEnvelope(reply: Pick<Response, 'text'>): Promise<ApiResponse> {
  const envelope = await reply
    .text()
    .then(JSON.parse)
    .catch(() => undefined)
  if (isRecord(envelope)) return normalize(envelope)
  const message = t('common.text.unknown_error_please_try_again')
  throw new NoAnswer({ code: ResponseCode.UNREADABLE, data: {}, message })
}

/**
 * Sends all requests to the product's servers: waits for the region, signs, encrypts, sends and decrypts. It neither
 * retries nor caches, and responses may arrive in any order: use `LatestTask` where only the newest counts.
 */
export class RequestLayer {
  readonly #deps: RequestDeps
  /** Set by the session before the first request. */
  #info!: HeaderInfoProvider
  #count = 0

  constructor(deps: RequestDeps) {
    this.#deps = deps
  }

  setHeaderInfoProvider(info: HeaderInfoProvider) {
    this.#info = info
  }

  /**
   * For requests that change nothing. Resolves with the whole envelope. Rejects with `Refusal` if the server refused,
   * with `NoAnswer` if the outcome is unknown, also at once if the phone loses its line, and with `RequestCancelled` if
   * the signal was aborted.
   */
  query = <Data = unknown>(
    url: string,
    params?: RequestParams,
    options?: RequestOptions,
  ): Promise<ApiResponse<Data>> => this.#send<Data>('POST', url, params, options)

  /**
   * Like `query`, for requests that change something: what is loaded meanwhile may be the old value, and is loaded again.
   * If in doubt, take this one.
   */
  mutate = async <Data = unknown>(
    ...request: Parameters<RequestLayer['query']>
  ): Promise<ApiResponse<Data>> => {
    noteChange()
    try {
      // Not `#send`: tests replace `query` to answer changes, too.
      return await this.query<Data>(...request)
    } finally {
      noteChange()
    }
  }

  /** Sends a GET. Values are added to the query without encoding, as the server expects. */
  get = <Data = unknown>(
    url: string,
    params?: RequestParams,
    options?: RequestOptions,
  ): Promise<ApiResponse<Data>> => this.#send<Data>('GET', url, params, options)

  async #send<Data>(
    method: 'GET' | 'POST',
    url: string,
    params: RequestParams = {},
    options: RequestOptions = {},
  ): Promise<ApiResponse<Data>> {
    const { signal, timeout } = options
    if (signal?.aborted) throw new RequestCancelled()
    const life = new RequestLife(signal)
    const path = url.split('?', 1)[0]!
    const statistics: RequestStatistics = { urlpath: url, code: 408, timeInterval: 0, responseTime: 0 }
    let sentAt = Date.now()
    const elapsed = () => Date.now() - sentAt
    try {
      await life.wait(new Promise<void>(this.#deps.region.afterServiceSet))
      const request = this.#compose(method, url, params, options)
      sentAt = Date.now()
      life.sent(timeout || TIMEOUT)
      const reply = await this.#exchange(request, life)
      statistics.responseTime = elapsed()
      statistics.code = reply.code
      return this.#accept(reply, request, options) as ApiResponse<Data>
    } catch (error) {
      if (error instanceof RequestFailure) statistics.code = error.code ?? 408
      statistics.netInvalid = statistics.code === ResponseCode.NET_INVALID
      statistics.responseTime ||= elapsed()
      if (!(error instanceof RequestCancelled))
        log.warn('a request failed', { url: path, code: statistics.code })
      throw error
    } finally {
      life.end()
      RequestTelemetry.report({ ...statistics, timeInterval: elapsed() })
    }
  }

  #compose(method: string, url: string, params: RequestParams, { headers }: RequestOptions): SignedRequest {
    const { params_encrypt, input_encrypt, output_encrypt, ...fields } = params
    const sealed = params_encrypt || input_encrypt
    const json = JSON.stringify(sealed ? { json: this.#encrypt(JSON.stringify(fields)) } : fields)
    const body = json === '{}' ? '' : json
    const isForeign = isForeignHost(url)
    const token = isForeign ? '' : this.#info.getAuthToken()
    const nonce = `${Date.now()}_${this.#info.getDeviceId()}_${++this.#count}`
    const isPost = method === 'POST'
    return {
      address:
        (/^https?:\/\//.test(url) ? url : this.#deps.region.getApiHost() + url) +
        (isPost ? '' : queryString(url, fields)),
      method,
      headers: {
        'Content-Type': 'application/json',
        ...this.#commonHeaders(token),
        ...headers,
        nonce,
        ...apiSignHead({ body, nonce, url, time: String(serverNow()) }, this.#signingKey()),
      },
      body: isPost && body ? body : undefined,
      token,
      isForeign,
      isReplySealed: params_encrypt || output_encrypt,
    }
  }

  /** The server requires all of these, even if empty. */
  #commonHeaders(token: string): Record<string, string> {
    const info = this.#info
    return {
      'badge-auth-token': token,
      'platform-version': info.getVersion(),
      'device-id': info.getDeviceId(),
      platform: 'APP',
      os: OS,
      'channel-from': info.getChannelFrom(),
      'os-version': info.getOSVersion(),
      'app-native-version': BaseConfig.nativeVersion,
      'app-rn-version': BaseConfig.appVersion,
      longitude: info.getLongitude(),
      latitude: info.getLatitude(),
      lang: info.getLanguage(),
      timezone: info.getTimeZone(),
      'app-id': info.getAppId(),
      country: info.getCountry(),
      'app-market': MarketConfig.market,
    }
  }

  async #exchange({ address, isReplySealed, ...request }: SignedRequest, life: RequestLife) {
    const askedAt = serverNow()
    try {
      const { method, headers, body } = request
      const reply = await life.wait(this.#deps.fetch(address, { method, headers, body, signal: life.signal }))
      const envelope = await life.wait(readEnvelope(reply))
      resetOfflineToast()
      // Only for a valid envelope, because a gateway's error page may have another clock, and only for POST, because a
      // GET may be answered from a cache with an old date.
      if (!request.isForeign && method === 'POST') syncServerTime(reply.headers.get('date'), askedAt)
      if (AppConfig.IS_DEBUG && String(envelope.code) === ResponseCode.SIGN_ERROR) toast('签名失败')
      const sealed = isReplySealed && isRecord(envelope.data) && envelope.data.json
      if (!sealed || typeof sealed !== 'string') return envelope
      return normalize(JSON.parse(decryptText(sealed, this.#cipherKey())))
    } catch (error) {
      if (error instanceof RequestCancelled || error instanceof NoAnswer) throw error
      throw this.networkError({ cause: error, loss: life.loss })
    }
  }

  /** Returns the error of a request without a response. Only iPhones say in it that they are offline. */
  networkError(how?: ConstructorParameters<typeof NoAnswer>[1]): NoAnswer {
    if (this.#deps.isNetConnected()) return new NoAnswer(undefined, how)
    const message = t('request.text.network_abnormality_detected_please_chec')
    return new NoAnswer({ code: ResponseCode.NET_INVALID, message }, how)
  }

  #accept(reply: ApiResponse, { token, isForeign }: SignedRequest, options: RequestOptions): ApiResponse {
    const { code } = reply
    if (code === ResponseCode.Ok || code === ResponseCode.Ok_ || isForeign) return reply
    // A late response to a guest or to the previous user doesn't affect the current session.
    const isCurrent = token === this.#info.getAuthToken()
    if (code === 401 && isCurrent && !options.suppressLoginOnUnauthorized) appEvents.emit('need_login')
    throw failureOf(reply)
  }

  #signingKey() {
    const { IS_DEBUG, kAPPSIGNKEY_DEBUG, kAPPSIGNKEY_RELEASE } = AppConfig
    return IS_DEBUG && !this.#deps.region.isOnline() ? kAPPSIGNKEY_DEBUG : kAPPSIGNKEY_RELEASE
  }

  #cipherKey() {
    const { production, test } = settings.cipherKeys
    return this.#deps.region.isOnline() ? production : test
  }

  #encrypt(text: string) {
    // 24 of the 30 random digits of a UUID.
    const digits = uuid().replaceAll('-', '')
    return encryptText(text, this.#cipherKey(), digits.slice(0, 12) + digits.slice(17, 29))
  }
}

export const ApiClient = new RequestLayer({
  region: ServiceManager,
  fetch: (url, request) => fetch(url, request),
  isNetConnected: NetStatus.isNetConnected,
})
