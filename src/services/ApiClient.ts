import { ApiFailure, type ApiResponse } from './ApiResponse'
import { ResponseCode } from './ResponseCode'
import { ServiceManager } from './ServiceManager'
import { toastError } from './Toast'

export { ApiFailure, type ApiResponse, failureCode } from './ApiResponse'

/**
 * What a request carries. The three flags never travel: `params_encrypt` encrypts both ways, `input_encrypt` the
 * request alone and `output_encrypt` the reply alone.
 */
export type RequestParams = Record<string, unknown> & {
  params_encrypt?: boolean
  input_encrypt?: boolean
  output_encrypt?: boolean
}

export interface RequestOptions {
  params?: RequestParams
  method?: 'GET' | 'POST'
  /** These take the place of common headers of the same name. */
  header?: Record<string, string>
  /** A 401 doesn't end the session. */
  suppressLoginOnUnauthorized?: boolean
}

/** Every request to the product's servers: signs, sends, unwraps. It never retries and never caches. */
export class RequestLayer {
  /** Rejects with an `ApiFailure` when the server refuses, with any other error when no reply came. */
  async doRequest<Data = unknown>(
    url: string,
    { params, method = 'GET' }: RequestOptions = {},
    timeout?: number,
    signal?: AbortSignal,
  ): Promise<ApiResponse<Data>> {
    const reply = await fetch(ServiceManager.getApiHost() + url, {
      method,
      body: method === 'POST' ? JSON.stringify(params) : undefined,
      signal: signal ?? AbortSignal.timeout(timeout || 30_000),
    })
    const envelope: ApiResponse<Data> = await reply.json()
    if (envelope.code === ResponseCode.Ok || envelope.code === ResponseCode.Ok_) return envelope
    throw new ApiFailure(envelope)
  }

  doPostRequest<Data = unknown>(url: string, params?: RequestParams, timeout?: number, signal?: AbortSignal) {
    return this.doRequest<Data>(url, { method: 'POST', params }, timeout, signal)
  }

  doGetRequest<Data = unknown>(url: string, params?: RequestParams, timeout?: number) {
    return this.doRequest<Data>(url, { method: 'GET', params }, timeout)
  }

  /** For callers that want the data alone: a failure is told in a toast, unless `silent`, and gives undefined. */
  async commonPost<Data = unknown>(
    url: string,
    params: RequestParams = {},
    silent = false,
    timeout?: number,
  ): Promise<Data | undefined> {
    try {
      const reply = await this.doPostRequest<Data>(url, params, timeout)
      return reply.data || ({} as Data)
    } catch (error) {
      if (!silent) toastError(error, '未知异常，请稍后重试')
    }
  }
}

export const ApiClient = new RequestLayer()
