import type { Id } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { Refusal } from '../../../services/requests/ApiResponse'
import type { HomeRole, OutgoingFrame } from '../frames'
import type { FakeSocket, Sent } from './FakeSocket'
import { SilentServer } from './SilentServer'

const LUNA: HomeRole = { roleId: 7, characterName: 'Luna', characterNo: 'C7', roleStatus: 1 }
const MAX: HomeRole = { roleId: 8, characterName: 'Max', characterNo: 'C8', roleStatus: 1 }

/**
 * Sends on its own what every conversation needs: "hello", the active role, and the state of messages. The test sends
 * everything else.
 */
export class FakeServer extends SilentServer {
  greets = true
  /** Texts that the server has confirmed. */
  readonly confirmed: string[] = []
  /** Reports every message as missing. */
  forgets = false
  /** Accepts each socket and closes it at once. */
  hangsUp = false
  activeRole: Id = LUNA.roleId
  /** Refuses each role switch after two seconds. */
  refuses = false
  /** The role that was active when a text first arrived. */
  readonly readBy = new Map<string, Id>()
  #sessions = 0

  constructor() {
    super([LUNA, MAX])
    this.answers.queryList = () => ({
      dataList: [{ toySn: 'VAPP1', userToyId: '9', flag: 'virtual_app' }],
    })
    this.answers.checkVisitorContentModeration = () => ({ safe: true })
    this.answers.checkTokenExpired = () => ({ valid: true, expired: false })
    const activate = async ({ activateRoleId }: { activateRoleId?: Id }) => {
      if (this.refuses) {
        await new Scope().pause(2000)
        throw new Refusal({ code: 2999, message: 'Not today.' })
      }
      queueMicrotask(() => this.activate(activateRoleId ?? ''))
    }
    for (const path of ['activate', 'activateForGuest']) this.answers[path] = activate
  }

  protected override accept(socket: FakeSocket) {
    super.accept(socket)
    socket.onheard = frame => this.#hear(frame)
    queueMicrotask(() => {
      socket.open()
      if (this.hangsUp) socket.drop()
    })
  }

  #hear(frame: OutgoingFrame) {
    const type = 'type' in frame ? frame.type : ''
    if (type === 'device_text') {
      const { text } = frame as Sent<'device_text'>
      if (!this.readBy.has(text)) this.readBy.set(text, this.activeRole)
    }
    if (!this.greets) return
    if (type === 'hello' || type === 'abort') queueMicrotask(() => this.greet())
    if (type === 'device_text_retry') this.#tellState(frame as Sent<'device_text_retry'>)
    if ('sceneCheckId' in frame) void this.#tellRole(frame.sceneCheckId)
  }

  async #tellRole(check: string) {
    await this.wayBack?.()
    this.ready(this.activeRole, { check })
  }

  #tellState({ status_only, replay_audio, client_message_id, client_attempt }: Sent<'device_text_retry'>) {
    if (!status_only || replay_audio) return
    const message = this.sent('device_text').find(sent => sent.client_message_id === client_message_id)
    const isHere = message !== undefined && !this.forgets
    if (isHere) this.confirmed.push(message.text)
    const state = isHere ? 'processing' : 'missing'
    queueMicrotask(() => this.say({ type: 'device_text_status', client_message_id, client_attempt, state }))
  }

  activate(roleId: Id) {
    this.activeRole = roleId
    this.bind(roleId)
  }

  /** Begins a new session. */
  greet() {
    this.#sessions += 1
    this.say({ type: 'hello', session_id: this.session })
  }

  get session() {
    return `session-${this.#sessions}`
  }
}
