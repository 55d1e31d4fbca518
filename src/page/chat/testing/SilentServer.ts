import { vi } from 'vitest'
import { type Id, sameId } from '../../../core/ids'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { HomeRole, IncomingFrame } from '../frames'
import { FakeSocket, framesOf, type Sent } from './FakeSocket'

/** Who signs in, and who has the phone before. */
export const ACCOUNT = 6
const GUEST = 5

type Answer = (params: Record<string, unknown>) => unknown

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1)

/** The servers of a test, in memory: they hear what the phone sends, and say what the test lets them say. */
export class SilentServer {
  /** Who has the phone: an account, else its guest. */
  get user(): Id {
    return UserCenter.userId() || GUEST
  }
  /** The same when the request was sent that is being answered. */
  asker: Id = GUEST
  roles: HomeRole[]
  /** What the API answers, by the last word of the path; all else succeeds without data. Throw for a failure. */
  readonly answers: Record<string, Answer> = {
    authDeviceLoginEncrypt: () => ({
      toySn: 'VAPP1',
      macId: 'mac-1',
      bound: true,
      userId: this.asker,
      userToyId: '9',
      defaultRoleId: this.roles[0]?.roleId,
    }),
    indexForGuest: () => ({ roleList: this.roles, remainDialogCount: 20, remainDialogCountText: '20 left' }),
  }
  /** Each request's way to the server, if it takes time. */
  travel?: () => Promise<void>
  /** And its answer's way back: what it has caused may be told by the socket long before. */
  wayBack?: () => Promise<void>
  /** Requests that named somebody who doesn't have the phone. */
  readonly mistaken: string[] = []
  readonly #requests: { name: string; params: Record<string, unknown> }[] = []
  readonly #sockets: FakeSocket[] = []

  constructor(roles: HomeRole[]) {
    this.roles = roles
    const accept = (socket: FakeSocket) => this.accept(socket)
    vi.stubGlobal(
      'WebSocket',
      class extends FakeSocket {
        constructor() {
          super()
          accept(this)
        }
      },
    )
    vi.spyOn(ApiClient, 'doPostRequest').mockImplementation(async (path, params = {}, _timeout, signal) => {
      const name = nameOf(path)
      const asker = this.user
      this.#requests.push({ name, params })
      if (params.userId && !sameId(params.userId as Id, this.user)) this.mistaken.push(name)
      const cancelled = new Promise<never>((_resolve, reject) =>
        signal?.addEventListener('abort', () => reject(signal.reason)),
      )
      // An answer may fail before anybody waits for the end.
      cancelled.catch(() => {})
      if (this.travel) await Promise.race([this.travel(), cancelled])
      this.asker = asker
      const answer = await Promise.race([this.answers[name]?.(params), cancelled])
      if (this.wayBack) await Promise.race([this.wayBack(), cancelled])
      // biome-ignore lint/suspicious/noExplicitAny: callers name the type of their answer
      return { code: 200, data: (answer ?? {}) as any }
    })
  }

  /** The parameters of all requests to a path, by its last word. */
  asked(name: string) {
    return this.#requests.filter(request => request.name === name).map(({ params }) => params)
  }

  // The socket

  protected accept(socket: FakeSocket) {
    this.#sockets.push(socket)
  }

  get #socket() {
    return this.#sockets.at(-1)
  }

  open() {
    this.#socket?.open()
  }

  /** The connection is lost. */
  drop() {
    this.#socket?.drop()
  }

  /** The line dies, and nobody tells: the socket stays open. */
  deaden() {
    if (this.#socket) this.#socket.isDead = true
  }

  /** The frames of a type that came, the newest last. */
  sent<Type extends Sent<string>['type']>(type: Type) {
    return this.#sockets.flatMap(socket => framesOf(socket.heard, type))
  }

  /** The same, on this connection. */
  heard<Type extends Sent<string>['type']>(type: Type) {
    return framesOf(this.#socket?.heard ?? [], type)
  }

  /** What the user wrote last, of all that came. */
  get lastWords() {
    const words = this.#sockets.flatMap(({ heard }) => heard).filter(frame => 'text' in frame)
    return words.at(-1)?.text
  }

  /** Packets of the user's voice on this connection. */
  get packetsHeard() {
    return this.#socket?.packets ?? 0
  }

  /** Fields without a value are null, as real servers write them. */
  say(...frames: IncomingFrame[]) {
    for (const frame of frames) this.#socket?.say(JSON.stringify(frame, (_name, value) => value ?? null))
  }

  /** Voice: so many packets of 60 ms. */
  sound(packets = 1) {
    for (let count = 0; count < packets; count++)
      this.#socket?.say(new Uint8Array([0b01011_0_00, count]).buffer)
  }

  /** The last question about the scene that the phone holds. */
  get sceneCheckId() {
    return this.heard('ready_new').at(-1)!.sceneCheckId
  }

  /** Names the active role. A server that doesn't push scenes leaves the list out. */
  ready(activateRoleId: Id | undefined, { pushes = true, check = this.sceneCheckId } = {}) {
    this.say({
      type: 'ready_new',
      roleInfo: JSON.stringify({ activateRoleId }),
      ...(pushes && { sceneCheck: 1, sceneCheckId: check, scenePush: 1, roleList: this.roles }),
      sceneUserId: this.user,
      remainDialogCount: 20,
      remainDialogCountText: '20 left',
      scheduleOverviewSwitch: 'open',
    })
  }

  /** Another role becomes active. */
  bind(roleId: Id) {
    this.say({ type: 'iot', commands: [{ method: 'RoleBind', parameters: { roleId } }] })
  }
}
