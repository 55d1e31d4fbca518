import { isRecord } from '../../src/core/isRecord'
import { createLog, shortId } from '../../src/core/log'
import { parseJson } from '../../src/core/parseJson'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import type { WsCommandMethod } from '../../src/page/chat/ChatConstants'
import type { IncomingFrame, OutgoingFrame } from '../../src/page/chat/frames'
import { todayOf } from '../api/days'
import type { Device, Person } from '../Records'
import type { Sandbox } from '../Sandbox'
import { isExpired, roundsWith } from '../Ties'
import { toJson } from '../toJson'
import { Viewpoint } from '../Viewpoint'
import type { Line, Role } from '../world/types'
import { type Frame, frameFault } from './frameFault'
import { isOpening, openingLine } from './opening'
import { Replies, type RepliesHost } from './Replies'

const log = createLog('Sandbox')

/** So many rounds a role stays in a scene before it feels like going elsewhere. */
const ROUNDS_A_SCENE = 8
const MOVES_AFTER = 2 * SECOND
/** Whoever has talked with a role for so long is shown its first picture unasked. */
const ROUNDS_TO_A_PHOTO = 12
const OFFERS_AFTER = SECOND
/** Until then the phone shows the role. */
const SPEAKS_FIRST_AFTER = 3 * SECOND

/** The near end of a connection. */
export interface Wire {
  send(data: string | Uint8Array): void
  close(): void
}

/** One phone on the chat socket: who it is, its session, and the scene that it shows. */
export class ChatSession implements RepliesHost {
  readonly sandbox: Sandbox
  readonly device: Device
  view: Viewpoint
  /** As the last "hello" gave it. */
  sessionId = ''
  /** The line swallows everything, and neither side knows. */
  isDead = false
  readonly #wire: Wire
  readonly #life = new Scope()
  readonly #replies = new Replies(this)
  #isGuest = true
  #sceneCheckId?: string

  constructor(sandbox: Sandbox, device: Device, wire: Wire, origin: string) {
    this.sandbox = sandbox
    this.device = device
    this.#wire = wire
    this.view = new Viewpoint(origin)
    this.#life.own(() => this.#replies.cutShort())
    if (sandbox.trouble.hangsUp) queueMicrotask(this.drop)
  }

  /** Everything that the phone sends. A frame that real servers would not take is dropped, and the log says why. */
  receive = (data: string | Uint8Array) => {
    if (this.isDead) return
    if (typeof data !== 'string') this.#replies.hear(data)
    else this.#read(data)
  }

  /** The phone is gone. */
  end = () => {
    this.#life.end()
    this.sandbox.chats.delete(this)
  }

  /** The connection breaks. */
  drop = () => {
    this.end()
    this.#wire.close()
  }

  command = (method: keyof typeof WsCommandMethod, parameters: Record<string, unknown> = {}) =>
    this.tell({ type: 'iot', commands: [{ method, parameters }] })

  /** The role goes to another place, the next one if none is named, and the phone with it. */
  moveOn = (to?: string) => {
    const { person, role } = this
    if (!role) return
    const { cast, records } = this.sandbox
    const here = cast.scene(person, role)
    const next = role.scenes.find(({ id }) => id === to) ?? cast.nextScene(role, here)
    if (next === here) return
    cast.enter(person, role, next)
    records.changed()
    this.#pushScene(role)
  }

  /** Offers a picture for diamonds, if the role has one left for somebody who is signed in. */
  offerPhoto = (): boolean => {
    const { photos } = this.sandbox
    const offer = this.role && photos.offer(this.person, this.role)
    if (offer) this.command('ChatPhotoPush', photos.record(offer, this.view))
    return offer !== undefined
  }

