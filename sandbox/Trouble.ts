import { createLog } from '../src/core/log'
import { Scope } from '../src/core/Scope'
import { Refusal } from './api/Call'
import type { Device } from './Records'
import type { ChatSession } from './socket/ChatSession'

const log = createLog('Sandbox')

/** How the next message is treated. Without any field it is answered as always. */
interface NextReply {
  /** Milliseconds before it begins; until then it is being processed. */
  delay?: number
  /** Milliseconds in which the server thinks, and says nothing at all. */
  thinks?: number
  /** It is refused in these words, which the phone doesn't know. */
  told?: string
  /** Refuses it with this state. */
  state?: 'unavailable' | 'missing' | 'denied' | 'failed' | 'rejected'
  /** Nothing comes at all. */
  silent?: boolean
  /** "Processing", whenever the phone asks, and never a reply. */
  processing?: boolean
  /** The connection breaks in the middle of a sentence. */
  drop?: boolean
  /** The chosen chat model can't be paid for. */
  unpaid?: boolean
}

/**
 * What can happen to a request: it never arrives; it is carried out when the phone has given up; it is carried out, and
 * its answer takes some seconds, or gets lost, or a gateway's page comes in its place.
 */
export const MISHAPS = ['lost', 'late', 'slow', 'unanswered', 'garbled'] as const
type Mishap = (typeof MISHAPS)[number]

/** What goes wrong, on demand: for tests and demonstrations. */
export class Trouble {
  readonly #chats: Set<ChatSession>
  readonly #signOutEverybody: () => void
  #nextReply: NextReply = {}
  /** By path, the next one first. */
  readonly #nextRequests = new Map<string, (Mishap | Refusal)[]>()
  #isBusy = false
  #forbidsPicture = false

  /** Milliseconds that every answer and every frame takes longer. */
  latency = 0
  /** The chat socket can't be reached. */
  isSocketDown = false
  /** The chat socket is taken, and closed at once. */
  hangsUp = false
  /** The phone is in a network that shows everybody its own sign-in page. */
  isPortal = false
  /** So long a phone takes to become that of who has signed in on it, in milliseconds. */
  bindingTakes = 0
  /** So much earlier the phone hears that it is done, in milliseconds. */
  bindingIsToldEarlier = 0
  /** Phones that are on this way, and whether they think that they have arrived. */
  readonly binding = new Map<Device, { isTold: boolean }>()
  /** The next ingots that should become diamonds return. */
  conversionFails = false
  /** What may be left out is: values in the role's form, which says null there, and the name and mark of a first outfit. */
  isSparse = false
  /** The role's form asks one question more than the one that is built in. */
  asksMore = false

  constructor(chats: Set<ChatSession>, signOutEverybody: () => void) {
    this.#chats = chats
    this.#signOutEverybody = signOutEverybody
  }

  /** Whether phones get as far as the chat socket. */
  get isChatReachable(): boolean {
    return !this.isSocketDown && !this.isPortal
  }

  /** As long as the slow network takes. */
  wait = (): Promise<void> => (this.latency ? new Scope().pause(this.latency) : Promise.resolve())

  /** Closes every chat socket; phones come back by themselves. */
  drop = (): void => {
    log.info('dropping the chat sockets', { open: this.#chats.size })
    for (const chat of [...this.#chats]) chat.drop()
  }

  /** The phone has a new address, and nobody tells: open chat sockets stay open and swallow everything. New ones work. */
  deaden = (): void => {
    for (const chat of this.#chats) chat.isDead = true
  }

  nextReply = (reply: NextReply): void => {
    this.#nextReply = reply
  }

  takeNextReply(): NextReply {
    const reply = this.#nextReply
    this.#nextReply = {}
    return reply
  }

  /** Something happens to the next request for a path. What is ordered after that happens to those that follow. */
  nextRequest = (path: string, mishap: Mishap | Refusal): void => {
    this.#nextRequests.set(path, [...(this.#nextRequests.get(path) ?? []), mishap])
  }

  /** Refuses the next request for a path. */
  refuse = (path: string, code: number, message = 'Refused on demand.'): void =>
    this.nextRequest(path, new Refusal(code, { en: message, zh: message }, 'on demand'))

  takeNextRequest(path: string): Mishap | Refusal | undefined {
    if (this.#isBusy) return new Refusal(500, { en: 'Busy.', zh: '系统繁忙' }, 'busy on demand')
    return this.#nextRequests.get(path)?.shift()
  }

  /** Answers with a sign-in page, as a hotel's Wi-Fi does, until told otherwise. Nothing reaches the API or the chat. */
  portal = (on: boolean): void => {
    this.isPortal = on
    if (on) this.drop()
  }

  /** Refuses everything with the code 500, until told otherwise. */
  busy = (on: boolean): void => {
    this.#isBusy = on
  }

  /** Does it later if binding takes its time. */
  bind(device: Device, bound: () => void) {
    if (!this.bindingTakes) return bound()
    const way = { isTold: false }
    this.binding.set(device, way)
    const tell = () => {
      way.isTold = true
      for (const chat of this.#chats)
        if (chat.device === device) chat.command('Bind', { uuid: crypto.randomUUID() })
    }
    const life = new Scope()
    if (this.bindingIsToldEarlier) life.after(this.bindingTakes - this.bindingIsToldEarlier, tell)
    life.after(this.bindingTakes, () => {
      this.binding.delete(device)
      bound()
    })
  }

  takeFailingConversion(): boolean {
    const fails = this.conversionFails
    this.conversionFails = false
    return fails
  }

  /** The next picture that somebody hands in breaks the rules. */
  forbidNextPicture = (): void => {
    this.#forbidsPicture = true
  }

  takeForbiddenPicture(): boolean {
    const isForbidden = this.#forbidsPicture
    this.#forbidsPicture = false
    return isForbidden
  }

  /** Every session token stops being good. */
  expireSessions = (): void => this.#signOutEverybody()

  /** Pushes another scene right now, whatever is going on. */
  pushScene = (): void => {
    for (const chat of this.#chats) chat.moveOn()
  }
}
