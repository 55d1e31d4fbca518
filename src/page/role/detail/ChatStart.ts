import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { activateOnPhone, bindRole } from '../../../services/roles/activateRole'
import { RoleOwnership } from '../../../services/roles/CharacterDetail'
import { toast, toastError } from '../../../services/Toast'
import type { RoleDetailHost } from './RoleDetailNewVM'

/** Takes an unlocked role to the home screen. */
export class ChatStart {
  readonly #page: RoleDetailHost
  #isStarting = false
  #isOver = false

  constructor(page: RoleDetailHost) {
    this.#page = page
  }

  /** The page has gone: nobody is taken anywhere any more. */
  end = () => {
    this.#isOver = true
  }

  onStartChat = async (): Promise<void> => {
    const { detailData, loading } = this.#page
    const ownership = Number(detailData.alreadyHaveType)
    const { Unlocked, Bound, Ready } = RoleOwnership
    if (this.#isStarting || detailData.currentRoleExpired) return
    if (ownership === Ready) return this.#goHome(false)
    if (ownership !== Unlocked && ownership !== Bound) return
    this.#isStarting = true
    loading.show()
    try {
      if (ownership === Unlocked && !(await this.#bind())) return
      if ((await this.#activate()) && !this.#isOver) this.#goHome(true)
    } catch (error) {
      toastError(error)
    } finally {
      loading.hide()
      this.#isStarting = false
    }
  }

  async #bind(): Promise<boolean> {
    const toySn = DeviceListService.getVirtualToySn()
    if (!toySn) return this.#refuse(t('roleDetailNew.toast.please_bind_first'))
    if (!(await bindRole(toySn, this.#page.roleId))) return this.#refuse('出错了，请稍后重试~')
    return !this.#isOver
  }

  async #activate(): Promise<boolean> {
    if (!DeviceListService.getVirtualUserToyId())
      return this.#refuse(t('roleDetailNew.toast.please_bind_first'))
    return (await activateOnPhone(this.#page.roleId)) === 'active'
  }

  #refuse(reason: string): false {
    toast(reason)
    return false
  }

  /** `activated`: the server has just made it the phone's role. */
  #goHome(activated: boolean) {
    const { roleId, detailData } = this.#page
    const characterName = detailData.characterName ?? ''
    appEvents.emit('START_CHAT_WITH_ROLE', { roleId, characterName, activated })
    Router.runPopToRootAction()
  }
}
