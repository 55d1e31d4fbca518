import { createLog } from '../src/core/log'
import { WsCommandMethod } from '../src/page/chat/ChatConstants'
import type { Code } from './Codes'
import { PROVIDERS } from './Providers'
import type { Sandbox } from './Sandbox'

const log = createLog('Sandbox')

type Order = Record<string, unknown>

/** Steers the sandbox by hand: `POST /sandbox/<order>` with JSON, `GET /sandbox` for what is going on. */
export class Control {
  readonly #sandbox: Sandbox

  constructor(sandbox: Sandbox) {
    this.#sandbox = sandbox
  }

  readonly #orders: Record<string, (order: Order) => unknown> = {
    drop: () => this.#sandbox.trouble.drop(),
    socket: ({ down }) => {
      this.#sandbox.trouble.isSocketDown = down === true
      if (down) this.#sandbox.trouble.drop()
    },
    reply: order => this.#sandbox.trouble.nextReply(order),
    refuse: ({ path, code, message }) =>
      this.#sandbox.trouble.refuse(
        String(path),
        Number(code),
        message === undefined ? undefined : String(message),
      ),
    expire: () => this.#sandbox.trouble.expireSessions(),
    slow: ({ ms }) => {
      this.#sandbox.trouble.latency = Number(ms ?? 0)
    },
    configure: order => void Object.assign(this.#sandbox.remote, order),
    scene: () => this.#sandbox.trouble.pushScene(),
    photo: () => {
      for (const chat of this.#sandbox.chats) chat.offerPhoto()
    },
    command: ({ method, parameters }) => {
      const known = Object.values(WsCommandMethod).find(name => name === method)
      if (!known) throw new Error(`method must be one of ${Object.values(WsCommandMethod).join(', ')}`)
      for (const chat of this.#sandbox.chats) chat.command(known, (parameters ?? {}) as Order)
    },
    // What the sign-in sheets of Apple, Google and Facebook give to a phone.
    identity: ({ provider, nonce, email }) => {
      const known = PROVIDERS.find(name => name === provider)
      if (!known || !email)
        throw new Error(`provider must be one of ${PROVIDERS.join(', ')}, and email is needed`)
      return this.#sandbox.providers.signIn(known, String(nonce ?? ''), String(email))
    },
  }

  owns = (path: string): boolean => path === '/sandbox' || path.startsWith('/sandbox/')

  answer = async (request: Request): Promise<Response> => {
    const name = new URL(request.url).pathname.replace(/^\/sandbox\/?/, '')
    if (request.method === 'GET') {
      if (name === 'codes') return this.#codes()
      return Response.json({
        phones: [...this.#sandbox.chats].map(chat => chat.describe()),
        codes: this.#sandbox.codes.valid,
        orders: Object.keys(this.#orders),
      })
    }
    const order = this.#orders[name]
    if (!order) return Response.json({ orders: Object.keys(this.#orders) }, { status: 404 })
    try {
      const text = await request.text()
      const result = order(text ? JSON.parse(text) : {})
      log.info(`ordered: ${name}`)
      return Response.json(result ?? { done: true })
    } catch (error) {
      return Response.json({ error: error instanceof Error ? error.message : String(error) }, { status: 400 })
    }
  }

  /** An event for every code: those that are still good at once, each new one as it is sent. */
  #codes(): Response {
    const { codes } = this.#sandbox
    let stop = () => {}
    const events = new ReadableStream<Uint8Array>({
      start(stream) {
        const tell = (code: Code) =>
          stream.enqueue(new TextEncoder().encode(`data: ${JSON.stringify(code)}\n\n`))
        for (const code of codes.valid) tell(code)
        stop = codes.events.on('sent', tell)
      },
      cancel: () => stop(),
    })
    return new Response(events, {
      headers: { 'content-type': 'text/event-stream', 'cache-control': 'no-cache' },
    })
  }
}
