import { createLog, shortId } from '../../src/core/log'
import { Scope } from '../../src/core/Scope'
import { SECOND } from '../../src/core/time'
import type { WsCommandMethod } from '../../src/page/chat/ChatConstants'
import type { IncomingFrame, OutgoingFrame, TextState } from '../../src/page/chat/frames'
import { roundPrice } from '../api/wallet'
import { spoken, type View } from '../Cast'
import type { Device, Person } from '../Records'
import type { Sandbox } from '../Sandbox'
import { nextLine, REMEMBERED } from '../world/Conversation'
import { suggestions } from '../world/suggestions'
import { type Line, type Role, voiceFile } from '../world/types'
import { readVoice } from '../world/voice'
import { frameFault } from './frameFault'
import { speak } from './speak'

const log = createLog('Sandbox')

/** Time in which a role thinks. */
const THINKING = 700
/** So many rounds a role stays in a scene before it feels like going elsewhere. */
const ROUNDS_A_SCENE = 8
const MOVES_AFTER = 2 * SECOND

/** The near end of a connection. */
export interface Wire {
  send(data: string | Uint8Array): void
  close(): void
}

type Sent = Exclude<OutgoingFrame, { sysMajorVersion: 3 }>
type Frame<Type extends Sent['type']> = Extract<Sent, { type: Type }>

/** A message on its way to an answer. */
interface Turn {
  /** Absent for photos and speech, which the phone never asks about again. */
  id?: string
  attempt?: number
  text: string
  photo?: string
}

const newId = () => crypto.randomUUID()

/** One phone on the chat socket: opening, scenes, and a conversation in which either side may interrupt. */
export class ChatSession {
  readonly device: Device
  /** As the last "hello" gave it. */
  sessionId = ''
  readonly #sandbox: Sandbox
  readonly #wire: Wire
  readonly #view: View
  readonly #life = new Scope()
  #isGuest = true
  #sceneCheckId?: string
  #listening?: Frame<'listen'>
  #packetsHeard = 0
  /** The reply that is being given, and the message that it answers. */
  #reply?: { scope: Scope; turn: Turn }
  /** A message in the works: whenever the phone asks, it hears "processing". */
  #stuck?: string

  constructor(sandbox: Sandbox, device: Device, wire: Wire, origin: string) {
    this.#sandbox = sandbox
    this.device = device
    this.#wire = wire
    this.#view = { origin, language: 'en' }
  }

  /** Everything that the phone sends. A frame that real servers would not take is dropped, and the log says why. */
  receive = (data: string | Uint8Array) => {
    if (typeof data !== 'string') return this.#hear()
    let frame: Record<string, unknown>
    try {
      frame = JSON.parse(data)
    } catch {
      return log.warn('frame dropped: not JSON')
    }
    const fault = frameFault(frame) ?? this.#sessionFault(frame)
    if (!fault) return this.#take(frame as unknown as Sent)
    log.warn('frame dropped', { type: frame.type ?? 'device info', fault })
    if (frame.type === 'device_text') this.#tellState(frame as unknown as Frame<'device_text'>, 'rejected')
  }

  /** The phone is gone, or was left. */
  end = (): void => {
    this.#life.end()
    this.#sandbox.chats.delete(this)
  }

  /** The connection breaks. */
  drop = (): void => {
    this.end()
    this.#wire.close()
  }

  command = (method: keyof typeof WsCommandMethod, parameters: Record<string, unknown> = {}): void =>
    this.#tell({ type: 'iot', commands: [{ method, parameters }] })

