import { makeAutoObservable } from 'mobx'
import { ifCertified } from '../../../components/ifCertified'
import { openAfter } from '../../../components/openAfter'
import { t } from '../../../i18n/KeyedI18n'
import type { TextKey } from '../../../i18n/texts'
import { Router } from '../../../navigation/Router'
import { ApiClient } from '../../../services/requests/ApiClient'
import { OperatorSource, PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { deleteWorks } from '../../../services/roles/works'
import { toast } from '../../../services/Toast'
import { awaitDraft } from '../../create/editor/RoleDrafts'
import type { RoleDetailHost } from './RoleDetailNewVM'

interface ChangeWords {
  title: TextKey
  message: TextKey
  /** Toast for a role with an obsolete form, and question for a user without real-name authentication. */
  tooOld: TextKey
  uncertified: TextKey
}

/** Menu of the user's own role: edit, copy, delete. */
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

  onEdit() {
    const { characterNo } = this.#page
    return this.#change(
      {
        title: 'roleDetailNew.title.edit_role',
        message: 'roleDetailNew.text.edit_current_role',
        tooOld: 'roleDetailNew.toast.the_character_version_is_too',
        uncertified: 'roleDetailNew.text.please_complete_real_name_authentication',
      },
      async () => {
        await ApiClient.mutate('/api/character/generateCharacterDraft', { characterNo })
        await awaitDraft(characterNo, OperatorSource.Edit)
        return characterNo
      },
    )
  }

  onCopy() {
    const { characterNo } = this.#page
    return this.#change(
      {
        title: 'roleDetailNew.title.copy_role',
        message: 'roleDetailNew.text.copy_all_settings_of_current',
        tooOld: 'roleDetailNew.toast.the_character_version_is_too_2',
        uncertified: 'roleDetailNew.text.please_complete_real_name_authentication_2',
      },
      async () => {
        const path = '/api/character/copySelfCharacter'
        const { data } = await ApiClient.mutate<{ newCharacterNo?: string }>(path, { characterNo })
        toast(t('roleDetail.toast.copy_success'))
        if (data?.newCharacterNo) await awaitDraft(data.newCharacterNo, OperatorSource.Copy)
        return data?.newCharacterNo
      },
    )
  }

  onDelete() {
    this.isMenuOpen = false
    const { characterNo } = this.#page
    this.#ask('roleDetail.alert.delete_title', 'roleDetailNew.text.the_role_cannot_be_retrieved', () =>
      this.#page.loading.attempt(async () => {
        await deleteWorks([{ characterNo, publishStatus: PublishStatus.Published }])
        this.#page.leave()
        toast(t('roleMoment.toast.delete_success'))
      }),
    )
  }

  /**
   * Asks for confirmation, creates a draft and opens it in the editor. Refuses roles with an obsolete form, and in
   * China users without real-name authentication.
   * @param draft creates the draft and resolves with its `characterNo`
   */
  async #change(words: ChangeWords, draft: () => Promise<string | undefined>) {
    this.isMenuOpen = false
    const { detailData, alert } = this.#page
    const { characterVersion } = detailData
    if (characterVersion !== undefined && Number(characterVersion) === 0) return toast(t(words.tooOld))
    const openEditor = (characterNo: string) => Router.gotoPage('RoleCreatePage', { characterNo })
    await ifCertified(
      () => this.#ask(words.title, words.message, () => openAfter(draft, openEditor)),
      () => alert.promptRealName(t(words.uncertified)),
    )
  }

  #ask(title: TextKey, message: TextKey, act: () => Promise<void>) {
    this.#page.alert.showAlert({
      title: t(title),
      message: t(message),
      onConfirm: () => void act(),
    })
  }
}
