import { makeAutoObservable } from 'mobx'
import { t } from '../../../i18n/KeyedI18n'
import type { TextKey } from '../../../i18n/texts'
import { Router } from '../../../navigation/Router'
import { IdentifyService } from '../../../services/account/IdentifyService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { deleteWorks } from '../../../services/roles/works'
import { toast } from '../../../services/Toast'
import type { RoleDetailHost } from './RoleDetailNewVM'

/** What authors can do with a role of their own: change it, copy it, delete it. */
export class OwnRole {
  readonly #page: RoleDetailHost
  isMenuOpen = false

  constructor(page: RoleDetailHost) {
    this.#page = page
    makeAutoObservable(this, {}, { autoBind: true })
  }

  onMore() {
    this.isMenuOpen = true
  }

  onOperationModalClose() {
    this.isMenuOpen = false
  }

  async onEdit() {
    this.isMenuOpen = false
    const { characterNo } = this.#page
    const mayEdit = await this.#mayChange(
      'roleDetailNew.toast.the_character_version_is_too',
      'roleDetailNew.text.please_complete_real_name_authentication',
    )
    if (!mayEdit) return
    this.#ask('roleDetailNew.title.edit_role', 'roleDetailNew.text.edit_current_role', async () => {
      await ApiClient.doPostRequest('/api/character/generateCharacterDraft', { characterNo })
      Router.gotoPage('RoleCreatePage', { characterNo })
    })
  }

  async onCopy() {
    this.isMenuOpen = false
    const { characterNo } = this.#page
    const mayCopy = await this.#mayChange(
      'roleDetailNew.toast.the_character_version_is_too_2',
      'roleDetailNew.text.please_complete_real_name_authentication_2',
    )
    if (!mayCopy) return
    this.#ask(
      'roleDetailNew.title.copy_role',
      'roleDetailNew.text.copy_all_settings_of_current',
      async () => {
        const path = '/api/character/copySelfCharacter'
        const { data } = await ApiClient.doPostRequest<{ newCharacterNo?: string }>(path, { characterNo })
        Router.gotoPage('RoleCreatePage', { characterNo: data?.newCharacterNo })
        toast(t('roleDetail.toast.copy_success'))
      },
    )
  }

  onDelete() {
    this.isMenuOpen = false
    const { characterNo } = this.#page
    this.#ask(
      'roleDetail.alert.delete_title',
      'roleDetailNew.text.the_role_cannot_be_retrieved',
      async () => {
        await deleteWorks([{ characterNo, publishStatus: PublishStatus.Published }])
        this.#page.leave()
        toast(t('roleMoment.toast.delete_success'))
      },
    )
  }

  /** Roles of an older form stay as they are, and in China their authors are certified adults. */
  async #mayChange(tooOld: TextKey, uncertified: TextKey): Promise<boolean> {
    const { characterVersion } = this.#page.detailData
    if (characterVersion !== undefined && Number(characterVersion) === 0) {
      toast(t(tooOld))
      return false
    }
    const status = await IdentifyService.queryResult()
    // Nothing is known when the question failed, which the user has been told.
    if (status && !status.isCertified) this.#page.alert.promptRealName(t(uncertified))
    return status?.isCertified === true
  }

  #ask(title: TextKey, message: TextKey, act: () => Promise<void>) {
    this.#page.alert.showAlert({
      title: t(title),
      message: t(message),
      onConfirm: () => void this.#page.loading.attempt(act),
    })
  }
}
