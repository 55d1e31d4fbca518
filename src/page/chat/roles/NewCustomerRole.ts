import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { UserCenter } from '../../../services/account/UserCenter'
import { Poller } from '../../../services/Poller'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import type { ChatVM } from '../ChatVM'
import { bindingPollInterval } from '../connection/VirtualDeviceVM'

const log = createLog('NewCustomerRole')

/** Number of refusals or server errors after which another role is activated. */
const MOST_REFUSALS = 4

/** Activates the role that a new customer has chosen, once the phone's device is bound to them. */
export class NewCustomerRole {
  readonly #chat
  readonly #device = new Poller({ every: bindingPollInterval })
  readonly #run = new LatestTask()

  /** The chosen role, until it is active or given up. No other role is chosen automatically meanwhile. */
  pendingRoleId?: Id

  constructor(chat: Pick<ChatVM, 'model' | 'device' | 'giftActivated' | 'reset' | 'roles' | 'round'>) {
    this.#chat = chat
  }

  async activate(roleId: Id): Promise<void> {
    this.#chat.roles.stopChoosing()
    this.pendingRoleId = roleId
    const { device } = this.#chat
    await this.#device.poll('binding', async signal => {
      if (!device.isReady()) await device.ensureVirtualDeviceForCurrentUser()
      const isReady = device.isReady()
      if (isReady && !signal.aborted) background(this.#activate(roleId), 'activate the chosen role')
      return isReady
    })
  }

  async #activate(roleId: Id) {
    const { model, roles, round, giftActivated } = this.#chat
    const isTalkingToAnother = () => round.hasUserSpoken && !sameId(model.currentRoleId, roleId)
    // The server may already have named another role for the phone's new user.
    if (!sameId(model.currentRoleId || roleId, roleId)) this.#chat.reset()
    await this.#run.run(
      async (signal, wait) => {
        let refusals = 0
        for (let asked = 1; refusals < MOST_REFUSALS; asked++) {
          // The second attempt follows at once, after the device was refreshed.
          if (asked > 2) await wait(new Scope().pause(bindingPollInterval(asked)))
          if (isTalkingToAnother()) return false
          const outcome = await this.#try(roleId, signal, wait)
          if (outcome === 'active') return true
          if (outcome === 'refused') refusals++
        }
        return false
      },
      isActive => {
        this.pendingRoleId = undefined
        if (isActive) giftActivated()
        else if (!model.currentRoleId) roles.noneActive()
      },
      UserCenter.sameUserCheck(),
    )
  }

  /** "unheard": no server has responded, so no other role could be activated either. */
  async #try(roleId: Id, signal: AbortSignal, wait: Wait): Promise<'active' | 'refused' | 'unheard'> {
    const { device, roles } = this.#chat
    try {
      await wait(roles.updateRoleList(error => log.warn('no list of roles', { error })))
      return (await wait(roles.activation.activateRoleById(roleId, signal))) ? 'active' : 'refused'
    } catch (error) {
      await wait(undefined)
      log.error('the chosen role is not active', { roleId, error })
      // The server may have changed the device's binding.
      await wait(device.updateVirtualDevice())
      return error instanceof NoAnswer && error.isNetworkError ? 'unheard' : 'refused'
    }
  }

  cancel() {
    this.#device.stop('binding')
    this.#run.cancel()
    this.pendingRoleId = undefined
  }
}
