import { vi } from 'vitest'
import { type Id, sameId } from '../../../core/ids'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import type { HomeRole, IncomingFrame } from '../frames'
import { FakeSocket, framesOf, type Sent } from './FakeSocket'

/** Ids of the signed-in user and of the guest. */
export const ACCOUNT = 6
const GUEST = 5

type Answer = (params: Record<string, unknown>) => unknown

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1)

/** The servers in memory: they record what the phone sends, and send only what the test tells them to. */
export class SilentServer {
  /** The signed-in user, or else the guest. */
  get user(): Id {
    return UserCenter.userId() || GUEST
  }
  /** Somebody has signed in, but the phone isn't bound to them yet. */
  isBinding = false
  /** The user at the time when the request being answered was sent. */
  asker: Id = GUEST
  roles: HomeRole[]
  /**
   * The API's answers by the last part of the path. All other requests succeed without data. Throw to let a request
   * fail.
   */
  readonly answers: Record<string, Answer> = {
    authDeviceLoginEncrypt: () => ({
      toySn: 'VAPP1',
      macId: 'mac-1',
      bound: true,
      userId: this.isBinding ? GUEST : this.asker,
      userToyId: '9',
      defaultRoleId: this.roles[0]?.roleId,
    }),
    getUserInfo: () => ({ userId: this.user }),
    indexForGuest: () => ({ roleList: this.roles, remainDialogCount: 20, remainDialogCountText: '20 left' }),
  }
  /** Delays requests on their way to the server. */
  travel?: () => Promise<void>
  /** Delays answers on their way back: the socket may report the effect of a request earlier. */
  wayBack?: () => Promise<void>
  /** Requests that contained the id of a wrong user. */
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
    vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params = {}, { signal } = {}) => {
      const name = nameOf(path)
      const asker = this.user
      this.#requests.push({ name, params })
      if (params.userId && !sameId(params.userId as Id, this.user)) this.mistaken.push(name)
      const cancelled = new Promise<never>((_resolve, reject) =>
        signal?.addEventListener('abort', () => reject(signal.reason)),
      )
      // Avoids an unhandled rejection if the answer fails first.
      cancelled.catch(() => {})
      if (this.travel) await Promise.race([this.travel(), cancelled])
      this.asker = asker
      const answer = await Promise.race([this.answers[name]?.(params), cancelled])
      if (this.wayBack) await Promise.race([this.wayBack(), cancelled])
      // biome-ignore lint/suspicious/noExplicitAny: callers name the type of their answer
      return { code: 200, data: (answer ?? {}) as any }
    })
  }

  /** Returns the parameters of all requests to a path, given by its last part. */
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

  /** Closes the socket from the server's side. */
  drop() {
    this.#socket?.drop()
  }

  /** The connection dies, but the socket stays open. */
  freezeConnection() {
    if (this.#socket) this.#socket.isDead = true
  }

  /** Returns all frames of a type that the phone has sent, newest last. */
  sent<Type extends Sent<string>['type']>(type: Type) {
    return this.#sockets.flatMap(socket => framesOf(socket.heard, type))
  }

  /** Like `sent`, but only for the current connection. */
  heard<Type extends Sent<string>['type']>(type: Type) {
    return framesOf(this.#socket?.heard ?? [], type)
  }

  /** The last text that the user has sent. */
  get lastWords() {
    const words = this.#sockets.flatMap(({ heard }) => heard).filter(frame => 'text' in frame)
    return words.at(-1)?.text
  }

  /** Number of voice packets on the current connection. */
  get packetsHeard() {
    return this.#socket?.packets ?? 0
  }

  /** Sends frames. Missing values become null, as with real servers. */
  say(...frames: IncomingFrame[]) {
    for (const frame of frames) this.#socket?.say(JSON.stringify(frame, (_name, value) => value ?? null))
  }

  /** Sends voice packets of 60 ms. */
  sound(packets = 1) {
    for (let count = 0; count < packets; count++)
      this.#socket?.say(new Uint8Array([0b01011_0_00, count]).buffer)
  }

  /** Id of the last "ready_new" on this connection; empty if the line was dead from its beginning. */
  get sceneCheckId() {
    return this.heard('ready_new').at(-1)?.sceneCheckId ?? ''
  }

  /** Sends "ready_new" with the active role. A server that doesn't push scenes leaves the list of roles out. */
  ready(activateRoleId: Id | undefined, { pushes = true, check = this.sceneCheckId } = {}) {
    this.say({
      type: 'ready_new',
      roleInfo: JSON.stringify({ activateRoleId }),
      ...(pushes && { sceneCheck: 1, sceneCheckId: check, scenePush: 1, roleList: this.roles }),
      sceneUserId: this.isBinding ? GUEST : this.user,
      remainDialogCount: 20,
      remainDialogCountText: '20 left',
      scheduleOverviewSwitch: 'open',
    })
  }

  /** Tells the phone that another role is active. */
  bind(roleId: Id) {
    this.say({ type: 'iot', commands: [{ method: 'RoleBind', parameters: { roleId } }] })
  }
}
