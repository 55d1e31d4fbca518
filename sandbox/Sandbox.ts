import { createLog } from '../src/core/log'
import { percentDecoded } from '../src/services/requests/UrlParamUtil'
import { Api, page } from './api/Api'
import { signedFilm } from './api/moments'
import { Badges } from './Badges'
import type { Bundler } from './Bundler'
import { Cast } from './Cast'
import { Codes } from './Codes'
import { Control } from './Control'
import { Files } from './Files'
import { credit } from './Ledger'
import { type Listener, listen } from './listen'
import { createSocketClass, type SocketClass } from './MemorySocket'
import { Moments } from './Moments'
import { PaidPhotos } from './PaidPhotos'
import { Providers } from './Providers'
import { pages } from './pages/pages'
import { prices } from './prices'
import { type Device, type Person, Records } from './Records'
import { randomText } from './randomText'
import { Storage } from './Storage'
import { drawProp } from './shop/propPictures'
import { Recharges } from './shop/Recharges'
import { admit } from './socket/admit'
import { ChatSession, type Wire } from './socket/ChatSession'
import { Trouble } from './Trouble'
import { hasExpired } from './toJson'
import { Updates } from './Updates'
import type { Viewpoint } from './Viewpoint'
import { Darkroom } from './works/film/Darkroom'
import { newcomers } from './works/newcomer'
import { sampleOf } from './world/sample'
import type { Role, World } from './world/types'

const log = createLog('Sandbox')

/** Messages that a guest can send before signing in. */
const TRIALS = 60
/** From this number on, the phone shows how many messages are left. */
const TRIALS_ARE_SHORT = 10

export interface SandboxOptions {
  world: World
  /** Folder of the browser build, which is served at `/`. */
  folder?: string
  /** Serves the app's code during development. */
  bundler?: Bundler
  /** Folder for the data that survives a restart. Without one, everything stays in memory. */
  keep?: string
  /** Messages that a guest can send. */
  trials?: number
  /** Factor for all waiting times: 1 is natural speed, 0 doesn't wait. */
  pace?: number
}

/**
 * The product's servers on the developer's machine: API, chat socket, object storage and web pages from one origin. It
 * needs no network: `fetch` and `WebSocket` talk to it from the same process, `start` opens a port.
 */
export class Sandbox {
  readonly records: Records
  readonly cast: Cast
  readonly storage: Storage
  readonly darkroom: Darkroom
  readonly photos: PaidPhotos
  readonly recharges: Recharges
  readonly moments: Moments
  readonly codes = new Codes()
  readonly providers = new Providers()
  readonly updates: Updates
  readonly badges = new Badges(this)
  /** Open chat sockets. */
  readonly chats = new Set<ChatSession>()
  readonly trouble: Trouble
  readonly bundler?: Bundler
  /** Result of the next speech recognition, whatever the phone sends. */
  heardNext?: string
  /** Remote configuration that overrides the usual values. */
  readonly remote: Record<string, unknown> = {}
  /** Changes apply from the next reply on. */
  pace: number
  readonly #trials: number
  readonly #app?: Files
  readonly #api = new Api(this)
  readonly #control = new Control(this)
  #listener?: Listener

