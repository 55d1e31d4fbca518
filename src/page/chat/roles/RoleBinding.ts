import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import type { ChatVM } from '../ChatVM'
import { isExpired } from '../frames'
import { saveLastActiveRole } from './lastActiveRole'

const log = createLog('RoleBinding')

/** Handles "RoleBind": the server or a badge has changed the role, or confirms the user's own choice. */
export class RoleBinding {
  readonly #chat

  constructor(chat: ChatVM) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  async onRoleBind(roleId?: Id): Promise<void> {
    const { model, roles, scene, session, trial, prompts, photoPill } = this.#chat
    const { switching, stopChoosing, setCurrentRole } = roles
    const { pendingRoleId } = roles.newCustomer
    const { target } = switching
    const awaited = pendingRoleId || target
    if (awaited && !sameId(roleId, awaited)) return log.info('not the role that was chosen', { roleId })
    const isCurrent = sameId(roleId, model.currentRoleId)
    const isOnScreen = !awaited && isCurrent
    const askForPhoto = () => background(photoPill.fetchPendingChatPhotoForCurrentRole(), 'ask for a photo')
    if (isOnScreen) askForPhoto()
    // Her scene may exist only now. Asking at once would drop the answer to the last question.
    if (isOnScreen && switching.phase === 'justConfirmed')
      return switching.scheduleRefetch('RoleBind', roleId)
    if (roleId) switching.confirm()
    // Only her scene may be new: whoever is talking goes on.
    if (isOnScreen && sameId(roleId, model.storyboardRoleId)) return this.#askForScene()

    const isReading = scene.stored.isSeeking
    // The home has already switched to this role, and may show its stored scene.
    const isExpected = target !== '' || (isReading && isCurrent)
    const hasScene = isExpected && (isReading || sameId(model.storyboardRoleId, roleId))
    log.info('another role', { roleId, isExpected, hasScene })
    if (!pendingRoleId) stopChoosing()
    if (scene.handshake.mode === 'push' && !isExpected) scene.invalidateScene()
    if (roleId) setCurrentRole(roleId)
    if (!hasScene) scene.cover()
    trial.reqRemainDialogCount()
    background(prompts.fetchScheduleOverviewSwitch(), 'ask for the schedule switch')

    const isSameScene = scene.handshake.since()
    const { currentRoleId } = model
    await (isExpected ? session.stopSpeaking({ mayAnswer: true }) : this.#chat.leaveConversation())
    if (!isSameScene() || !sameId(model.currentRoleId, currentRoleId)) return
    if (!isOnScreen) askForPhoto()
    if (scene.handshake.mode !== 'legacy') return this.#askForScene()
    if (hasScene) scene.requests.startStoryboardPolling()
    else scene.requests.startRoleInitialization()
    if (roleId) await this.#lookUp(roleId)
  }

  #askForScene() {
    const { socket, scene } = this.#chat
    socket.stopStoryboardPolling()
    socket.sendReadyNew()
    scene.requests.waitForScenePush()
  }

  /** Older servers don't tell whether the role is available to the user; if she isn't, "ready_new" decides what follows. */
  async #lookUp(roleId: Id) {
    const { updateRoleList, switching } = this.#chat.roles
    await updateRoleList()
    const { currentRole: role, currentRoleId } = this.#chat.model
    if (!sameId(currentRoleId, roleId)) return
    if (role && !isExpired(role)) await saveLastActiveRole(roleId)
    else switching.scheduleRefetch('list of roles', roleId)
  }
}
