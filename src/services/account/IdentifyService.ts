import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { askForUser } from './askForUser'
import { IdCardUtil } from './IdCardUtil'

interface RealNameStatus {
  /** True for a certified adult; never false. */
  isCertified?: true
  /** As the server holds it. */
  age?: unknown
}

/** What the gates stand on; tests build their own. */
interface RealNameWorld {
  askForUser: typeof askForUser
  requiresRealNameAuth: boolean
}

/** In China some things are for certified adults alone; every gate asks here first. */
export class RealNameGate {
  readonly #world: RealNameWorld
  /** The last answer of this session. */
  identify: RealNameStatus = {}

  constructor(world: RealNameWorld) {
    this.#world = world
  }

  /** From now on nobody inherits the answer of who was signed in before. */
  registerLoginEvent = () =>
    appEvents.on('logout_success', () => {
      this.identify = {}
    })

  /** Nothing when the server doesn't say; the user has been told then. */
  queryResult = async (): Promise<RealNameStatus | undefined> => {
    if (!this.#world.requiresRealNameAuth) return { isCertified: true }
    // Who signs out meanwhile takes the answer along.
    const answer = this.identify
    const user = await this.#world.askForUser()
    if (!user || !Object.keys(user).length) return
    answer.isCertified = IdCardUtil.isAdultCertified(user.isCertified, user.age) || undefined
    answer.age = user.age
    return answer
  }
}

export const IdentifyService = new RealNameGate({
  askForUser,
  requiresRealNameAuth: MarketConfig.requiresRealNameAuth,
})
IdentifyService.registerLoginEvent()