  constructor({ world, folder, bundler, keep, trials = TRIALS, pace = 1 }: SandboxOptions) {
    this.records = new Records(keep, () => this.trouble.habits.includes('behind'))
    this.cast = new Cast(world, () => newcomers(this.records.people))
    this.storage = new Storage(keep)
    this.darkroom = new Darkroom(this.storage, this.cast)
    this.photos = new PaidPhotos(this.cast, this.records)
    this.recharges = new Recharges(this.records)
    this.moments = new Moments(this.records, () => this.pace)
    this.trouble = new Trouble(this.chats, () => this.records.endAllSessions())
    this.pace = pace
    this.bundler = bundler
    this.#trials = trials
    if (folder) this.#app = new Files(folder)
    this.updates = new Updates(this.#app)
  }

  /** Origin of the sandbox; a placeholder until it listens. */
  get address(): string {
    return this.#listener?.address ?? 'http://sandbox.invalid'
  }

  listen = async (port: number, isForPhones?: boolean): Promise<void> => {
    this.#listener = await listen(port, this, isForPhones)
    log.info(`listening at ${this.address}`)
  }

  stop = async (): Promise<void> => {
    for (const chat of [...this.chats]) chat.drop()
    await this.#listener?.close()
    this.records.save()
  }

  /** Replaces the global `fetch` in tests, without a port. */
  fetch = async (input: string | URL | Request, init?: RequestInit): Promise<Response> => {
    const request = input instanceof Request && !init ? input : new Request(input, init)
    const response = await this.#answer(request, new URL(request.url))
    // The app reads the server's time from this header.
    if (!response.headers.has('date')) response.headers.set('date', new Date().toUTCString())
    return response
  }

  /** Replaces the global `WebSocket` in tests, without a port. */
  readonly WebSocket: SocketClass = createSocketClass((url, wire) => this.connect(url, wire))

  /** Opens a chat session; returns undefined if the phone is refused. */
  connect = (url: URL, wire: Wire): ChatSession | undefined => {
    const device = this.trouble.isChatReachable ? admit(url, this.records) : 'the socket is down on demand'
    if (typeof device === 'string') return void log.warn('socket refused', { reason: device })
    const chat = new ChatSession(this, device, wire, url.origin.replace(/^ws/, 'http'))
    this.chats.add(chat)
    return chat
  }

  async #answer(request: Request, url: URL): Promise<Response> {
    const { pathname } = url
    if (this.#control.owns(pathname)) return this.#control.answer(request)
    const name = percentDecoded(pathname)
    // The app's own files come before the simulated latency: on a real phone they are installed.
    const own = this.#app?.answer(name === '/' ? 'index.html' : name, request)
    if (own) return own
    if (this.trouble.isPortal) return page('Sign in to use the Wi-Fi', 200)
    if (this.trouble.habits.includes('expiring') && hasExpired(url)) {
      log.warn('refused', { path: pathname, code: 403, reason: 'the signed URL has expired' })
      return new Response('<Error><Code>AccessDenied</Code></Error>', { status: 403 })
    }
    const film = signedFilm(url)
    if (film) return this.#answer(new Request(film, request), film)
    await this.trouble.wait()
    if (this.storage.owns(url)) {
      const key = name.replace('/storage/', '')
      const isUpload = request.method === 'PUT'
      if (isUpload && this.trouble.takeNextRequest('/storage')) return new Response(null, { status: 503 })
      if (!isUpload && !this.storage.has(key)) await this.darkroom.read(key)
      return this.storage.answer(request)
    }
    if (this.#api.owns(pathname)) return this.#api.answer(request)
    const medium = name.startsWith('/media/') && (await this.#medium(name.slice('/media/'.length), request))
    const found = medium || drawProp(name) || this.updates.answer(url) || pages(url)
    if (found) return found
    log.warn('refused', { path: pathname, code: 404, reason: 'no such file or page' })
    return new Response('Not found', { status: 404 })
  }

  /**
   * Returns a file of the world. With `.ogg` added to its name, a role's voice comes in a format that any player knows.
   */
  async #medium(name: string, request: Request): Promise<Response | undefined> {
    const voice = name.endsWith('.voice.ogg') && this.cast.files.read(name.slice(0, -'.ogg'.length))
    if (!voice) return this.cast.files.answer(name, request)
    return new Response(await sampleOf(voice), { headers: { 'content-type': 'audio/ogg' } })
  }

  /** Creates a user; `details` override the defaults. The name is `kind` and a number. */
  welcome = (details: Partial<Person>, kind = 'Traveller'): Person => {
    const id = this.records.nextId()
    const person: Person = {
      id,
      isGuest: true,
      name: `${kind} ${String(id).slice(-4)}`,
      linked: {},
      isNew: false,
      hidden: [],
      unlocked: [],
      scenes: {},
      lines: {},
      rounds: [],
      trials: this.#trials,
      diamonds: 0,
      photos: [],
      offers: [],
      wantsMoments: true,
      orders: [],
      videoSeconds: {},
      checkins: [],
      ...details,
    }
    if (!person.isGuest && details.diamonds === undefined)
      credit(person, prices.gifts.welcome, {
        en: 'A warm welcome',
        zh: '新人礼',
        es: 'Regalo de bienvenida',
        ja: 'はじめましての贈り物',
        ko: '환영 선물',
      })
    this.records.add({ person })
    return person
  }

  /** Changes the user's active role, and tells all their phones. */
  turnTo = (person: Person, role: Role): void => {
    person.role = role.id
    for (const chat of this.chats) {
      const isBadge = chat.device.thing?.flag === 'badge'
      if (!isBadge && this.records.holderOf(chat.device) === person)
        chat.command('RoleBind', { roleId: role.id })
    }
  }

  /** Creates a phone and its guest. `macId` or the guest's id is enough to pass for them: both are random. */
  newPhone = (clientId: string): Device => {
    const device: Device = {
      clientId,
      toySn: `VAPP${randomText()}`,
      macId: randomText(),
      userToyId: String(this.records.nextId()),
      name: 'Phone',
      createdAt: Date.now(),
      guest: this.welcome({ id: Number(`0x${randomText().slice(-13)}`), met: {} }).id,
      isBound: true,
      showsSchedule: true,
    }
    this.records.add({ device })
    return device
  }

  /** Returns the guest with this id. Accounts aren't returned: they need a session. */
  guest = (id: unknown): Person | undefined => {
    const person = this.records.person(id)
    return person?.isGuest ? person : undefined
  }

  /** Returns the messages that a guest can still send, and the hint about them. */
  trialsOf = (person: Person, view: Viewpoint) => {
    const left = person.isGuest ? person.trials : 0
    const text = {
      en:
        left === 1
          ? 'One message left. Sign in to keep talking'
          : `${left} messages left. Sign in to keep talking`,
      zh: `还可发送${left}条消息，登录后继续畅聊`,
      es: `${left === 1 ? 'Queda 1 mensaje' : `Quedan ${left} mensajes`}. Inicia sesión para seguir`,
      ja: `あと${left}通送れます。続きはログイン後に`,
      ko: `메시지 ${left}개 남았어요. 로그인하면 계속할 수 있어요`,
    }
    return {
      remainDialogCount: left,
      remainDialogCountText: left > 0 && left <= TRIALS_ARE_SHORT ? view.read(text) : '',
    }
  }
}

interface StartOptions extends SandboxOptions {
  /** 0 takes any free port. */
  port?: number
  /** Accepts real phones in the same network, too, not only this machine. */
  isForPhones?: boolean
}

/** Starts a sandbox on a port. */
export async function start({ port = 8080, isForPhones, ...options }: StartOptions): Promise<Sandbox> {
  const sandbox = new Sandbox(options)
  await sandbox.listen(port, isForPhones)
  return sandbox
}
