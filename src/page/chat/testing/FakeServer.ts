import { vi } from 'vitest'
import { ApiClient } from '../../../services/ApiClient'
import type { HomeRole, IncomingFrame, OutgoingFrame, RoleId } from '../frames'
import { FakeSocket, framesOf, type Sent } from './FakeSocket'

type Answer = (params: Record<string, unknown>) => unknown

const LUNA: HomeRole = { roleId: 7, characterName: 'Luna', characterNo: 'C7', roleStatus: 1 }
const MAX: HomeRole = { roleId: 8, characterName: 'Max', characterNo: 'C8', roleStatus: 1 }

/**
 * The servers of a test, in memory: they hear what the phone sends, and say what the test lets them say. They greet
 * and name the active role by themselves, because without that no chat can begin.
 */
export class FakeServer {
  readonly heard: OutgoingFrame[] = []
  readonly roles = [LUNA, MAX]
  /** What the API answers, by the last word of the path. Throw for a failure. */
  readonly answers: Record<string, Answer> = {
    authDeviceLoginEncrypt: () => ({
      toySn: 'VAPP1',
      macId: 'mac-1',
      bound: true,
      userId: 5,
      userToyId: '9',
    }),
    indexForGuest: () => ({ roleList: this.roles, remainDialogCount: 20, remainDialogCountText: '20 left' }),
    queryList: () => ({ dataList: [{ toySn: 'VAPP1', userToyId: '9', flag: 'virtual_app' }] }),
    checkVisitorContentModeration: () => ({ safe: true }),
  }
  greets = true
  activeRole: RoleId = LUNA.roleId
  #socket?: FakeSocket
  #sessions = 0

  constructor() {
    const accept = (socket: FakeSocket) => this.#accept(socket)
    const hear = (frame: OutgoingFrame) => this.#hear(frame)
    vi.stubGlobal(
      'WebSocket',
      class extends FakeSocket {
        constructor() {
          super()
          accept(this)
        }

        override send(text: string) {
          super.send(text)
          hear(JSON.parse(text))
        }
      },
    )
    vi.spyOn(ApiClient, 'doPostRequest').mockImplementation(async (url, params = {}, _timeout, signal) => {
      const cancelled = new Promise<never>((_resolve, reject) =>
        signal?.addEventListener('abort', () => reject(signal.reason)),
      )
      // An answer may fail before anybody waits for the end.
      cancelled.catch(() => {})
      const answer = await Promise.race([this.answers[url.split('/').at(-1) ?? '']?.(params), cancelled])
      // biome-ignore lint/suspicious/noExplicitAny: callers name the type of their answer
      return { code: 0, data: (answer ?? {}) as any }
    })
  }

  #accept(socket: FakeSocket) {
    queueMicrotask(() => {
      this.#socket = socket
      socket.open()
    })
  }

  #hear(frame: OutgoingFrame) {
    this.heard.push(frame)
    const type = 'type' in frame ? frame.type : ''
    if (this.greets && (type === 'hello' || type === 'abort')) queueMicrotask(() => this.greet())
    if ('sceneCheckId' in frame) queueMicrotask(() => this.#nameRole(frame.sceneCheckId))
  }

  #nameRole(sceneCheckId: string) {
    this.say({
      type: 'ready_new',
      sceneCheck: 1,
      sceneCheckId,
      scenePush: 1,
      sceneUserId: 5,
      roleList: this.roles,
      roleInfo: { activateRoleId: this.activeRole },
      remainDialogCount: 20,
      remainDialogCountText: '20 left',
    })
  }

  /** Another role becomes active. */
  activate(roleId: RoleId) {
    this.activeRole = roleId
    this.say({ type: 'iot', commands: [{ method: 'RoleBind', parameters: { roleId } }] })
  }

  /** A new session begins. */
  greet() {
    this.#sessions += 1
    this.say({ type: 'hello', session_id: this.session })
  }

  get session() {
    return `session-${this.#sessions}`
  }

  say(...frames: IncomingFrame[]) {
    for (const frame of frames) this.#socket?.say(frame)
  }

  /** Voice: so many packets of 60 ms. */
  sound(packets = 1) {
    for (let count = 0; count < packets; count++)
      this.#socket?.onmessage?.({ data: new Uint8Array([0b01011_0_00, count]).buffer })
  }

  /** The connection is lost. */
  drop() {
    const socket = this.#socket
    this.#socket = undefined
    socket?.drop()
  }

  /** The frames of a type that came, the newest last. */
  sent<Type extends Sent<string>['type']>(type: Type) {
    return framesOf(this.heard, type)
  }
}
