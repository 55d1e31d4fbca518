import { createLog } from '../src/core/log'
import { Scope } from '../src/core/Scope'
import { HOUR } from '../src/core/time'
import { Refusal } from './api/Call'
import type { Habit } from './habits'
import type { Device } from './Records'
import type { ChatSession } from './socket/ChatSession'

const log = createLog('Sandbox')

/** How the next message is treated. Without any field it is answered normally. */
export interface NextReply {
  /** Milliseconds before the reply starts; until then its state is "processing". */
  delay?: number
  /** Milliseconds before anything at all is sent. */
  thinks?: number
  /** Refuses the message with this text, which the app doesn't know. */
  toast?: string
  /** Refuses the message with this state. */
  state?: 'unavailable' | 'missing' | 'denied' | 'failed' | 'rejected'
  /** Never replies. */
  silent?: boolean
  /** Never replies, but reports "processing" whenever the phone asks. */
  processing?: boolean
  /** Closes the connection in the middle of a sentence. */
  drop?: boolean
  /** Packets of voice after which nothing more of the reply is sent, though the connection stays open. */
  falters?: number
  /** Refuses the chat model because the user can't pay for it. */
  unpaid?: boolean
}

/**
 * What can happen to a request. `lost`: it isn't carried out. `late`: it is carried out after the phone's time-out.
 * `slow`, `unanswered`, `garbled`: it is carried out, but the response takes seconds, is lost, or is a gateway's error
 * page. `older`: a server that lags behind repeats its last response to the same question.
 */
export const MISHAPS = ['lost', 'late', 'slow', 'unanswered', 'garbled', 'older'] as const
type Mishap = (typeof MISHAPS)[number]

/** Faults on demand, for tests and demonstrations. */
export class Trouble {
  readonly #chats: Set<ChatSession>
  readonly #signOutEverybody: () => void
  #nextReply: NextReply = {}
  /** By path; the first one applies to the next request. */
  readonly #nextRequests = new Map<string, (Mishap | Refusal)[]>()
  #isBusy = false
  #forbidsPicture = false

  /** Milliseconds added to every response and every frame. */
  latency = 0
  /** Refuses connections to the chat socket. */
  isSocketDown = false
  /** Accepts connections to the chat socket, and closes them at once. */
  hangsUp = false
  /** Answers every request with a sign-in page, as a captive portal does. */
  isPortal = false
  /** Milliseconds until a phone is bound to the user who signed in on it. */
  bindingTakes = 0
  /** Milliseconds by which the phone is told too early that it is bound. */
  bindingReportedEarly = 0
  /** Closes the phone's chat socket when its binding begins: it reconnects while it is still the guest's. */
  bindingDrops = false
  /** Bindings fail after that time; the phone may ask again. */
  bindingFails = false
  /** Phones that aren't bound yet, and whether they were told already that it is done. */
  readonly binding = new Map<Device, { isReported: boolean; hasFailed: boolean }>()
  /** Lets the next conversion of ingots into diamonds fail. */
  conversionFails = false
  /** What these servers do otherwise than usual, as the real ones may. */
  habits: readonly Habit[] = []
  /** Milliseconds until signed URLs expire. */
  urlsLast = HOUR
  /** Adds a question to the role's form that the app doesn't contain. */
  asksMore = false

  constructor(chats: Set<ChatSession>, signOutEverybody: () => void) {
    this.#chats = chats
    this.#signOutEverybody = signOutEverybody
  }

  /** Optional values are missing. */
  get isSparse(): boolean {
    return this.habits.includes('sparse')
  }

  get isChatReachable(): boolean {
    return !this.isSocketDown && !this.isPortal
  }

  /** Waits for the simulated latency. */
  wait = (): Promise<void> => (this.latency ? new Scope().pause(this.latency) : Promise.resolve())

  /** Closes every chat socket; phones reconnect by themselves. */
  drop = (): void => {
    log.info('dropping the chat sockets', { open: this.#chats.size })
    for (const chat of [...this.#chats]) chat.drop()
  }

  /**
   * Makes the open chat sockets lose everything without closing, as when a phone's network address changes. New ones
   * work.
   */
  freezeConnection = (): void => {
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

  /** Schedules a fault for the next request to this path; several calls queue up. */
  nextRequest = (path: string, mishap: Mishap | Refusal): void => {
    this.#nextRequests.set(path, [...(this.#nextRequests.get(path) ?? []), mishap])
  }

  /** Refuses the next request to this path. */
  refuse = (path: string, code: number, message = 'Refused on demand.'): void =>
    this.nextRequest(path, new Refusal(code, { en: message, zh: message }, 'on demand'))

  takeNextRequest(path: string): Mishap | Refusal | undefined {
    if (this.#isBusy) return new Refusal(500, { en: 'Busy.', zh: '系统繁忙' }, 'busy on demand')
    return this.#nextRequests.get(path)?.shift()
  }

  /**
   * Answers everything with a sign-in page until turned off, as a captive portal does: requests, media, uploads and web
   * pages. The chat can't be reached.
   */
  portal = (on: boolean): void => {
    this.isPortal = on
    if (on) this.drop()
  }

  /** Refuses every API request with the code 500 until turned off. */
  busy = (on: boolean): void => {
    this.#isBusy = on
  }

  /** Calls `bound` after the time in `bindingTakes`. */
  bind(device: Device, bound: () => void) {
    this.binding.delete(device)
    if (!this.bindingTakes) return bound()
    if (this.bindingDrops) for (const chat of [...this.#chats]) if (chat.device === device) chat.drop()
    const way = { isReported: false, hasFailed: false }
    this.binding.set(device, way)
    const tell = () => {
      way.isReported = true
      for (const chat of this.#chats)
        if (chat.device === device) chat.command('Bind', { uuid: crypto.randomUUID() })
    }
    const life = new Scope()
    if (this.bindingReportedEarly) life.after(this.bindingTakes - this.bindingReportedEarly, tell)
    life.after(this.bindingTakes, () => {
      way.hasFailed = this.bindingFails
      if (way.hasFailed) return
      this.binding.delete(device)
      bound()
    })
  }

  takeFailingConversion(): boolean {
    const fails = this.conversionFails
    this.conversionFails = false
    return fails
  }

  /** Rejects the next picture that is uploaded for a role. */
  forbidNextPicture = (): void => {
    this.#forbidsPicture = true
  }

  takeForbiddenPicture(): boolean {
    const isForbidden = this.#forbidsPicture
    this.#forbidsPicture = false
    return isForbidden
  }

  expireSessions = (): void => this.#signOutEverybody()

  /** Changes the scene on all phones at once. */
  pushScene = (): void => {
    for (const chat of this.#chats) chat.moveOn()
  }
}
