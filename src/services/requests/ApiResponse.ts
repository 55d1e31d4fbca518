import { isRecord } from '../../core/isRecord'
import { ResponseCode } from './ResponseCode'

/** The envelope of every reply. */
export interface ApiResponse<Data = unknown> {
  /** The numbers 0 and 200 are success. */
  code: number | string
  /** On success never null, but a reply without data has none. */
  data?: Data
  message?: string
}

/** What a reply says, whether the server puts it into the data or beside it. */
export const fieldsOf = <Data>(reply: ApiResponse<Data>): Partial<Data> => ({
  ...(reply as object),
  ...reply.data,
})

/** What a request fails with, unless its caller ended it: always a `Refusal` or `NoAnswer`. */
export abstract class RequestFailure extends Error {
  readonly code?: number | string
  readonly data?: unknown

  constructor({ code, data, message }: Partial<ApiResponse>, options?: ErrorOptions) {
    // Servers may put anything here, and an Error would turn it into text.
    super(typeof message === 'string' ? message : '', options)
    this.code = code
    this.data = data
  }

  /** What the log file holds of it: the server's words may be about people. */
  toJSON() {
    return `${this.name} ${this.code ?? ''}`.trimEnd()
  }
}

/** The server has read the request and said no: nothing was done. */
export class Refusal extends RequestFailure {
  override name = 'Refusal'
}

/** Nobody knows whether it was done: the phone was offline, time was up, or what came is no answer. */
export class NoAnswer extends RequestFailure {
  override name = 'NoAnswer'

  /** A toast has words for this message. */
  constructor(reply: Partial<ApiResponse> = { message: 'Network request failed' }, options?: ErrorOptions) {
    super(reply, options)
  }

  /** The server's own words, or that the phone is offline; all others only say that it failed. */
  get hasWords() {
    return this.message !== '' && this.code !== undefined && this.code !== ResponseCode.UNREADABLE
  }
}

/** Whether the server refused for this reason. Its codes come as numbers or as text. */
export const isRefusal = (error: unknown, code: number | string): boolean =>
  error instanceof Refusal && String(error.code) === String(code)

/** A server in trouble may have done its work all the same, and a success that isn't one says nothing. */
const saysNothing = (code: unknown) =>
  code === undefined || code === '' || code === '0' || code === '200' || Math.trunc(Number(code) / 100) === 5

/** An envelope that isn't a success, as the failure that it tells of. Some name their code in the data alone. */
export function failureOf(reply: Partial<ApiResponse>): RequestFailure {
  const code = reply.code ?? (isRecord(reply.data) ? (reply.data.code as ApiResponse['code']) : undefined)
  return saysNothing(code) ? new NoAnswer({ ...reply, code }) : new Refusal({ ...reply, code })
}

/** The caller's signal ended the request; nobody needs to be told. */
export class RequestCancelled extends Error {
  override name = 'RequestCancelled'

  constructor() {
    super('Request cancelled')
  }
}
