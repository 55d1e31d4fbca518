import type { Id } from '../../../core/ids'
import type { HomeRole, OutgoingFrame } from '../frames'
import type { FakeSocket } from './FakeSocket'
import { SilentServer } from './SilentServer'

const LUNA: HomeRole = { roleId: 7, characterName: 'Luna', characterNo: 'C7', roleStatus: 1 }
const MAX: HomeRole = { roleId: 8, characterName: 'Max', characterNo: 'C8', roleStatus: 1 }

/** Greets and names the active role by itself, because without that no conversation can begin. */
export class FakeServer extends SilentServer {
  greets = true
  /** Takes each socket, and closes it at once. */
  hangsUp = false
  activeRole: Id = LUNA.roleId
  #sessions = 0

  constructor() {
    super([LUNA, MAX])
    this.answers.queryList = () => ({
      dataList: [{ toySn: 'VAPP1', userToyId: '9', flag: 'virtual_app' }],
    })
    this.answers.checkVisitorContentModeration = () => ({ safe: true })
    this.answers.checkTokenExpired = () => ({ valid: true, expired: false })
    const activate = ({ activateRoleId }: { activateRoleId?: Id }) =>
      queueMicrotask(() => this.activate(activateRoleId ?? ''))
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
    if (!this.greets) return
    if (type === 'hello' || type === 'abort') queueMicrotask(() => this.greet())
    if ('sceneCheckId' in frame)
      queueMicrotask(() => this.ready(this.activeRole, { check: frame.sceneCheckId }))
  }

  activate(roleId: Id) {
    this.activeRole = roleId
    this.bind(roleId)
  }

  /** A new session begins. */
  greet() {
    this.#sessions += 1
    this.say({ type: 'hello', session_id: this.session })
  }

  get session() {
    return `session-${this.#sessions}`
  }
}