  /** The role goes to its next place, and the phone with it. */
  moveOn = (to?: string): void => {
    const role = this.#role
    if (!role) return
    const { cast } = this.#sandbox
    const here = cast.scene(this.#person, role)
    const next = role.scenes.find(({ id }) => id === to) ?? cast.nextScene(role, here)
    if (next === here) return
    cast.enter(this.#person, role, next)
    this.#sandbox.records.changed()
    this.#pushScene(role)
  }

  /** Offers a picture for diamonds, if the role has one left. */
  offerPhoto = (): void => {
    const offer = this.#role && this.#sandbox.photos.offer(this.#person, this.#role)
    if (offer) this.command('ChatPhotoPush', this.#sandbox.photos.record(offer, this.#view))
  }

  get #person(): Person {
    const { records } = this.#sandbox
    return records.person((!this.#isGuest && this.device.owner) || this.device.guest)!
  }

  get #role(): Role | undefined {
    return this.#sandbox.cast.find(this.#person.role)
  }

  /** Under this id the phone knows whoever uses it. */
  get #userId() {
    return this.#isGuest ? this.device.knownAs : this.#person.id
  }

  #sessionFault(frame: Record<string, unknown>): string | undefined {
    const type = String(frame.type)
    if (!this.sessionId) {
      const isOpening = !('type' in frame) || ['iot', 'hello', 'ready_new'].includes(type)
      return isOpening ? undefined : 'it came before "hello"'
    }
    if (type.startsWith('device_') && type !== 'device_text_retry' && !this.#listening)
      return 'a "listen" start must come first'
    if (['listen', 'device_text'].includes(type) && frame.session_id !== this.sessionId)
      return 'session_id is not that of the last "hello"'
    if (type === 'device_text' && this.#reply) return 'a reply is being given: "abort" must come first'
  }

  #take(frame: Sent) {
    // The frame in which the phone presents itself has no type.
    if (!('type' in frame)) {
      this.#view.language = spoken((frame as { language?: string }).language)
      return
    }
    switch (frame.type) {
      case 'hello':
        return this.#startSession()
      case 'ready_new':
        return this.#ready(frame)
      case 'listen':
        return this.#listen(frame)
      case 'device_text':
        return this.#answer({
          id: frame.client_message_id,
          attempt: frame.client_attempt,
          text: frame.text,
        })
      case 'device_text_retry':
        return this.#retry(frame)
      case 'device_image_text': {
        const [{ key }] = frame.images
        if (!this.#sandbox.storage.has(key)) return log.warn('frame dropped', { fault: 'no such photo' })
        return this.#answer({ text: frame.text, photo: key })
      }
      case 'storyboard':
        return this.#sendScene()
      case 'abort':
        this.#cutShort()
        return this.#startSession()
    }
  }

  #startSession(): void {
    this.sessionId = newId()
    this.#listening = undefined
    this.#tell({ type: 'hello', session_id: this.sessionId })
  }