  /** Nothing new comes by itself while a finger is on the role. */
  spoke(role: Role, line: Line, isTouched: boolean) {
    if (this.#badge || isOpening(line)) return
    const { person } = this
    const rounds = roundsWith(person, role)
    const isDue = rounds >= ROUNDS_TO_A_PHOTO && !person.offers.some(offer => offer.role === role.id)
    if (line.hasPhoto || (isDue && !isTouched))
      this.#life.after(OFFERS_AFTER * this.sandbox.pace, () => {
        if (this.role === role) this.offerPhoto()
      })
    if (!line.scene && (rounds % ROUNDS_A_SCENE || isTouched)) return
    this.#life.after(MOVES_AFTER * this.sandbox.pace, () => {
      if (this.role === role) this.moveOn(line.scene)
    })
  }

  get person(): Person {
    const { records } = this.sandbox
    return records.person((!this.#isGuest && this.device.owner) || this.device.guest)!
  }

  /** A badge has a role of its own; phones show their person's. */
  get role(): Role | undefined {
    return this.sandbox.cast.find((this.#badge ?? this.person).role)
  }

  get #badge() {
    const { thing } = this.device
    return thing?.flag === 'badge' ? thing : undefined
  }

  #read(text: string) {
    const given = parseJson(text)
    if (!isRecord(given)) return log.warn('frame dropped', { fault: 'no JSON object' })
    const frame = given as OutgoingFrame
    if (this.sandbox.badges.receive(this.device, frame)) return
    const type = 'type' in frame ? frame.type : 'device info'
    const fault = frameFault(frame) ?? this.#sessionFault(frame)
    if (!fault) return this.#take(frame)
    log.warn('frame dropped', { type, fault })
    if (type === 'device_text' || type === 'device_text_retry')
      this.#replies.reject(frame as Frame<'device_text' | 'device_text_retry'>)
  }

  #sessionFault(frame: OutgoingFrame): string | undefined {
    const type = 'type' in frame ? frame.type : undefined
    if (!this.sessionId)
      return !type || ['iot', 'hello', 'ready_new'].includes(type) ? undefined : 'it came before "hello"'
    const isNew = type === 'device_text' || type === 'device_image_text'
    if (isNew && !this.#replies.isListening) return 'a "listen" start must come first'
    // Speech may break in on a reply; who writes has to wait for a new session.
    if (isNew && this.#replies.isSpeaking) return 'a reply is being given: "abort" must come first'
    const isText = type === 'device_text' || type === 'device_text_retry'
    if (isText && 'session_id' in frame && frame.session_id !== this.sessionId)
      return 'session_id is not that of the last "hello"'
  }

  #take(frame: OutgoingFrame) {
    if (!('type' in frame)) {
      this.view = new Viewpoint(this.view.origin, frame.language)
      return
    }
    switch (frame.type) {
      case 'hello':
        return this.#startSession()
      case 'ready_new':
        return this.#ready(frame)
      case 'storyboard':
        return this.#sendScene()
      case 'listen':
        return this.#replies.listen(frame)
      case 'device_text':
        return this.#replies.read(frame)
      case 'device_text_retry':
        return this.#replies.retry(frame)
      case 'device_image_text':
        return this.#replies.look(frame)
      case 'abort':
        this.#replies.cutShort()
        return this.#startSession()
    }
  }

  #startSession() {
    this.sessionId = crypto.randomUUID()
    this.tell({ type: 'hello', session_id: this.sessionId })
  }

  #ready({ guest, sceneCheckId, sceneReceipt }: Frame<'ready_new'>) {
    this.#isGuest = guest
    this.#sceneCheckId = sceneCheckId
    const { person, view } = this
    const { cast, records, trialsOf } = this.sandbox
    // New customers choose their first role themselves.
    if (!person.isNew && !this.#badge) person.role ??= cast.first.id
    this.tell({
      type: 'ready_new',
      sceneCheck: 1,
      sceneCheckId,
      scenePush: 1,
      sceneUserId: this.person.id,
      roleList: cast.homeRoles(person, view),
      roleInfo: { activateRoleId: (this.#badge ?? person).role },
      scheduleOverviewSwitch: this.device.showsSchedule ? 'open' : 'close',
      ...trialsOf(person, view),
    })
    const { role } = this
    if (!role || isExpired(person, role)) return
    if (this.#badge) return this.#replies.greet()
    this.#meet(role)
    const receipt = cast.receipt(person, role, view)
    records.changed()
    if (receipt !== sceneReceipt) return this.#pushScene(role)
    this.tell({
      type: 'scene_checked',
      sceneCheckId,
      sceneUserId: this.person.id,
      sceneReceipt: receipt,
      data: { roleId: role.id },
    })
  }

  /** A new day has begun for whoever holds the phone. */
  wake = () => {
    const { role } = this
    if (!role || this.#badge || !this.sessionId) return
    this.#meet(role)
    this.#pushScene(role)
  }

  /** Who meets the role for the first time is spoken to first. Each day after that begins with something new. */
  #meet(role: Role) {
    const { person } = this
    const { cast, moments, pace } = this.sandbox
    const today = todayOf(person)
    const last = person.met?.[role.id]
    if (!person.met || last === today) return
    person.met[role.id] = today
    if (last) {
      cast.enter(person, role, cast.nextScene(role, cast.scene(person, role)))
      if (!person.isGuest) moments.post(person, role)
    }
    const line = openingLine(role, person, !last)
    this.#life.after(SPEAKS_FIRST_AFTER * pace, () => {
      if (line && this.role === role && !this.#replies.isBusy) this.#replies.greet(line)
    })
  }

  #pushScene(role: Role) {
    const { person, view } = this
    const { cast } = this.sandbox
    this.tell({
      type: 'storyboard',
      sceneReceipt: cast.receipt(person, role, view),
      sceneCheckId: this.#sceneCheckId,
      sceneUserId: this.person.id,
      roleList: cast.homeRoles(person, view),
      data: cast.storyboard(person, role, view),
    })
  }

  /** For phones that ask for the scene themselves. */
  #sendScene() {
    const { person, role, view } = this
    if (role) this.tell({ type: 'storyboard', data: this.sandbox.cast.storyboard(person, role, view) })
  }

  tell = (frame: IncomingFrame) => this.#send(toJson(frame))

  sound = (packet: Uint8Array) => this.#send(packet)

  #send(data: string | Uint8Array) {
    if (this.#life.isEnded || this.isDead) return
    const { latency } = this.sandbox.trouble
    if (latency) this.#life.after(latency, () => this.#wire.send(data))
    else this.#wire.send(data)
  }

  describe = () => ({
    device: shortId(this.device.macId),
    person: shortId(this.person.id),
    role: this.person.role,
    scene: this.role && this.sandbox.cast.scene(this.person, this.role).id,
    isSpeaking: this.#replies.isSpeaking,
  })
}
