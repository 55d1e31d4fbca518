import { sandboxKeys } from '../../src/config/sandboxKeys'
import { createLog } from '../../src/core/log'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import { decryptText, encryptText } from '../../src/services/requests/requestCipher'
import { reworded } from '../habits'
import type { Sandbox } from '../Sandbox'
import { toJson } from '../toJson'
import { Viewpoint } from '../Viewpoint'
import { account } from './account'
import { badgeShop } from './badgeShop'
import { badges } from './badges'
import { Call, type Handler, Refusal } from './Call'
import { chat } from './chat'
import { chatGoodsRoutes } from './chatGoods'
import { cloneVoices } from './cloneVoices'
import { configuration } from './configuration'
import { devices } from './devices'
import { income } from './income'
import { invitation } from './invitation'
import { login } from './login'
import { moments } from './moments'
import { outfitOrders } from './outfitOrders'
import { props } from './props'
import { recharge } from './recharge'
import { rolePages } from './rolePages'
import { roles } from './roles'
import { signatureFault } from './signature'
import { square } from './square'
import { wallet } from './wallet'
import { workOutfits } from './workOutfits'
import { works } from './works'

const log = createLog('Sandbox')

/** The code that the real servers return. */
const WRONG_SIGNATURE = 4501011

/** Longer than the app's time-out for requests. */
const GIVES_UP = 35 * SECOND
/** Long enough for the chat socket to report the result before the response arrives. */
const SLOW = 3 * SECOND

const routes: Record<string, Handler> = {
  ...account,
  ...badges,
  ...badgeShop,
  ...chat,
  ...chatGoodsRoutes,
  ...cloneVoices,
  ...configuration,
  ...devices,
  ...income,
  ...invitation,
  ...login,
  ...moments,
  ...outfitOrders,
  ...props,
  ...recharge,
  ...rolePages,
  ...roles,
  ...square,
  ...wallet,
  ...workOutfits,
  ...works,
}

interface Envelope {
  code: number
  data?: unknown
  message: string
}

const answerWith = (json: string) => new Response(json, { headers: { 'Content-Type': 'application/json' } })

/**
 * Answers in place of the servers, as a gateway or a captive portal does. The date is wrong on purpose: the app must
 * not take the server's time from such a page.
 */
export const page = (title: string, status: number) =>
  new Response(`<!doctype html><title>${title}</title><h1>${title}</h1>`, {
    status,
    headers: { 'Content-Type': 'text/html', Date: 'Sat, 01 Jan 2000 00:00:00 GMT' },
  })

/** Returns a response whose body breaks off. */
const brokenOff = () =>
  new Response(
    new ReadableStream({
      async pull(stream) {
        await new Scope().pause(50)
        if (this.begun) stream.error(new Error('broken off on demand'))
        else stream.enqueue(new TextEncoder().encode('{'))
        this.begun = true
      },
    } as UnderlyingDefaultSource & { begun?: boolean }),
  )

/** The HTTP API. Checks requests as strictly as the real servers; the log says why one was refused. */
export class Api {
  readonly #sandbox: Sandbox
  /** The last response to each phone, by path. */
  readonly #last = new Map<string, { wishes: string; data: string }>()

  constructor(sandbox: Sandbox) {
    this.#sandbox = sandbox
  }

  /** True for API paths; all others are pages and files. */
  owns = (path: string): boolean => /^\/(api|tool|promotion)\//.test(path)

  answer = async (request: Request): Promise<Response> => {
    const { pathname, origin } = new URL(request.url)
    const { trouble } = this.#sandbox
    const mishap = trouble.takeNextRequest(pathname)
    if (mishap === 'lost') return brokenOff()
    if (mishap === 'late') await new Scope().pause(GIVES_UP)
    const { read } = new Viewpoint(origin, request.headers.get('lang'))
    /** Key of an encrypted request; encrypts the response, too. */
    let key: string | undefined
    let envelope: Envelope
    try {
      const text = await request.text()
      const fault = signatureFault(request, text)
      if (fault) throw new Refusal(WRONG_SIGNATURE, { en: 'Wrong signature.', zh: '签名错误' }, fault)
      const handler = routes[pathname]
      if (!handler) throw new Refusal(404, { en: 'Not found.', zh: '接口不存在' }, 'no such path')
      const body = this.#read(request, text)
      key = body.key
      if (mishap instanceof Refusal) throw mishap
      const call = new Call(this.#sandbox, request, body.body, key !== undefined)
      const question = `${pathname} ${call.token}`
      const wishes = JSON.stringify(body.body)
      const last = this.#last.get(question)
      const isOlder = mishap === 'older' && last?.wishes === wishes
      const { records } = this.#sandbox
      records.changing()
      const data = isOlder ? JSON.parse(last.data) : await handler(call)
      if (data !== undefined) this.#last.set(question, { wishes, data: JSON.stringify(data) })
      records.changed()
      if (mishap === 'slow') await new Scope().pause(SLOW)
      if (mishap === 'unanswered') return brokenOff()
      if (mishap === 'garbled') return page('502 Bad Gateway', 502)
      const { habits } = trouble
      const code = habits.includes('200') ? 200 : 0
      envelope = { code, data: reworded(data ?? null, habits, pathname), message: 'success' }
    } catch (error) {
      if (!(error instanceof Refusal)) {
        log.error('the sandbox itself failed', { path: pathname, error })
        envelope = { code: 500, message: read({ en: 'Something went wrong.', zh: '服务器开小差了' }) }
      } else {
        log.warn('refused', { path: pathname, code: error.code, reason: error.reason })
        envelope = { code: error.code, data: error.data, message: read(error.texts) }
      }
    }
    const text = toJson(envelope, trouble.urlsLast)
    if (!key) return answerWith(text)
    const nonce = Buffer.from(crypto.getRandomValues(new Uint8Array(12))).toString('hex')
    const json = encryptText(text, key, nonce)
    return answerWith(JSON.stringify({ code: 0, data: { json }, message: 'success' }))
  }

  #read(request: Request, text: string) {
    const bad = (reason: string) => new Refusal(400, { en: 'Bad request.', zh: '请求格式错误' }, reason)
    const parse = (json: string): Record<string, unknown> => {
      let body: unknown
      try {
        body = JSON.parse(json)
      } catch {
        throw bad('the body is not JSON')
      }
      if (typeof body !== 'object' || body === null || Array.isArray(body)) throw bad('the body is no object')
      return body as Record<string, unknown>
    }
    if (request.method === 'GET') return { body: Object.fromEntries(new URL(request.url).searchParams) }
    const body = text ? parse(text) : {}
    const { json } = body
    if (typeof json !== 'string') return { body }
    for (const key of Object.values(sandboxKeys.cipherKeys)) {
      try {
        return { body: parse(decryptText(json, key)), key }
      } catch (error) {
        if (error instanceof Refusal) throw error
      }
    }
    throw bad('the body can’t be decrypted')
  }
}
