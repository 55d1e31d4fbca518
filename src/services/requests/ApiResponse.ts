import { isRecord } from '../../core/isRecord'
import { ResponseCode } from './ResponseCode'

/** The envelope of every response. */
export interface ApiResponse<Data = unknown> {
  /** 0 and 200 mean success. */
  code: number | string
  /** Never null on success; undefined if the response has no data. */
  data?: Data
  message?: string
}

/** Merges the envelope and its data, for responses that put their fields in either. */
export const fieldsOf = <Data>(reply: ApiResponse<Data>): Partial<Data> => ({
  ...(reply as object),
  ...reply.data,
})

/** A failed request: always a `Refusal` or a `NoAnswer`. Cancelled requests reject with `RequestCancelled` instead. */
export abstract class RequestFailure extends Error {
  readonly code?: number | string
  readonly data?: unknown

  constructor({ code, data, message }: Partial<ApiResponse>, options?: ErrorOptions) {
    // The server's message may be of any type; Error would convert it to text.
    super(typeof message === 'string' ? message : '', options)
    this.code = code
    this.data = data
  }

  /** For the log file: leaves out the message, which may contain personal data. */
  toJSON() {
    return `${this.name} ${this.code ?? ''}`.trimEnd()
  }
}

/** The server refused the request and did nothing. */
export class Refusal extends RequestFailure {
  override name = 'Refusal'
}

/**
 * How the line ended a request. "offline": the phone was offline when the request was sent, or says so: some phones
 * always do. "cut": the connection broke before the response, so the server may still be working on the request.
 */
export type Loss = 'offline' | 'cut'

/**
 * The outcome is unknown: the phone was offline or lost its line, the request timed out, or the response was invalid.
 * The server may have carried it out.
 */
export class NoAnswer extends RequestFailure {
  /** Number of instances: tells whether an answer got lost meanwhile, also one whose loss was caught. */
  static count = 0
  override name = 'NoAnswer'
  /** Undefined after a time-out, and if a server has responded. */
  readonly loss?: Loss

  /** `Toast` translates the default message. */
  constructor(
    reply: Partial<ApiResponse> = { message: 'Network request failed' },
    { loss, ...options }: ErrorOptions & { loss?: Loss } = {},
  ) {
    super(reply, options)
    this.loss = loss
    NoAnswer.count++
  }

  /** True if no server has responded at all. */
  get isNetworkError() {
    return this.code === undefined || this.code === ResponseCode.NET_INVALID
  }

  /** True if `message` is worth showing: it comes from the server, or says that the phone is offline. */
  get hasWords() {
    return this.message !== '' && this.code !== undefined && this.code !== ResponseCode.UNREADABLE
  }

  /** False if nothing tells what has become of the request: the server may still be working on it. */
  get isExplained() {
    return this.hasWords && this.loss !== 'cut'
  }
}

/** True if the server refused with this code. The server sends codes as numbers or as text. */
export const isRefusal = (error: unknown, code: number | string): boolean =>
  error instanceof Refusal && String(error.code) === String(code)

/**
 * True for codes that leave the outcome unknown: a server error (5xx) may occur after the work was done, and a missing
 * code or a success code doesn't explain a failure.
 */
const saysNothing = (code: unknown) =>
  code === undefined || code === '' || code === '0' || code === '200' || Math.trunc(Number(code) / 100) === 5

/** Returns the error for an envelope that isn't a success. Some have their code only in the data. */
export function failureOf(reply: Partial<ApiResponse>): RequestFailure {
  const code = reply.code ?? (isRecord(reply.data) ? (reply.data.code as ApiResponse['code']) : undefined)
  return saysNothing(code) ? new NoAnswer({ ...reply, code }) : new Refusal({ ...reply, code })
}

/** The caller aborted the request; the user needs no message. */
export class RequestCancelled extends Error {
  override name = 'RequestCancelled'

  constructor() {
    super('Request cancelled')
  }
}
