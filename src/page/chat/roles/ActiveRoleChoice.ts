import { runInAction } from 'mobx'
import { type Id, sameId } from '../../../core/ids'
import { LatestTask, type Wait } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { UserCenter } from '../../../services/account/UserCenter'
import { Refusal } from '../../../services/requests/ApiResponse'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ChatVM } from '../ChatVM'
import { type HomeRole, isExpired } from '../frames'
import { readLastActiveRole } from './lastActiveRole'

const log = createLog('ActiveRoleChoice')

const TRIES = 3
const RETRY_DELAY = 2 * SECOND

/** Chooses a role when the home has none: the one the user talked to last, the server's proposal, or the first. */
export class ActiveRoleChoice {
  readonly #chat
  readonly #model: ChatScreenModel
  readonly #run = new LatestTask()
  /** Roles whose activation the server has refused, as those that were taken down. */
  readonly #refused = new Set<Id>()
  /** Token of the session in which a role was last chosen, here or by the server. */
  #session?: string

  constructor(chat: Pick<ChatVM, 'device' | 'reset' | 'roles' | 'scene'>, model: ChatScreenModel) {
    this.#chat = chat
    this.#model = model
  }

  /** A role was chosen in the current session. */
  hasChosen() {
    return this.#model.currentRoleId !== '' && this.#session === UserCenter.authToken()
  }

  /** The server has named the active role. */
  serverHasChosen() {
    this.#session = UserCenter.authToken()
  }

  async ensureActiveRole(): Promise<void> {
    this.cancel()
    this.#refused.clear()
    const { device, scene } = this.#chat
    const userId = device.getUserId()
    let isSameScene = scene.handshake.since()
    // `reset` ends the current scene, so the run has to follow the next one.
    const makeRoom = () => {
      this.#chat.reset()
      isSameScene = scene.handshake.since()
    }
    await this.#run.run(
      async (signal, wait) => {
        for (let tried = 1; tried <= TRIES; tried++) {
          try {
            return await this.#choose(tried === 1, makeRoom, signal, wait)
          } catch (error) {
            await wait(undefined)
            log.error('no role was activated', { tried, error })
          }
          if (tried < TRIES) await wait(new Scope().pause(RETRY_DELAY))
          if (this.#model.currentRole) return
        }
        this.#chat.roles.showNoRole()
      },
      () => {},
      () => isSameScene() && sameId(device.getUserId(), userId),
    )
  }

  async #choose(isFirstTry: boolean, makeRoom: () => void, signal: AbortSignal, wait: Wait): Promise<void> {
    const { device } = this.#chat
    const { list, showNoRole } = this.#chat.roles
    const userId = device.getUserId() ?? ''
    const ticket = list.takeTicket()
    const loaded = await wait(list.getGuestRoleList(userId, signal))
    // The list may have changed during the request.
    const usable = () =>
      (list.canCommit(ticket) ? loaded : this.#model.roleList).filter(role => !isExpired(role))
    const last = await wait(readLastActiveRole())
    if (usable().length && !device.isReady()) {
      await wait(device.ensureVirtualDeviceForCurrentUser())
      this.#requireDevice()
    }
    // A newer run may have started after `wait` has checked: both can await the same answer.
    if (signal.aborted) return
    const chosen = this.#pick(usable(), [last, device.defaultRoleId])
    runInAction(() => {
      if (chosen) makeRoom()
      list.commit(loaded, ticket)
      if (chosen) this.#model.chosenRoleId = chosen.roleId
      // The server has named a role that the user doesn't have.
      else if (!this.#model.currentRole) this.#model.currentRoleId = ''
    })
    if (!chosen) return showNoRole()
    log.info('role chosen', { roleId: chosen.roleId, last, proposed: device.defaultRoleId })
    this.#session = UserCenter.authToken()
    await this.#activate(chosen.roleId, isFirstTry, signal, wait)
  }

  #pick(usable: HomeRole[], wishes: (Id | null)[]): HomeRole | undefined {
    const others = usable.filter(({ roleId }) => !this.#refused.has(roleId))
    const roles = others.length ? others : usable
    for (const wish of wishes) {
      const role = wish && roles.find(({ roleId }) => sameId(roleId, wish))
      if (role) return role
    }
    return roles[0]
  }

  async #activate(roleId: Id, mayRefresh: boolean, signal: AbortSignal, wait: Wait): Promise<void> {
    const { device } = this.#chat
    try {
      await wait(this.#chat.roles.activation.activateRoleById(roleId, signal))
    } catch (error) {
      if (!mayRefresh) {
        if (error instanceof Refusal) this.#refused.add(roleId)
        throw error
      }
      await wait(undefined)
      // The server may have changed the device's binding.
      log.warn('not activated: asking for the device again', { roleId, error })
      await wait(device.updateVirtualDevice())
      this.#requireDevice()
      await this.#activate(roleId, false, signal, wait)
    }
  }

  #requireDevice() {
    if (!this.#chat.device.isReady()) throw new Error('虚拟设备未同步完成，无法激活角色')
  }

  cancel = this.#run.cancel
}
