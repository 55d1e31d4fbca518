import { MarketConfig } from '../../config/MarketConfig'
import { appEvents } from '../../core/AppEvents'
import { toastError } from '../Toast'
import { tryFetchUser } from './fetchUser'
import { IdCardUtil } from './IdCardUtil'

interface RealNameStatus {
  /** Verified as an adult. Undefined instead of false. */
  isCertified?: true
  /** As sent by the server. */
  age?: unknown
}

interface RealNameDeps {
  askForUser: typeof tryFetchUser
  requiresRealNameAuth: boolean
}

/** Tells whether the user may use features that China restricts to verified adults. */
export class RealNameGate {
  readonly #deps: RealNameDeps
  /** The last result in this session. */
  identify: RealNameStatus = {}

  constructor(deps: RealNameDeps) {
    this.#deps = deps
  }

  /** Resets the result when the user signs out, so that the next user doesn't inherit it. */
  registerLoginEvent = () =>
    appEvents.on('logout_success', () => {
      this.identify = {}
    })

  /** Undefined if the request failed, which `onError` shows. */
  queryResult = async (onError = toastError): Promise<RealNameStatus | undefined> => {
    if (!this.#deps.requiresRealNameAuth) return { isCertified: true }
    // Signing out replaces `identify`, so a late answer changes only the old object.
    const answer = this.identify
    const user = await this.#deps.askForUser(onError)
    if (!user || !Object.keys(user).length) return
    answer.isCertified = IdCardUtil.isAdultCertified(user.isCertified, user.age) || undefined
    answer.age = user.age
    return answer
  }
}

export const IdentifyService = new RealNameGate({
  askForUser: tryFetchUser,
  requiresRealNameAuth: MarketConfig.requiresRealNameAuth,
})
IdentifyService.registerLoginEvent()
