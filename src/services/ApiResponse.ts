/** The envelope of every reply. */
export interface ApiResponse<Data = unknown> {
  /** 0 and 200 are success. */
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
  code: number | string
  data?: unknown
  originError?: unknown

  constructor(reply: ApiResponse) {
    super(reply.message)
    this.code = reply.code
    this.data = reply.data
    this.originError = reply.originError
  }
}

/** The server's code in a failure, if it came from the server. */
export const failureCode = (error: unknown): number | string | undefined =>
  error instanceof ApiFailure ? error.code : undefined
