import { createLog } from '../../src/core/log'
import { Scope } from '../../src/core/Scope'
import { DEFAULT_AUDIO_PARAMS } from '../../src/page/chat/ChatConstants'
import type { IncomingFrame, TextState } from '../../src/page/chat/frames'
import { packetDurationMs } from '../../src/page/chat/voice/opusPacket'
import { canPayRound, payRound } from '../api/chatGoods'
import { lookOf } from '../lookOf'
import type { Person, Round } from '../Records'
import type { Sandbox } from '../Sandbox'
import { isExpired } from '../Ties'
import type { NextReply } from '../Trouble'
import type { Viewpoint } from '../Viewpoint'
import { nextLine, REMEMBERED } from '../world/Conversation'
import { glanceAt } from '../world/glances'
import { suggestions } from '../world/suggestions'
import { answersTouch } from '../world/touches'
import { type Line, type Role, type Spoken, voiceFile } from '../world/types'
import { readVoice } from '../world/voice'
import type { Frame } from './frameFault'
import { isOpening } from './opening'
import { speak } from './speak'
import { longWordingOf, wordingOf } from './wording'

const log = createLog('Sandbox')

/** Milliseconds before a reply starts. */
const THINKING = 700
/** Milliseconds for the speech recognition. A recording that is cancelled within this time gets no reply. */
const UNDERSTANDING = 200
/** Number of audio packets after which a simulated disconnect happens. */
const BREAKS_AFTER = 10

/** What `Replies` needs from the chat session. */
export interface RepliesHost {
  readonly sandbox: Sandbox
  readonly view: Viewpoint
  readonly sessionId: string
  readonly person: Person
  readonly role: Role | undefined
  sendFrame(frame: IncomingFrame): void
  sendAudio(packet: Uint8Array): void
  command(method: 'DeviceToast', parameters: Record<string, unknown>): void
  drop(): void
  /** Called when the role has finished its line. */
  onSpoken(role: Role, line: Line, isTouched: boolean): void
}

/** A message that is being answered. */
interface Turn {
  /** Absent for photos and speech, which the phone doesn't retry. */
  id?: string
  attempt?: number
  text: string
  photo?: string
  /** True for speech. */
  isSpoken?: boolean
  /** Id of the chosen chat model. */
  modelId?: string
}

/** Answers the user's messages: one reply at a time, which a new message or an abort ends. */
export class Replies {
  readonly #chat: RepliesHost
  #listening?: Frame<'listen'>
  #packetsHeard = 0
  #current?: { scope: Scope; turn: Turn; hasStarted: boolean }

  constructor(chat: RepliesHost) {
    this.#chat = chat
  }

  get isListening() {
    return this.#listening !== undefined
  }

  /** True while the user records or a reply is in progress. */
  get isBusy() {
    return this.#current !== undefined || this.isListening
  }

  get isSpeaking() {
    return this.#current?.hasStarted === true
  }

  listen({ state, ...frame }: Frame<'listen'>) {
    const heard = this.#packetsHeard
    const modelId = this.#listening?.chat_model_id
    this.#packetsHeard = 0
    this.#listening = state === 'start' ? { state, ...frame } : undefined
    if (state === 'stop' && heard) this.#recognise(heard, modelId)
  }

  /** Counts a packet of the user's voice. Speech interrupts the reply. */
  receiveAudio(packet: Uint8Array) {
    const { frame_duration } = DEFAULT_AUDIO_PARAMS
    if (!this.isListening) return log.warn('sound dropped', { fault: 'a "listen" start must come first' })
    if (packetDurationMs(packet) !== frame_duration)
      return log.warn('sound dropped', { fault: `it is no Opus packet of ${frame_duration} ms` })
    this.#packetsHeard++
    this.#end()
  }

  answerText = (frame: Frame<'device_text'>) =>
    this.#answer({ id: frame.client_message_id, attempt: frame.client_attempt, text: frame.text })

