import type { Device, Person } from '../Records'
import type { Sandbox } from '../Sandbox'
import { Viewpoint } from '../Viewpoint'
import type { Texts } from '../world/types'

/** An error response. The app shows its message, so it is in the user's language. */
export class Refusal extends Error {
  readonly code: number
  readonly texts: Texts
  /** For the log: what was wrong with the request. */
  readonly reason?: string
  /** Further data for the app. */
  readonly data?: unknown

  constructor(code: number, texts: Texts, reason?: string, data?: unknown) {
    super(texts.en)
    this.code = code
    this.texts = texts
    this.reason = reason
    this.data = data
  }
}

const signedOut = () =>
  new Refusal(401, { en: 'Please sign in again.', zh: '登录已失效，请重新登录' }, 'no valid session')

export const badRequest = (reason: string) =>
  new Refusal(400, { en: 'The request is not complete.', zh: '参数错误' }, reason)

const GONE = {
  role: { en: 'This character isn’t here any more.', zh: '该角色已不存在' },
  outfit: { en: 'This outfit isn’t here any more.', zh: '该服饰已不存在' },
  device: { en: 'This device isn’t bound to your account any more.', zh: '该设备已解绑' },
  portrait: { en: 'This portrait isn’t here any more.', zh: '该形象已不存在' },
  voice: { en: 'This voice isn’t here any more.', zh: '该音色已不存在' },
  moment: { en: 'This moment isn’t here any more.', zh: '该朋友圈已不存在' },
}

/** Returns the refusal for something that was deleted, perhaps on another phone. */
export const gone = (what: keyof typeof GONE) =>
  new Refusal(404, GONE[what], `there is no such ${what}, or it isn’t the user’s`)

export const roleExpired = () =>
  new Refusal(2103, { en: 'Your time with this character has ended.', zh: '该角色的体验时间已结束' })

export const tooFewDiamonds = () => new Refusal(2046, { en: 'Not enough diamonds.', zh: '钻石余额不足' })

/** Returns the refusal of an order whose price isn't the current one. */
export const priceChanged = () =>
  new Refusal(30002, { en: 'The price has changed. Please look again.', zh: '价格已更新，请重新确认' })

/** A request: its user, origin and body. */
export class Call {
  readonly sandbox: Sandbox
  readonly path: string
  readonly headers: Headers
  readonly body: Record<string, unknown>
  /** True if the body was encrypted. */
  readonly isSealed: boolean
  readonly view: Viewpoint

  constructor(sandbox: Sandbox, request: Request, body: Record<string, unknown>, isSealed: boolean) {
    const { pathname, origin } = new URL(request.url)
    this.sandbox = sandbox
    this.path = pathname
    this.headers = request.headers
    this.body = body
    this.isSealed = isSealed
    this.view = new Viewpoint(origin, request.headers.get('lang'))
  }

  get isGlobal(): boolean {
    return this.headers.get('app-market') !== 'china'
  }

  get token(): string {
    return this.headers.get('badge-auth-token') ?? ''
  }

  /** The user who is signed in; throws if the token has expired. */
  get person(): Person | undefined {
    if (!this.token) return undefined
    const person = this.sandbox.records.session(this.token)
    if (!person) throw signedOut()
    return person
  }

  /** The user who is signed in; throws for guests. */
  get user(): Person {
    const { person } = this
    if (!person) throw signedOut()
    return person
  }

  /** The user who is signed in, else the guest named in the request. */
  get anybody(): Person {
    const { person } = this
    if (person) return person
    const guest = this.sandbox.guest(this.id('userId'))
    if (!guest) throw badRequest('userId names no guest')
    return guest
  }

  /** Returns the device named by serial number or binding id. */
  device(field: 'toySn' | 'serialNumber' | 'userToyId'): Device {
    const value = this.text(field)
    const name = field === 'serialNumber' ? 'toySn' : field
    const device = this.sandbox.records.devices.find(known => known[name] === value)
    if (!device) throw badRequest(`${field} names no device`)
    return device
  }

  /** Returns the device by its MAC address, which some requests send in the field of the serial number. */
  deviceByMac(field: string): Device {
    const macId = this.text(field)
    const device = this.sandbox.records.devices.find(known => known.macId === macId)
    if (!device) throw badRequest(`${field} is no device's address`)
    return device
  }

  /** Returns the role named in the request; throws if there is none. */
  role(field = 'roleId') {
    const role = this.sandbox.cast.find(this.id(field))
    if (!role) throw gone('role')
    return role
  }

  text(field: string): string {
    const value = this.body[field]
    if (typeof value !== 'string' || !value.trim()) throw badRequest(`${field} must be a text`)
    return value
  }

  optional(field: string): string {
    const value = this.body[field]
    if (value === undefined || value === null) return ''
    return String(value)
  }

  /** Returns an id, which the app sends as a number or as text. */
  id(field: string): string {
    const value = this.body[field]
    if ((typeof value !== 'string' && typeof value !== 'number') || value === '')
      throw badRequest(`${field} must be an id`)
    return String(value)
  }

  number(field: string): number {
    const value = this.body[field]
    if (typeof value !== 'number' || !Number.isFinite(value)) throw badRequest(`${field} must be a number`)
    return value
  }

  list(field: string): unknown[] {
    const value = this.body[field]
    if (!Array.isArray(value)) throw badRequest(`${field} must be a list`)
    return value
  }
}

/** Returns the response's `data`, or throws a `Refusal`. */
export type Handler = (call: Call) => unknown
export type Routes = Record<string, Handler>

/** Refuses requests that aren't encrypted. */
export const sealed =
  (handler: Handler): Handler =>
  call => {
    if (!call.isSealed) throw badRequest('the body must be encrypted (params_encrypt)')
    return handler(call)
  }

/** For requests that only read records: servers that are behind answer them from a copy that is half a second old. */
export const fromReplica =
  (handler: Handler): Handler =>
  call =>
    call.sandbox.records.readLate(() => handler(call))