  #ready({ guest, sceneCheckId, sceneReceipt }: Frame<'ready_new'>) {
    this.#isGuest = guest
    this.#sceneCheckId = sceneCheckId
    const { cast, trialsOf } = this.#sandbox
    const person = this.#person
    // New customers choose their first role themselves.
    if (!person.isNew) person.role ??= cast.first.id
    this.#sandbox.records.changed()
    this.#tell({
      type: 'ready_new',
      sceneCheck: 1,
      sceneCheckId,
      scenePush: 1,
      sceneUserId: this.#userId,
      roleList: cast.homeRoles(person, this.#view),
      roleInfo: { activateRoleId: person.role },
      scheduleOverviewSwitch: this.device.showsSchedule ? 'open' : 'close',
      ...trialsOf(person, this.#view.language),
    })
    const role = this.#role
    if (!role || role.expired) return
    // Looked at first: a scene whose time is over changes its receipt.
    cast.scene(person, role)
    const receipt = cast.receipt(person, role, this.#view)
    if (receipt !== sceneReceipt) return this.#pushScene(role)
    this.#tell({
      type: 'scene_checked',
      sceneCheckId,
      sceneUserId: this.#userId,
      sceneReceipt: receipt,
      data: { roleId: role.id },
    })
  }

  #pushScene(role: Role): void {
    const { cast } = this.#sandbox
    this.#tell({
      type: 'storyboard',
      sceneReceipt: cast.receipt(this.#person, role, this.#view),
      sceneCheckId: this.#sceneCheckId,
      sceneUserId: this.#userId,
      roleList: cast.homeRoles(this.#person, this.#view),
      data: cast.storyboard(this.#person, role, this.#view),
    })
  }

  /** For phones that ask for the scene themselves. */
  #sendScene(): void {
    const role = this.#role
    if (role)
      this.#tell({ type: 'storyboard', data: this.#sandbox.cast.storyboard(this.#person, role, this.#view) })
  }

  #listen(frame: Frame<'listen'>): void {
    const heard = this.#packetsHeard
    this.#packetsHeard = 0
    this.#listening = frame.state === 'start' ? frame : undefined
    if (frame.state === 'start' || !heard) return
    // No recogniser here: the phone hears one of the answers that it might have suggested.
    const last = this.#role?.lines.find(({ id }) => id === this.#person.lines[this.#role!.id]?.at(-1))
    const text = suggestions(last, this.#view.language)[heard % 3]!
    this.#tell({ type: 'stt', text })
    this.#answer({ text })
  }

  #hear(): void {
    if (this.#listening) this.#packetsHeard++
    else log.warn('sound dropped: a "listen" start must come first')
  }

  #retry(frame: Frame<'device_text_retry'>) {
    const { client_message_id: id, client_attempt: attempt, text } = frame
    const saved = this.#person.rounds.findLast(round => round.id === id)
    if (frame.replay_audio) {
      const line = this.#role?.lines.find(known => known.id === saved?.line)
      if (line) this.#give(line, { id, text })
      return
    }
    if (this.#stuck === id) return this.#tellState(frame, 'processing')
    if (this.#reply?.turn.id === id) return this.#tellState(frame, 'started')
    if (saved) return this.#tellState(frame, 'succeeded', saved.answered)
    if (frame.status_only) return this.#tellState(frame, 'missing')
    this.#answer({ id, attempt, text })
  }

  #tellState(
    message: { client_message_id: string; client_attempt: number },
    state: TextState,
    text?: string,
  ): void {
    this.#tell({
      type: 'device_text_status',
      client_message_id: message.client_message_id,
      client_attempt: message.client_attempt,
      state,
      text,
      session_id: this.sessionId,
    })
  }

  #answer(turn: Turn) {
    const person = this.#person
    const role = this.#role
    const modelId = this.#listening?.chat_model_id
    this.#listening = undefined
    this.#stuck = undefined
    const next = this.#sandbox.trouble.takeNextReply()
    const tellState = (state: TextState) => {
      if (turn.id) this.#tellState({ client_message_id: turn.id, client_attempt: turn.attempt! }, state)
    }
    const toast = (message: string, code = '') =>
      this.command('DeviceToast', { data: JSON.stringify({ data: message, code }) })

    if (next.silent) return
    if (next.state) return tellState(next.state)
    if (next.processing) {
      this.#stuck = turn.id
      return tellState('processing')
    }
    if (!role) return tellState('failed')
    if (role.expired) return toast('该角色的体验时间已结束')
    // The phone knows this sentence and asks a guest to sign in.
    if (person.isGuest && person.trials <= 0) return toast('钻石余额不足')
    const price = roundPrice(person, modelId)
    if (next.unpaid || price > person.diamonds)
      return toast('钻石余额不足', 'CHAT_MODEL_DIAMOND_INSUFFICIENT')

    const recent = person.lines[role.id] ?? []
    const line = nextLine(role, { text: turn.text, hasPhoto: turn.photo !== undefined }, recent)
    const begin = () => {
      tellState('started')
      person.diamonds -= price
      if (person.isGuest) person.trials--
      person.lines[role.id] = [...recent, line.id].slice(-REMEMBERED)
      person.rounds.push({
        id: turn.id ?? newId(),
        role: role.id,
        at: Date.now(),
        said: turn.text,
        photo: turn.photo,
        line: line.id,
        answered: line.text[this.#view.language].join(' '),
      })
      this.#sandbox.records.changed()
      this.#give(line, turn, next.drop)
    }
    if (!next.delay) return begin()
    tellState('processing')
    this.#stuck = turn.id
    this.#life.after(next.delay, () => {
      this.#stuck = undefined
      begin()
    })
  }

  /** Speaks a line, unless somebody interrupts. */
  #give(line: Line, turn: Turn, breaksOff = false): void {
    const role = this.#role!
    const { language } = this.#view
    const scope = new Scope()
    const forget = this.#life.own(scope.end)
    const chainId = newId()
    const ids = { chainId, session_id: this.sessionId }
    const file = this.#sandbox.cast.files.read(voiceFile(role, line, language))
    const { pace } = this.#sandbox
    const pause = (milliseconds: number) => scope.pause(milliseconds * pace)
    let packets = 0
    this.#reply = { scope, turn }

    const reply = async () => {
      await pause(THINKING)
      if (line.expression) this.#tell({ type: 'emoji', emoji: line.expression })
      const speaker = {
        tell: (frame: IncomingFrame) => this.#tell({ ...frame, ...ids }),
        sound: (packet: Uint8Array) => {
          this.#send(packet)
          if (breaksOff && ++packets === 10) this.drop()
        },
        pause,
      }
      await speak(speaker, line.text[language], file && readVoice(file))
      this.#tell({ type: 'reply', state: 'end', ...ids })
      forget()
      this.#reply = undefined
      const rounds = this.#person.rounds.filter(round => round.role === role.id).length
      if (line.scene || rounds % ROUNDS_A_SCENE === 0)
        this.#life.after(MOVES_AFTER * pace, () => this.moveOn(line.scene))
    }
    reply().catch(error => log.error('the reply failed', { line: line.id, error }))
  }

  #cutShort(): void {
    this.#reply?.scope.end()
    this.#reply = undefined
  }

  #tell(frame: IncomingFrame): void {
    this.#send(JSON.stringify(frame))
  }

  #send(data: string | Uint8Array): void {
    if (this.#life.isEnded) return
    const { latency } = this.#sandbox.trouble
    if (latency) this.#life.after(latency, () => this.#wire.send(data))
    else this.#wire.send(data)
  }

  describe = () => ({
    device: shortId(this.device.macId),
    person: shortId(this.#person.id),
    role: this.#person.role,
    scene: this.#role && this.#sandbox.cast.scene(this.#person, this.#role).id,
    isSpeaking: this.#reply !== undefined,
  })
}