  answerPhoto({ text, images: [{ key }] }: Frame<'device_image_text'>) {
    if (this.#chat.sandbox.storage.has(key)) this.#answer({ text, photo: key })
    else log.warn('frame dropped', { type: 'device_image_text', fault: 'no such photo' })
  }

  /** Reports the state of a message, replays its reply, or answers it if it never arrived. */
  retry(frame: Frame<'device_text_retry'>) {
    const { client_message_id: id, client_attempt: attempt, text, chat_model_id: modelId } = frame
    const { person, role } = this.#chat
    const saved = person.rounds.findLast(round => round.id === id)
    const turn = { id, attempt, text, modelId }
    if (frame.replay_audio) {
      const line = role?.lines.find(known => known.id === saved?.line)
      if (role && line) this.#give(role, line, this.#begin(turn))
    } else if (this.#current?.turn.id === id) {
      this.#tellState(turn, this.isSpeaking ? 'started' : 'processing')
    } else if (saved) this.#tellState(turn, 'succeeded', saved.answered)
    else if (frame.status_only) this.#tellState(turn, 'missing')
    else this.#answer(turn)
  }

  reject = (frame: Frame<'device_text' | 'device_text_retry'>) =>
    this.#tellState({ id: frame.client_message_id, attempt: frame.client_attempt, text: '' }, 'rejected')

  /** Lets the role speak first. */
  greet(line?: Line) {
    const { person, role } = this.#chat
    if (!role) return
    if (line) person.greetings = [...(person.greetings ?? []), this.#round(role, line, { text: '' })]
    this.#give(role, line ?? nextLine(role, { text: 'hello' }, []), this.#begin({ text: '' }))
  }

  abort() {
    this.#end()
    this.#listening = undefined
  }

  #end() {
    this.#current?.scope.end()
    this.#current = undefined
  }

  /** There is no speech recognition: takes the text set by `heardNext`, else one of the suggested answers. */
  #recognise(packets: number, modelId?: string) {
    const { person, role, sandbox, view } = this.#chat
    const last = role?.lines.find(({ id }) => id === person.lines[role.id]?.at(-1))
    const choice = suggestions(last)
    const text = sandbox.heardNext ?? view.read(choice[packets % choice.length]!)
    sandbox.heardNext = undefined
    this.#begin({ text, modelId }).after(UNDERSTANDING * sandbox.pace, () => {
      // An empty text stands for speech that wasn't recognised.
      if (!text) return this.#end()
      this.#chat.sendFrame({ type: 'stt', text })
      this.#answer({ text, modelId, isSpoken: true })
    })
  }

  #tellState({ id, attempt }: Turn, state: TextState, text?: string) {
    if (!id) return
    const { sessionId: session_id } = this.#chat
    const ids = { client_message_id: id, client_attempt: attempt, session_id }
    this.#chat.sendFrame({ type: 'device_text_status', ...ids, state, text })
  }

  #toast = (message: string, code = '') =>
    this.#chat.command('DeviceToast', { data: JSON.stringify({ data: message, code }) })

  #begin(turn: Turn): Scope {
    const modelId = turn.modelId ?? this.#listening?.chat_model_id
    this.#end()
    // The user may already speak again while their last words are being understood.
    if (!turn.isSpoken) this.#listening = undefined
    const scope = new Scope()
    this.#current = { scope, turn: { ...turn, modelId }, hasStarted: false }
    return scope
  }

  #answer(given: Turn) {
    const scope = this.#begin(given)
    const { turn } = this.#current!
    const { person, role, sandbox } = this.#chat
    const next = sandbox.trouble.takeNextReply()
    const refuse = (state?: TextState) => {
      this.#end()
      if (state) this.#tellState(turn, state)
    }

    if (next.silent) return refuse()
    if (next.toast) {
      refuse()
      return this.#toast(next.toast)
    }
    if (next.state) return refuse(next.state)
    if (next.processing) return this.#tellState(turn, 'processing')
    if (!role) return refuse('failed')
    // The app recognises these exact texts and reacts to them.
    const isPoor = next.unpaid || !canPayRound(person, turn.modelId)
    const isOver = person.isGuest && person.trials <= 0
    const isOut = isExpired(person, role)
    if (isOut || isOver || isPoor) {
      refuse()
      if (isOut) return this.#toast('该角色的体验时间已结束')
      return this.#toast('钻石余额不足', isOver ? '' : 'CHAT_MODEL_DIAMOND_INSUFFICIENT')
    }

    const line = this.#choose(person, role, turn)
    const start = () => {
      payRound(person, role, turn.modelId)
      if (person.isGuest) person.trials--
      this.#tellState(turn, 'started')
      this.#give(role, line, scope, next)
    }
    if (next.delay) this.#tellState(turn, 'processing')
    const wait = next.delay ?? next.thinks
    if (wait) scope.after(wait, start)
    else start()
  }

  /** Chooses the reply and stores the round at once, so that it is in the history after a disconnect. */
  #choose(person: Person, role: Role, turn: Turn): Line {
    const { text, photo } = turn
    const recent = person.lines[role.id] ?? []
    const bytes = photo && this.#chat.sandbox.storage.read(photo)
    const look = bytes ? lookOf(bytes) : undefined
    const canGivePhoto = this.#chat.sandbox.photos.hasMore(person, role)
    const line = {
      ...nextLine(role, { text, hasPhoto: photo !== undefined, canGivePhoto }, recent),
      aside: look && glanceAt(look),
    }
    person.lines[role.id] = [...recent, line.id].slice(-REMEMBERED)
    person.rounds.push(this.#round(role, line, turn))
    this.#chat.sandbox.records.changed()
    return line
  }

  #round = (role: Role, line: Line, { id, text, photo }: Turn): Round => ({
    id: id ?? crypto.randomUUID(),
    role: role.id,
    at: Date.now(),
    said: text,
    photo,
    line: line.id,
    answered: this.#wording(role, line).text,
  })

  /** Returns the line with the user's settings applied. */
  #wording(role: Role, line: Line) {
    const { person, sandbox, view } = this.#chat
    const listener = {
      view,
      tie: person.ties?.[role.id],
      voiceOf(part: Line, language: Spoken) {
        const file = sandbox.cast.files.read(voiceFile(role, part, language))
        return file && readVoice(file)
      },
    }
    const isLong = sandbox.trouble.habits.includes('wordy') && !answersTouch(line) && !isOpening(line)
    return isLong ? longWordingOf(line, role.lines, listener) : wordingOf(line, listener)
  }

  #give(role: Role, line: Line, scope: Scope, { drop, falters = Infinity }: NextReply = {}) {
    const chat = this.#chat
    const { pace, trouble } = chat.sandbox
    const wording = this.#wording(role, line)
    const tie = chat.person.ties?.[role.id]
    const ids = { chainId: crypto.randomUUID(), session_id: chat.sessionId }
    // The app only records speech while the role can be touched.
    const isTouched = this.#current!.turn.isSpoken || answersTouch(line)
    let packets = 0
    const current = this.#current!
    // A greeting that isn't heard yet doesn't block a message: the phone can't know of it.
    current.hasStarted = current.turn.text !== ''

    const reply = async () => {
      // Sent first: the phone switches the expression only at the end of the current clip.
      if (line.expression) chat.sendFrame({ type: 'emoji', emoji: line.expression })
      if (!answersTouch(line)) await scope.pause(THINKING * pace)
      current.hasStarted = true
      const speaker = {
        sendFrame: (frame: IncomingFrame) => chat.sendFrame({ ...frame, ...ids }),
        sendAudio: (packet: Uint8Array) => {
          chat.sendAudio(packet)
          if (++packets === BREAKS_AFTER && drop) chat.drop()
        },
        pace,
        isHasty: trouble.habits.includes('hasty'),
        isEager: trouble.habits.includes('eager'),
        pause: (time: number) => (packets < falters ? scope.pause(time) : new Promise<never>(() => {})),
      }
      await speak(speaker, wording)
      // The role has used the new name.
      if (tie) tie.isCardNew = false
      chat.sendFrame({ type: 'reply', state: 'end', ...ids })
      this.#end()
      chat.onSpoken(role, line, isTouched)
    }
    reply().catch(error => log.error('the reply failed', { line: line.id, error }))
  }
}
