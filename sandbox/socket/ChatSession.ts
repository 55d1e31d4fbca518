import { isRecord } from '../../src/core/isRecord'
import { createLog, shortId } from '../../src/core/log'
import { parseJson } from '../../src/core/parseJson'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import type { WsCommandMethod } from '../../src/page/chat/ChatConstants'
import type { IncomingFrame, OutgoingFrame } from '../../src/page/chat/frames'
import { todayOf } from '../api/days'
import { delaysOf, framesFor } from '../habits'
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

/** Rounds after which a role changes its scene. */
const ROUNDS_A_SCENE = 8
const MOVES_AFTER = 2 * SECOND
/** Rounds after which a role offers its first photo without being asked. */
const ROUNDS_TO_A_PHOTO = 12
const OFFERS_AFTER = SECOND
/** Lets the app show the role before it speaks. */
const SPEAKS_FIRST_AFTER = 3 * SECOND

/** The server's side of a connection. */
export interface Wire {
  send(data: string | Uint8Array): void
  close(): void
}

/** The chat socket of one device: its session, scene and replies. */
export class ChatSession implements RepliesHost {
  readonly sandbox: Sandbox
  readonly device: Device
  view: Viewpoint
  /** From the last "hello" frame. */
  sessionId = ''
  /** True for a connection that loses everything without being closed. */
  isDead = false
  readonly #wire: Wire
  readonly #life = new Scope()
  readonly #replies = new Replies(this)
  #isGuest = true
  #sceneCheckId?: string
  /** Sent, and not arrived yet: they keep their order, also when the line gets faster. */
  readonly #underWay: (string | Uint8Array)[] = []

  constructor(sandbox: Sandbox, device: Device, wire: Wire, origin: string) {
    this.sandbox = sandbox
    this.device = device
    this.#wire = wire
    this.view = new Viewpoint(origin)
    this.#life.own(() => this.#replies.abort())
    if (sandbox.trouble.hangsUp) queueMicrotask(this.drop)
  }

  /** Handles a frame or an audio packet. Invalid frames are dropped with a warning. */
  receive = (data: string | Uint8Array) => {
    if (this.isDead) return
    if (typeof data !== 'string') this.#replies.receiveAudio(data)
    else this.#read(data)
  }

  /** Called when the phone has disconnected. */
  end = () => {
    this.#life.end()
    this.sandbox.chats.delete(this)
  }

  /** Disconnects the phone. */
  drop = () => {
    this.end()
    this.#wire.close()
  }

  command = (method: keyof typeof WsCommandMethod, parameters: Record<string, unknown> = {}) =>
    this.sendFrame({ type: 'iot', commands: [{ method, parameters }] })

  /** Changes the role's scene, to the next one by default, and sends it to the phone. */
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

  /** Offers a photo for diamonds; returns false if the role has none left or the user is a guest. */
  offerPhoto = (): boolean => {
    const { photos } = this.sandbox
    const offer = this.role && photos.offer(this.person, this.role)
    if (offer) this.command('ChatPhotoPush', photos.record(offer, this.view))
    return offer !== undefined
  }

  /** Called after each reply: may offer a photo or change the scene, unless the user is touching the role. */
  onSpoken(role: Role, line: Line, isTouched: boolean) {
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
    return this.#isGuest ? records.person(this.device.guest)! : records.holderOf(this.device)
  }

