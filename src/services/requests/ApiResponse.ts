import { ResponseCode } from './ResponseCode'

/** The envelope of every reply. */
export interface ApiResponse<Data = unknown> {
  /** The numbers 0 and 200 are success. */
  code: number | string
  /** On success never null, but a reply without data has none. */
  data?: Data
  message?: string
  /** What came instead of an envelope. */
  originError?: unknown
}

/** A refused request: the reply's envelope as an error, so that it can be thrown, logged and told apart. */
export class ApiFailure extends Error implements ApiResponse {
  override name = 'ApiFailure'
  readonly code: number | string
  readonly data?: unknown
  readonly originError?: unknown

  constructor({ code, data, message, originError }: ApiResponse) {
    super(message)
    this.code = code
    this.data = data
    this.originError = originError
  }

  /** What the log file holds of it: the server's words may be about people. */
  toJSON() {
    return `${this.name} ${this.code}`
  }
}

/** The server's code in a failure; nothing when no reply came. */
export const failureCode = (error: unknown): number | string | undefined =>
  error instanceof ApiFailure ? error.code : undefined

/** Whether the server refused for this reason. Its codes come as numbers or as text. */
export const isRefusal = (error: unknown, code: number | string): boolean =>
  String(failureCode(error)) === String(code)

/** No reply came: the connection failed, or the time was up. A toast has words for this message. */
export class TransportFailure extends Error {
  override name = 'TransportFailure'

  constructor(cause?: unknown) {
    super('Network request failed', { cause })
  }
}

/** Whether the network is to blame: the server hasn't answered at all. */
export const isUnreachable = (error: unknown): boolean =>
  error instanceof TransportFailure || isRefusal(error, ResponseCode.NET_INVALID)

/** Whether the server may have done it all the same: no answer came, or none that can be read. */
export const isOutcomeUnknown = (error: unknown): boolean =>
  !(error instanceof ApiFailure) || isUnreachable(error) || isRefusal(error, ResponseCode.UNREADABLE)

/** The caller's signal ended the request; nobody needs to be told. */
export class RequestCancelled extends Error {
  override name = 'RequestCancelled'

  constructor() {
    super('Request cancelled')
  }
}
