import { makeAutoObservable } from 'mobx'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { LatestTask } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { t } from '../../i18n/KeyedI18n'
import type { Screens } from '../../navigation/Screens'
import type { Guard } from '../../navigation/toolkit/StackedScreen'
import { fetchUser, tryFetchUser } from '../../services/account/fetchUser'
import { UserCenter } from '../../services/account/UserCenter'
import { DeviceListService } from '../../services/devices/DeviceListService'
import { reloadOnReturn } from '../../services/keepLoaded'
import { LoadingManager } from '../../services/LoadingManager'
import { ServerRecord } from '../../services/lists/ServerRecord'
import { ApiClient } from '../../services/requests/ApiClient'
import { verifyOnFailure } from '../../services/requests/verifyOnFailure'
import { fetchHome } from '../../services/roles/fetchHome'
import { toast } from '../../services/Toast'
import { ImageUrlUtil } from '../../services/values/ImageUrlUtil'

/** A role as the server lists it for the home screen. */
export interface GiftRole {
  roleId: number | string
  characterName?: string
  exactAge?: number | string
  age?: number | string
  characterDescription?: string
  shortDesc?: string
  /** JSON; its `hex` is the role's colour. */
  imageStyle?: string
  appImageUrl?: string
  characterTransparentImageUrl?: string
  avatarImageUrl?: string
}

const NO_ROLE = -1

/** The free role for new customers: loads the offer and submits the choice. */
export class NewCustomerGiftVM {
  readonly #props: Screens['NewCustomerGiftPage']
  readonly #close: () => void
  readonly #choosing = new LatestTask()
  readonly roles = new ServerRecord(
    async () => {
      const size = ImageUrlUtil.getCompressParams
      const { roleList = [] } = await fetchHome<GiftRole>({
        userId: UserCenter.userId(),
        guest: true,
        avatarImageSizeType: size(120),
        characterImageSizeType: size(345),
        characterTransparentImageSizeType: size(326),
      })
      return roleList
    },
    { isOnce: true },
  )
  /** The user's own choice. */
  chosen?: GiftRole['roleId'] = undefined
  /** Nothing but `#close` closes the page, not even a link to the home screen. */
  readonly leaveGuard: Guard = { isGuarded: true, mayLeave: async () => false }

  /** @param close closes the page */
  constructor(props: Screens['NewCustomerGiftPage'], close: () => void) {
    this.#props = props
    this.#close = close
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(this.#choosing.cancel)
    life.own(this.roles.start())
    life.own(
      reloadOnReturn(async () => {
        const user = await tryFetchUser()
        if (user?.newCustomer === false && !this.submitting && !life.isEnded) this.skip()
      }),
    )
    return life.end
  }

  get roleList() {
    return this.roles.value ?? []
  }

  /** The first role unless the user has chosen another. */
  get selectedRoleId() {
    return this.chosen ?? this.roleList[0]?.roleId ?? NO_ROLE
  }

  get submitting() {
    return this.#choosing.isRunning
  }

  get canSubmit() {
    return this.selectedRoleId !== NO_ROLE && !this.submitting
  }

  /**
   * Serial number of the phone's virtual device, to which the role is assigned. Empty until the server has registered
   * one.
   */
  get toySn() {
    return DeviceListService.getVirtualToySn()
  }

  selectRole({ roleId }: GiftRole) {
    if ((roleId ?? '') === '') return
    this.chosen = roleId
    ProductAnalytics.track('role_selection_action', { entryPoint: 'role', result: 'selected', roleId })
  }

  async onConfirm(): Promise<void> {
    const { selectedRoleId: roleId, toySn } = this
    if (roleId === NO_ROLE) return toast(t('newCustomerGift.toast.please_select_a_role_first'))
    if (!toySn) return toast(t('newCustomerGift.toast.device_information_is_abnormal_please'))
    if (this.submitting) return
    const report = (result: 'success' | 'failure') =>
      ProductAnalytics.track('role_selection_result', { entryPoint: 'role', result, roleId })
    const choice = { toySn, roleId, params_encrypt: true }
    await new LoadingManager().attempt(() =>
      this.#choosing.run(
        () =>
          verifyOnFailure(
            ApiClient.mutate('/api/user/selectGuestRole', choice),
            async () => (await fetchUser()).newCustomer === false,
            'gift',
          ).catch(error => {
            report('failure')
            throw error
          }),
        () => {
          report('success')
          this.#props.onComplete?.(roleId)
          this.#close()
        },
      ),
    )
  }

  /**
   * Leaves without a choice if there are no roles, or if another phone has chosen: a second choice would replace that
   * role. The home screen loads a default role, and the next start offers the gift again if it is still open.
   */
  skip() {
    this.#props.onSkip?.()
    this.#close()
  }
}