  /** The active role: a badge has its own, phones share that of their user. */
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
    // Speech may interrupt a reply; a text message needs a new session first.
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
        return this.#replies.answerText(frame)
      case 'device_text_retry':
        return this.#replies.retry(frame)
      case 'device_image_text':
        return this.#replies.answerPhoto(frame)
      case 'abort':
        this.#replies.abort()
        return this.#startSession()
    }
  }

  #startSession() {
    this.sessionId = crypto.randomUUID()
    this.sendFrame({ type: 'hello', session_id: this.sessionId })
  }

  #ready({ guest, sceneCheckId, sceneReceipt }: Frame<'ready_new'>) {
    this.#isGuest = guest
    this.#sceneCheckId = sceneCheckId
    // The badge was off when it was released.
    if (this.#badge && !this.sandbox.badges.isBound(this.device)) return this.command('Unbind')
    const { person, view } = this
    const { cast, records } = this.sandbox
    // New users choose their first role themselves.
    if (!person.isNew && !this.#badge && !cast.find(person.role))
      person.role = (cast.usable(person) ?? cast.first).id
    this.sendFrame(records.readLate(() => this.#readiness()))
    const { role } = this
    if (!role || isExpired(person, role)) return
    if (this.#badge) return this.#replies.greet()
    this.#meet(role)
    const receipt = cast.receipt(person, role, view)
    records.changed()
    if (receipt !== sceneReceipt) return this.#pushScene(role)
    this.sendFrame({
      type: 'scene_checked',
      sceneCheckId,
      sceneUserId: this.person.id,
      sceneReceipt: receipt,
      data: { roleId: role.id },
    })
  }

  #readiness(): IncomingFrame {
    const { device, person, view } = this
    const { cast, trialsOf } = this.sandbox
    return {
      type: 'ready_new',
      sceneCheck: 1,
      sceneCheckId: this.#sceneCheckId,
      scenePush: 1,
      sceneUserId: person.id,
      roleList: cast.homeRoles(person, view),
      roleInfo: { activateRoleId: (this.#badge ?? person).role },
      scheduleOverviewSwitch: device.showsSchedule ? 'open' : 'close',
      ...trialsOf(person, view),
    }
  }

  /** Greets the user and changes the scene, as on a new day. */
  wake = () => {
    const { role } = this
    if (!role || this.#badge || !this.sessionId) return
    this.#meet(role)
    this.#pushScene(role)
  }

  /** Greets the user at the first meeting, and on each new day with a new scene and moment. */
  #meet(role: Role) {
    const { person } = this
    const { cast, moments, pace } = this.sandbox
    const today = todayOf(person)
    const last = person.met?.[role.id]
    if (!person.met || last === today) return
    if (last) {
      person.met[role.id] = today
      cast.enter(person, role, cast.nextScene(role, cast.scene(person, role)))
      if (!person.isGuest) moments.post(person, role)
    }
    const line = openingLine(role, person, !last)
    this.#life.after(SPEAKS_FIRST_AFTER * pace, () => {
      const isMet = !last && person.met?.[role.id] !== undefined
      if (this.role !== role || isMet) return
      // Stored only now: a phone that has lost its connection before the greeting is greeted at the next one.
      person.met = { ...person.met, [role.id]: today }
      if (line && !this.#replies.isBusy) this.#replies.greet(line)
    })
  }

  #pushScene(role: Role) {
    const { person, view } = this
    const { cast } = this.sandbox
    this.sendFrame({
      type: 'storyboard',
      sceneReceipt: cast.receipt(person, role, view),
      sceneCheckId: this.#sceneCheckId,
      sceneUserId: this.person.id,
      roleList: cast.homeRoles(person, view),
      data: this.#scene(role),
    })
  }

  /** Answers the phone's request for the scene. */
  #sendScene() {
    const { role } = this
    if (role) this.sendFrame({ type: 'storyboard', data: this.#scene(role) })
  }

  #scene(role: Role) {
    const { cast, trouble } = this.sandbox
    const scene = cast.storyboard(this.person, role, this.view)
    if (!trouble.habits.includes('wordy')) return scene
    const texts = [...role.scenes.map(({ description }) => description), role.persona]
    return { ...scene, description: this.view.join(texts.map(text => this.view.read(text))) }
  }

  sendFrame = (frame: IncomingFrame) => {
    const { habits, urlsLast } = this.sandbox.trouble
    for (const delay of delaysOf(frame, habits))
      for (const sent of framesFor(frame, habits)) this.#send(toJson(sent, urlsLast), delay)
  }

  sendAudio = (packet: Uint8Array) => this.#send(packet)

  #send(data: string | Uint8Array, after = 0) {
    if (this.#life.isEnded || this.isDead) return
    if (after) return this.#life.after(after, () => this.#send(data))
    const { latency } = this.sandbox.trouble
    const arrive = () => this.#wire.send(this.#underWay.shift()!)
    this.#underWay.push(data)
    if (latency || this.#underWay.length > 1) this.#life.after(latency, arrive)
    else arrive()
  }

  describe = () => ({
    device: shortId(this.device.macId),
    person: shortId(this.person.id),
    role: this.person.role,
    scene: this.role && this.sandbox.cast.scene(this.person, this.role).id,
    isSpeaking: this.#replies.isSpeaking,
  })
}
