import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { LatestTask } from '../../../core/LatestTask'
import { t } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ownToySn } from '../../../services/devices/ownToySn'
import { activateOnPhone, bindRole, untilBound } from '../../../services/roles/activateRole'
import { RoleOwnership } from '../../../services/roles/CharacterDetail'
import { toast } from '../../../services/Toast'
import type { RoleDetailHost } from './RoleDetailNewVM'

/** Binds and activates an unlocked role, then opens the home screen with it. */
export class ChatStart {
  readonly #page: RoleDetailHost
  readonly #starting = new LatestTask()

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
          const toySn = await wait(ownToySn(t('roleDetailNew.toast.please_bind_first')))
          await wait(untilBound())
          if (ownership === Unlocked && !(await wait(bindRole(toySn, this.#page.roleId))))
            return toast('出错了，请稍后重试~')
          if (!DeviceListService.getVirtualUserToyId())
            return toast(t('roleDetailNew.toast.please_bind_first'))
          isActive = (await wait(activateOnPhone(this.#page.roleId))) === 'active'
        } finally {
          // The role may have expired since its page was loaded: then the page offers to unlock it again.
          if (!isActive && !signal.aborted) background(this.#page.reqDetail(), 'load the role as it is now')
        }
        if (isActive) this.#goHome(true)
      }),
    )
  }

  /** @param activated whether the server has just activated the role on the phone */
  #goHome(activated: boolean) {
    const { roleId, detailData } = this.#page
    const characterName = detailData.characterName ?? ''
    appEvents.emit('START_CHAT_WITH_ROLE', { roleId, characterName, activated })
    Router.runPopToRootAction()
  }
}
