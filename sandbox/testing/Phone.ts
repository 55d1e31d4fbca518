import { sandboxKeys } from '../../src/config/sandboxKeys'
import { DEFAULT_AUDIO_PARAMS } from '../../src/page/chat/ChatConstants'
import type { IncomingFrame } from '../../src/page/chat/frames'
import { apiSignHead } from '../../src/services/requests/apiSignHead'
import { decryptText, encryptText } from '../../src/services/requests/requestCipher'
import type { SocketClass } from '../MemorySocket'

interface Envelope<Data> {
  code: number
  data: Data
  message: string
}

// biome-ignore lint/suspicious/noExplicitAny: tests and demonstrations read any answer
type Anything = any
type Sound = { type: 'sound'; bytes: Uint8Array }
export type Heard = IncomingFrame | Sound

const randomHex = (bytes: number) =>
  Array.from(crypto.getRandomValues(new Uint8Array(bytes)), byte => byte.toString(16).padStart(2, '0')).join(
    '',
  )

/** A minimal client that meets the real servers' requirements: it signs, encrypts and speaks the chat's protocol. */
export class Phone {
  readonly heard: Heard[] = []
  token = ''
  sessionId = ''
  device: Anything
  isOpen = false
  /** Called with every frame. */
  onFrame?: (frame: Heard) => void
  readonly #origin: string
  readonly #fetch: typeof fetch
  readonly #WebSocket: SocketClass
  readonly #headers: Record<string, string>
  readonly #clientId: string
  #socket?: InstanceType<SocketClass>
  #waiting: { isWanted: (frame: Heard) => boolean; resolve: (frame: Anything) => void }[] = []

  constructor(
    world: { address: string; fetch: typeof fetch; WebSocket: SocketClass },
    { language = 'en-US', market = 'global', clientId = `app:${randomHex(7)}` } = {},
  ) {
    this.#origin = world.address
    this.#fetch = world.fetch
    this.#WebSocket = world.WebSocket
    this.#headers = { lang: language, 'app-market': market }
    this.#clientId = clientId
  }

  /** Sends an API request; `sealed` encrypts it. */
  async ask<Data = Anything>(
    url: string,
    params: object = {},
    { sealed = false } = {},
  ): Promise<Envelope<Data>> {
    const key = sandboxKeys.cipherKeys.production
    const body = sealed ? { json: encryptText(JSON.stringify(params), key, randomHex(12)) } : params
    const text = Object.keys(body).length ? JSON.stringify(body) : ''
    const nonce = `${Date.now()}_phone_${randomHex(4)}`
    const signed = { body: text, nonce, url, time: String(Date.now()) }
    const reply = await this.#fetch(this.#origin + url, {
      method: 'POST',
      body: text || undefined,
      headers: {
        ...this.#headers,
        'content-type': 'application/json',
        'badge-auth-token': this.token,
        nonce,
        ...apiSignHead(signed, sandboxKeys.signingKeys.release),
      },
    })
    const envelope = (await reply.json()) as Envelope<Anything>
    return envelope.data?.json ? JSON.parse(decryptText(envelope.data.json, key)) : envelope
  }

  /** Registers the phone, connects, and resolves once the role's scene has arrived. */
  async start(): Promise<this> {
    const url = '/api/user/userToyDevice/authDeviceLoginEncrypt'
    this.device = (await this.ask(url, { clientId: this.#clientId, source: 'app' }, { sealed: true })).data
    await this.connect()
    return this
  }

  async connect(): Promise<void> {
    const query = new URLSearchParams({
      'device-id': this.device.macId,
      authorization: `Bearer ${sandboxKeys.socketBearer}`,
      source: 'ESP32',
      'chat-mode': 'esp_button',
      'biz-code': 'badge',
      'protocol-version': '1',
    })
    const socket = new this.#WebSocket(`${this.#origin.replace(/^http/, 'ws')}/ws/dgw-secure?${query}`)
    Object.assign(socket, { binaryType: 'arraybuffer' })
    this.#socket = socket
    socket.addEventListener('message', event => this.#hear((event as MessageEvent).data))
    socket.addEventListener('close', () => {
      this.isOpen = false
    })
    await new Promise<void>((resolve, reject) => {
      socket.addEventListener('open', () => resolve())
      socket.addEventListener('error', () => reject(new Error('The chat socket was refused')))
      socket.addEventListener('close', () => reject(new Error('The chat socket was closed')))
    })
    this.isOpen = true
    const { sessionId: session_id } = this
    this.send({ type: 'iot', session_id, update: true, states: [{ name: 'Control', state: {} }] })
    this.send({
      sysMajorVersion: 3,
      version: 2,
      language: this.#headers.lang,
      mac_address: this.device.macId,
      uuid: '',
      chip_model_name: 'ESP32-P4',
      uptime: 12345000,
      network: 1,
      application: { name: 'badge', version: '1.3.1' },
    })
    const scene = this.next('storyboard', 'scene_checked')
    this.send({
      type: 'hello',
      version: 1,
      transport: 'websocket',
      audio_params: DEFAULT_AUDIO_PARAMS,
      session_id,
    })
    this.ready()
    await scene
  }

  /** Sends the "ready" frame with the receipt of the scene that the phone has stored. */
  ready(sceneReceipt: string | null = null): void {
    this.send({
      type: 'ready_new',
      session_id: this.sessionId,
      scenePush: 1,
      sceneCheck: 1,
      sceneCheckId: `${Date.now()}-${randomHex(5)}`,
      sceneReceipt,
      guest: !this.token,
    })
  }

  /** Sends a message to the role; returns the message's id. */
  say(text: string, id: string = crypto.randomUUID()): string {
    this.send({ session_id: this.sessionId, type: 'listen', state: 'start', button_type: 2 })
    this.send({
      type: 'device_text',
      text,
      session_id: this.sessionId,
      client_message_id: id,
      client_attempt: 1,
    })
    return id
  }

  /** Asks for the state of a message; with `status_only: false` the server answers it if it never arrived. */
  askAfter(id: string, text: string, fields: object = {}): void {
    this.send({
      type: 'device_text_retry',
      text,
      client_message_id: id,
      client_attempt: 1,
      session_id: this.sessionId,
      status_only: true,
      button_type: 2,
      ...fields,
    })
  }

  send(frame: object | Uint8Array): void {
    this.#socket!.send(
      frame instanceof Uint8Array ? (frame as Uint8Array<ArrayBuffer>) : JSON.stringify(frame),
    )
  }

  /** Resolves with the next frame of one of these types. */
  next(...types: Heard['type'][]): Promise<Anything> {
    return new Promise(resolve => {
      this.#waiting.push({ isWanted: ({ type }) => types.includes(type), resolve })
    })
  }

  close(): void {
    this.#socket?.close()
  }

  #hear(data: string | ArrayBuffer) {
    const frame: Heard =
      typeof data === 'string' ? JSON.parse(data) : { type: 'sound', bytes: new Uint8Array(data) }
    this.heard.push(frame)
    if (frame.type === 'hello') this.sessionId = frame.session_id ?? ''
    this.onFrame?.(frame)
    const wanted = this.#waiting.filter(({ isWanted }) => isWanted(frame))
    this.#waiting = this.#waiting.filter(waiting => !wanted.includes(waiting))
    for (const { resolve } of wanted) resolve(frame)
  }
}
