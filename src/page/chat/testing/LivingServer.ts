import { vi } from 'vitest'
import { dice, randomOf } from '../../../../sandbox/testing/dice'
import { type Id, sameId } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { HomeStory, roles } from './HomeStory'
import { ACCOUNT } from './SilentServer'

/** Milliseconds between two looks at what the phone has sent. */
const STEP = 250
export const ROLES = [1, 2, 3]

/**
 * A server that answers on its own, with random delays and failures. It knows the active role and the scene of each.
 */
export class LivingServer {
  readonly story = new HomeStory()
  readonly roll: ReturnType<typeof dice>
  /** Whether it pushes scenes; an older server waits for requests. */
  #pushes: boolean
  /** Id of the active role; empty when the server has lost it. */
  active: Id = 1
  readonly #places = new Map<Id, number>()
  readonly #expired = new Set<Id>()
  /** Set for the end of a story: no more delays and failures. */
  isReliable = false
  /** Accepts each socket and closes it at once. */
  hangsUp = false
  /** Frames to send, in this order: a connection never reorders them. */
  #sayings: { wait: number; say(): Promise<void> }[] = []
  #owner: Id = ''
  #isKnownAt?: number
  readonly #answered = new WeakSet<object>()

  constructor(number: number) {
    this.roll = dice(number)
    vi.spyOn(Math, 'random').mockImplementation(randomOf(number))
    this.#pushes = number % 3 > 0
    const onTheWay = () => new Scope().pause(this.isReliable ? 0 : this.roll([0, 250, 3000]))
    this.story.server.travel = this.story.server.wayBack = onTheWay
    const { answers } = this.story.server
    const authorise = answers.authDeviceLoginEncrypt!
    answers.authDeviceLoginEncrypt = params => ({
      ...(authorise(params) as object),
      userId: this.#ownerNow(),
    })
    const activate = ({ activateRoleId }: { activateRoleId?: Id }) => this.#activate(activateRoleId ?? '')
    for (const path of ['activate', 'activateForGuest']) this.story.server.answers[path] = activate
  }

  /** The user to whom the phone is bound. After a login the binding may take some seconds. */
  #ownerNow(): Id {
    const { asker } = this.story.server
    if (!sameId(asker, this.#owner)) this.#isKnownAt ??= Date.now() + this.roll([0, 1000, 3000])
    if (this.isReliable || !sameId(asker, ACCOUNT) || Date.now() >= (this.#isKnownAt ?? 0)) {
      this.#owner = asker
      this.#isKnownAt = undefined
    }
    return this.#owner
  }

  get status() {
    return this.story.home.model.status
  }

  async #activate(roleId: Id) {
    const isAway = this.status !== 'connected'
    await new Scope().pause(this.roll([0, 1000, 4000]))
    if (!this.isReliable && this.roll([isAway, isAway, false, false, false, true])) throw new NoAnswer()
    if (this.#expired.has(roleId)) throw new Refusal({ code: 2103, message: 'over' })
    this.bind(roleId)
  }

  /** Activates a role, for whatever reason. */
  bind(roleId: Id) {
    if (this.#expired.has(roleId)) return
    this.active = roleId
    this.#say(() => this.story.bind(this.#worded(roleId)))
  }

  /** Ids are numbers or text. */
  #worded = (roleId: Id): Id => this.roll([roleId, String(roleId)])

  /** Switches between pushing scenes and waiting for requests, as after a change of servers. */
  async sendOtherwise() {
    this.#pushes = !this.#pushes
    const { active } = this
    if (active) this.#say(() => this.story.ready(active, { pushes: this.#pushes }))
  }

  forget() {
    this.active = ''
  }

  /** Gives the role a new scene. */
  moveOn() {
    this.#places.set(this.active, this.#place() + 1)
    if (this.#pushes) this.#push()
  }

  /** Lets the role expire; if one has expired already, makes that usable again instead. */
  expire(roleId: Id) {
    if (this.#expired.size) this.#expired.clear()
    else this.#expired.add(roleId)
    this.story.server.roles = roles(...ROLES).map(role => ({
      ...role,
      roleStatus: this.#expired.has(role.roleId) ? 2 : 1,
    }))
  }

  #place = () => this.#places.get(this.active) ?? 0

  /** What the home must show in the end. */
  get truth() {
    return this.#expired.has(this.active)
      ? { status: 'roleExpired', role: this.active }
      : {
          status: 'chatting',
          role: this.active,
          background: this.#background,
          clip: `clip ${this.active}`,
          isCovered: false,
        }
  }

  get #receipt() {
    return `place-${this.#place()}-of-${this.active}`
  }

  /** Some scenes have none. */
  get #background() {
    return this.#place() % 3 === 2 ? '' : this.#receipt
  }

  #push(isAsked = false) {
    if (!this.active) return
    const { active } = this
    const scene = {
      background: this.#background,
      clip: `clip ${active}`,
      hasMd5: this.roll([true, true, false]),
      receipt: isAsked ? undefined : this.#receipt,
    }
    this.#say(() => this.story.show(this.#worded(active), scene))
  }

  /** Some frames come twice. */
  #say(say: () => Promise<void>) {
    for (let times = this.roll([1, 1, 1, 2]); times > 0; times--)
      this.#sayings.push({ wait: this.isReliable ? 0 : this.roll([0, 0, 250, 1000]), say })
  }

  async #answer() {
    const { story } = this
    for (const question of [...story.server.heard('ready_new'), ...story.server.heard('storyboard')]) {
      if (this.#answered.has(question)) continue
      this.#answered.add(question)
      if (question.type === 'storyboard') {
        this.#push(true)
        continue
      }
      const { sceneCheckId: check, sceneReceipt } = question
      const { active } = this
      const ready = () =>
        this.#say(() => story.ready(active && this.#worded(active), { check, pushes: this.#pushes }))
      const scene = () =>
        sceneReceipt === this.#receipt ? this.#say(() => story.confirm(active, sceneReceipt)) : this.#push()
      // The scene may come before the role.
      const pushed = [ready, scene]
      const answers = this.#pushes ? this.roll([pushed, pushed, pushed.toReversed()]) : [ready]
      for (const answer of answers) answer()
    }
    const [next] = this.#sayings
    if (!next) return
    next.wait -= STEP
    if (next.wait > 0) return
    this.#sayings.shift()
    await next.say()
  }

  /** Answers an attempt to connect, which sometimes fails. */
  async #accept() {
    if (!this.isReliable && this.roll([false, false, true])) return this.story.drop()
    this.#sayings = []
    if (this.hangsUp && !this.isReliable) {
      this.story.server.open()
      return this.story.drop()
    }
    await this.story.connect()
  }

  async pass(milliseconds: number) {
    for (let passed = 0; passed < milliseconds; passed += STEP) {
      await vi.advanceTimersByTimeAsync(STEP)
      for (let turn = 0; turn < 3; turn++) await new Promise(resolve => setImmediate(resolve))
      if (this.status === 'connecting') await this.#accept()
      if (this.status === 'connected') await this.#answer()
    }
  }
}
