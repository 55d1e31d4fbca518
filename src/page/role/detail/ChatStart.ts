import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { RoleOwnership } from '../../../services/roles/CharacterDetail'
import { toast, toastError } from '../../../services/Toast'
import type { RoleDetailHost } from './RoleDetailNewVM'

/** What the server says of a role that was put on the phone: it is there now, or was before. */
const BOUND = [1, 2]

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
    const { roleId } = this.#page
    const toySn = DeviceListService.getVirtualToySn()
    if (!toySn) return this.#refuse(t('roleDetailNew.toast.please_bind_first'))
    const { data } = await ApiClient.doPostRequest<{ result?: number }>('/api/user/bindRole', {
      toySn,
      roleId,
    })
    if (!BOUND.includes(Number(data?.result))) return this.#refuse('出错了，请稍后重试~')
    return !this.#isOver
  }

  async #activate(): Promise<boolean> {
    const { roleId } = this.#page
    const userToyId = DeviceListService.getVirtualUserToyId()
    if (!userToyId) return this.#refuse(t('roleDetailNew.toast.please_bind_first'))
    const answer = await ApiClient.commonPost('/api/user/userToyDevice/activate', {
      userToyId,
      activateRoleId: roleId,
      params_encrypt: true,
    })
    if (!answer) return false
    appEvents.emit('ROLE_BIND_STATE_CHANGED', roleId)
    return true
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
