import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { Latest } from '../../../core/Latest'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { activateOnPhone, bindRole } from '../../../services/roles/activateRole'
import { RoleOwnership } from '../../../services/roles/CharacterDetail'
import { toast } from '../../../services/Toast'
import type { RoleDetailHost } from './RoleDetailNewVM'

/** Binds and activates an unlocked role, then opens the home screen with it. */
export class ChatStart {
  readonly #page: RoleDetailHost
  readonly #starting = new Latest()

  constructor(page: RoleDetailHost) {
    this.#page = page
  }

  /** Called when the page closes: a late response no longer opens the home screen. */
  end = this.#starting.cancel

  onStartChat = async (): Promise<void> => {
    const { detailData, loading } = this.#page
    const ownership = Number(detailData.alreadyHaveType)
    const { Unlocked, Bound, Ready } = RoleOwnership
    if (this.#starting.isRunning || detailData.currentRoleExpired) return
    if (ownership === Ready) return this.#goHome(false)
    if (ownership !== Unlocked && ownership !== Bound) return
    await loading.attempt(() =>
      this.#starting.run(async (signal, wait) => {
        let isActive = false
        try {
          if (ownership === Unlocked && !(await wait(this.#bind()))) return
          isActive = await wait(this.#activate())
        } finally {
          // The role may have expired since its page was loaded: then the page offers to unlock it again.
          if (!isActive && !signal.aborted) background(this.#page.reqDetail(), 'load the role as it is now')
        }
        if (isActive) this.#goHome(true)
      }),
    )
  }

  async #bind(): Promise<boolean> {
    const toySn = DeviceListService.getVirtualToySn()
    if (!toySn) return this.#refuse(t('roleDetailNew.toast.please_bind_first'))
    if (!(await bindRole(toySn, this.#page.roleId))) return this.#refuse('出错了，请稍后重试~')
    return true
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

  /** @param activated whether the server has just activated the role on the phone */
  #goHome(activated: boolean) {
    const { roleId, detailData } = this.#page
    const characterName = detailData.characterName ?? ''
    appEvents.emit('START_CHAT_WITH_ROLE', { roleId, characterName, activated })
    Router.runPopToRootAction()
  }
}
