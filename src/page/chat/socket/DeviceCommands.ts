import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { parseJson } from '../../../core/parseJson'
import { t } from '../../../i18n/KeyedI18n'
import { UserCenter } from '../../../services/account/UserCenter'
import { toast } from '../../../services/Toast'
import type { ChatVM } from '../ChatVM'
import { deniedText } from '../composer/chatModels/ChatModelTexts'
import type { IotFrame } from '../frames'

const log = createLog('DeviceCommands')

/** The user has too few diamonds for the selected chat model. */
const CHAT_MODEL_DENY_CODE = 'CHAT_MODEL_DIAMOND_INSUFFICIENT'

/** Carries out the commands that the server sends to the phone as a badge. */
export class DeviceCommands {
  readonly #chat
  /** After an "Unbind" the next "Bind" doesn't choose a role. */
  #isUnbound = false

  constructor(chat: ChatVM) {
    this.#chat = chat
    makeAutoObservable(this, {}, { autoBind: true })
  }

  async obey({ commands }: IotFrame): Promise<void> {
    const { method, parameters = {} } = commands?.[0] ?? {}
    log.info('command', { method })
    switch (method) {
      case 'Bind':
        return this.#bind(parameters.uuid)
      case 'BadgeBind':
        return this.#chat.dropRole()
      case 'RoleBind':
        return this.#chat.roles.binding.onRoleBind(parameters.roleId as Id | undefined)
      case 'Unbind':
        this.#isUnbound = true
        return this.#chat.reset()
      case 'DeviceToast':
        return this.#showNotice(parseJson(String(parameters.data ?? '')) ?? {})
      case 'ScheduleOverviewSwitchUpdate':
        return this.#chat.prompts.setScheduleOverview(parameters.scheduleOverviewSwitch)
      case 'ChatPhotoPush':
        return this.#chat.photoPill.pushed(parameters)
    }
  }

  async #bind(uuid: unknown) {
    const { socket, model, device, roles } = this.#chat
    if (uuid) socket.sendJson({ session_id: model.sessionId, type: 'command_callback', uuid: String(uuid) })
    await device.updateVirtualDevice()
    const wasUnbound = this.#isUnbound
    this.#isUnbound = false
    if (!wasUnbound) await roles.ensureFirstRole()
  }

  /** Shows a message of the server. Three of them refuse the last message, which can then be sent again. */
  #showNotice({ data: message, code }: { data?: string; code?: string }) {
    if (!message) return
    const { turn, voice, model, login, roles, trial } = this.#chat
    const isTooDear = code === CHAT_MODEL_DENY_CODE
    const isUnpaid = message === '钻石余额不足'
    const isOver = message.startsWith('该角色的体验时间已结束')
    if (isTooDear || isUnpaid || isOver) turn.refused()
    else turn.noticeShown()
    voice.dropReaction()
    if (isTooDear) return this.handleChatModelDenied()
    if (isUnpaid && UserCenter.isNotLogin()) {
      trial.reqRemainDialogCount()
      return login.openLoginModal()
    }
    if (!isOver) return toast(message)
    if (model.currentRole) roles.handleRoleExpired(model.currentRole)
  }

  /** Offers to buy diamonds or to choose another model. */
  handleChatModelDenied() {
    const { chatModelVM, composer, login, sharedAlert } = this.#chat
    background(chatModelVM.load(), 'load the chat models')
    if (UserCenter.isNotLogin()) return login.openLoginModal()
    sharedAlert.promptDiamonds({
      message: deniedText(chatModelVM.selectedModel),
      cancelText: t('chat.btn.switch_model'),
      onCancel: composer.openChatModelPanel,
    })
  }
}
