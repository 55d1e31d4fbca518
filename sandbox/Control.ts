import { createLog } from '../src/core/log'
import { HOUR, MINUTE } from '../src/core/time'
import { WsCommandMethod } from '../src/page/chat/ChatConstants'
import type { Code } from './Codes'
import { HABITS } from './habits'
import { sendFans } from './income/fans'
import { incomeOf } from './income/Income'
import { giveCommonPast } from './Past'
import { CARDS, type CardName, giveCard } from './Props'
import { PROVIDERS } from './Providers'
import { prices } from './prices'
import type { Sandbox } from './Sandbox'
import { counter } from './shop/counter'
import { MISHAPS } from './Trouble'
import { FAULTS } from './Updates'
import { finishWorks } from './works/works'

const log = createLog('Sandbox')

type Order = Record<string, unknown>

/** The endpoints that control the sandbox: `POST /sandbox/<order>` with JSON, `GET /sandbox` for its state. */
export class Control {
  readonly #sandbox: Sandbox

  constructor(sandbox: Sandbox) {
    this.#sandbox = sandbox
  }

  readonly #orders: Record<string, (order: Order) => unknown> = {
    release: ({ version, fault }) =>
      this.#sandbox.updates.release(
        String(version),
        FAULTS.find(known => known === fault),
      ),
    app: ({ version, forced }) => this.#sandbox.updates.offerApp(String(version), forced === true),
    drop: () => this.#sandbox.trouble.drop(),
    dead: () => this.#sandbox.trouble.freezeConnection(),
    socket: ({ down, hangsUp }) => {
      const { trouble } = this.#sandbox
      trouble.isSocketDown = down === true
      trouble.hangsUp = hangsUp === true
      if (down || hangsUp) trouble.drop()
    },
    bind: ({ ms, early, drop, fails }) => {
      const { trouble } = this.#sandbox
      trouble.bindingTakes = Number(ms ?? 0)
      trouble.bindingReportedEarly = Number(early ?? 0)
      trouble.bindingDrops = drop === true
      trouble.bindingFails = fails === true
    },
    reply: order => this.#sandbox.trouble.nextReply(order),
    refuse: ({ path, code, message }) =>
      this.#sandbox.trouble.refuse(
        String(path),
        Number(code),
        message === undefined ? undefined : String(message),
      ),
    request: ({ path, is }) => {
      const mishap = MISHAPS.find(known => known === is)
      if (!mishap) throw new Error(`is must be one of ${MISHAPS.join(', ')}`)
      this.#sandbox.trouble.nextRequest(String(path), mishap)
    },
    portal: ({ on }) => this.#sandbox.trouble.portal(on === true),
    busy: ({ on }) => this.#sandbox.trouble.busy(on === true),
    // Lets invented users unlock all published roles of users.
    fans: ({ count }) => sendFans(this.#sandbox.records.people, Number(count ?? 10)),
    convert: ({ fail }) => {
      this.#sandbox.trouble.conversionFails = fail === true
    },
    // Gives each connected user a Stripe account, or with `account` completes its onboarding, as the payout page does.
    stripe: ({ account }) => {
      const { chats, records } = this.#sandbox
      const people = account ? records.people : [...chats].map(({ person }) => person)
      for (const income of people.map(incomeOf))
        if (!account) income.stripe = { id: crypto.randomUUID(), isOpen: false }
        else if (income.stripe?.id === account) income.stripe.isOpen = true
    },
    // Sets the result of the next speech recognition.
    heard: ({ text }) => {
      this.#sandbox.heardNext = String(text)
    },
    picture: () => this.#sandbox.trouble.forbidNextPicture(),
    servers: ({ habits = [], urlsLast = HOUR }) => {
      const wanted = [habits].flat()
      const known = HABITS.filter(habit => wanted.includes(habit))
      if (known.length < wanted.length) throw new Error(`habits are ${HABITS.join(', ')}`)
      this.#sandbox.trouble.habits = known
      this.#sandbox.trouble.urlsLast = Number(urlsLast)
    },
    question: ({ on }) => {
      this.#sandbox.trouble.asksMore = on === true
    },
    expire: () => this.#sandbox.trouble.expireSessions(),
    slow: ({ ms }) => {
      this.#sandbox.trouble.latency = Number(ms ?? 0)
    },
    finish: () => {
      const { people } = this.#sandbox.records
      finishWorks(people)
      for (const order of people.flatMap(({ orders }) => orders))
        order.until = Math.min(order.until, Date.now())
    },
    configure: order => void Object.assign(this.#sandbox.remote, order),
    scene: () => this.#sandbox.trouble.pushScene(),
    photo: () => {
      const offered = [...this.#sandbox.chats].filter(chat => chat.offerPhoto())
      if (!offered.length) throw new Error('nobody is signed in on a phone, or the role has no picture left')
    },
    command: ({ method, parameters }) => {
      const known = Object.values(WsCommandMethod).find(name => name === method)
      if (!known) throw new Error(`method must be one of ${Object.values(WsCommandMethod).join(', ')}`)
      for (const chat of this.#sandbox.chats) chat.command(known, (parameters ?? {}) as Order)
    },
    // Gives each connected user a card that unlocks a role.
    prop: ({ card, minutes }) => {
      const name = Object.keys(CARDS).find(known => known === card) as CardName | undefined
      if (!name) throw new Error(`card must be one of ${Object.keys(CARDS).join(', ')}`)
      const lasts = minutes === undefined ? undefined : Number(minutes) * MINUTE
      const people = new Set([...this.#sandbox.chats].map(({ person }) => person))
      for (const person of people) giveCard(this.#sandbox.records, person, name, lasts)
    },
    // Lets the active role of each phone post a moment, or lets the next ordered picture or film fail.
    moment: ({ fail, level }) => {
      this.#sandbox.moments.failsNext = fail === true
      if (!fail)
        for (const { person, role } of this.#sandbox.chats)
          if (role) this.#sandbox.moments.post(person, role, Date.now(), level as 1 | 2 | 3 | undefined)
    },
    // Fills the home screen of each connected user with roles.
    roles: ({ count }) => {
      const { cast, chats, records } = this.#sandbox
      for (const { person } of chats) cast.fillHome(person, Number(count ?? 300))
      records.changed()
    },
    // Adds invented rounds to the history of each connected user and the active role.
    past: ({ rounds }) => {
      for (const { person, role, view } of this.#sandbox.chats)
        if (role) giveCommonPast(person, role, view, Number(rounds ?? 120))
    },
    // Advances the date by one day for all users.
    day: () => {
      for (const person of this.#sandbox.records.people) person.daysAhead = (person.daysAhead ?? 0) + 1
      for (const chat of this.#sandbox.chats) chat.wake()
      this.#sandbox.records.changed()
    },
    // Makes a new badge, or registers the one with this MAC address again.
    badge: ({ macId }) => {
      const { toySn, macId: address } = this.#sandbox.badges.make(macId ? String(macId) : undefined)
      return { toySn, macId: address }
    },
    agent: ({ token }) => this.#sandbox.badges.callAgent(String(token)),
    sale: ({ percent }) => {
      this.#sandbox.recharges.discount = Number(percent ?? 0)
    },
    dearer: ({ diamonds }) => {
      const { making } = prices
      for (const operation of Object.keys(making)) making[operation]! += Number(diamonds ?? 1)
    },
    // The simulated phone's access to app stores and payment providers.
    counter: ({ ask, ...details }) => {
      const clerk: Record<string, (details: Order) => unknown> = counter(this.#sandbox)
      if (!clerk[String(ask)]) throw new Error(`ask must be one of ${Object.keys(clerk).join(', ')}`)
      return clerk[String(ask)]!(details)
    },
    // The simulated phone's access to the sign-in of Apple, Google and Facebook.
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
      const { badges, codes } = this.#sandbox
      if (name === 'codes')
        return tellAsItComes<Code[]>(tell => {
          const tellAll = () => tell(codes.valid)
          tellAll()
          return codes.events.on('changed', tellAll)
        })
      const program = new URL(request.url).searchParams.get('program')
      if (name === 'computer' && program) return tellAsItComes(tell => badges.run(program, tell))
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
}

/** Returns a stream of server-sent events; `listen` subscribes, and returns a function that unsubscribes. */
function tellAsItComes<Event>(listen: (tell: (event: Event) => void) => () => void): Response {
  let stop = () => {}
  const events = new ReadableStream<Uint8Array>({
    start(stream) {
      stop = listen(event => stream.enqueue(new TextEncoder().encode(`data: ${JSON.stringify(event)}\n\n`)))
    },
    cancel: () => stop(),
  })
  return new Response(events, {
    headers: { 'content-type': 'text/event-stream', 'cache-control': 'no-cache' },
  })
}
