import { makeAutoObservable } from 'mobx'
import { ProductAnalytics } from '../../analytics/ProductAnalytics'
import { LoadingManager } from '../../components/LoadingManager'
import { Latest } from '../../core/Latest'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { Router } from '../../navigation/Router'
import type { Screens } from '../../navigation/Screens'
import { ApiClient } from '../../services/ApiClient'
import { DeviceListService } from '../../services/DeviceListService'
import { ImageUrlUtil } from '../../services/ImageUrlUtil'
import { toast, toastError } from '../../services/Toast'
import { UserCenter } from '../../services/UserCenter'

const log = createLog('NewCustomerGift')

/** A role on offer, as the home screen's list has it. */
export interface GiftRole {
  roleId: number | string
  characterName?: string
  exactAge?: number | string
  age?: number | string
  characterDescription?: string
  shortDesc?: string
  /** JSON text; `hex` is the role's colour. */
  imageStyle?: string
  appImageUrl?: string
  characterTransparentImageUrl?: string
  avatarImageUrl?: string
}

/** A new customer takes one role home. */
export class NewCustomerGiftVM {
  readonly #props: Screens['NewCustomerGiftPage']
  readonly #loading = new Latest()
  isLoading = true
  isSubmitting = false
  roleList: GiftRole[] = []
  /** Empty: no role. */
  selectedRoleId: GiftRole['roleId'] = ''

  constructor(props: Screens['NewCustomerGiftPage']) {
    this.#props = props
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    void this.fetchRoleList()
    return this.#loading.cancel
  }

  get canSubmit() {
    return this.selectedRoleId !== '' && !this.isSubmitting
  }

  async fetchRoleList(): Promise<void> {
    this.isLoading = true
    const size = ImageUrlUtil.getCompressParams
    await this.#loading.run(async () => {
      try {
        const { data } = await ApiClient.doPostRequest<{ roleList?: GiftRole[] }>('/api/user/indexForGuest', {
          userId: UserCenter.userId(),
          guest: true,
          avatarImageSizeType: size(120),
          characterImageSizeType: size(345),
          characterTransparentImageSizeType: size(326),
        })
        return data?.roleList ?? []
      } catch (error) {
        toastError(error)
        return []
      }
    }, this.#offer)
  }

  #offer = (roles: GiftRole[]) => {
    this.isLoading = false
    this.roleList = roles
    this.selectedRoleId = roles[0]?.roleId ?? ''
  }

  selectRole({ roleId }: GiftRole) {
    if ((roleId ?? '') === '') return
    this.selectedRoleId = roleId
    ProductAnalytics.track('role_selection_action', { entryPoint: 'role', result: 'selected', roleId })
  }

  async onConfirm(): Promise<void> {
    const roleId = this.selectedRoleId
    const toySn = DeviceListService.getVirtualToySn()
    if (roleId === '') return toast(t('newCustomerGift.toast.please_select_a_role_first'))
    if (!toySn) return toast(t('newCustomerGift.toast.device_information_is_abnormal_please'))
    if (this.isSubmitting) return
    this.#submitting(true)
    const overlay = new LoadingManager()
    overlay.show()
    const report = (result: 'success' | 'failure') =>
      ProductAnalytics.track('role_selection_result', { entryPoint: 'role', result, roleId })
    try {
      await ApiClient.doPostRequest('/api/user/selectGuestRole', { toySn, roleId, params_encrypt: true })
      report('success')
      this.#props.onComplete?.(roleId)
      Router.runPopAction()
    } catch (error) {
      log.warn('the role was not chosen', { roleId })
      report('failure')
      toastError(error)
    } finally {
      overlay.hide()
      this.#submitting(false)
    }
  }

  /** There is nothing to choose from: the home finds a role by itself, and the gift is offered again at the next start. */
  skip() {
    this.#props.onSkip?.()
    Router.runPopAction()
  }

  #submitting = (isSubmitting: boolean) => {
    this.isSubmitting = isSubmitting
  }
}
