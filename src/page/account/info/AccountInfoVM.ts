import { makeAutoObservable, runInAction } from 'mobx'
import { openAfter, openIfStillThere } from '../../../components/openAfter'
import { MarketConfig } from '../../../config/MarketConfig'
import { t } from '../../../i18n/KeyedI18n'
import { clipboard } from '../../../native/clipboard'
import { changeUser } from '../../../services/account/fetchUser'
import { type PictureSource, pickPicture } from '../../../services/pickers/pickPicture'
import { toast } from '../../../services/Toast'
import { CommonUtil } from '../../../services/values/CommonUtil'
import { Account } from '../Account'
import { newAvatar } from './newAvatar'

/** Shown for values that the server hasn't sent. */
export const UNKNOWN = '-'

/** The server's age groups of minors. */
const UNDERAGE = [0, 1]

export class AccountInfoVM {
  readonly account = new Account()
  /** The name with which the editor opened; undefined while the editor is closed. */
  editedName?: string
  sheet?: 'avatar' | 'more'

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get displayId() {
    return String(this.account.userInfo.displayId ?? '')
  }

  get loginAccount() {
    const { email, mobile } = this.account.userInfo
    return MarketConfig.isGlobal ? String(email ?? '') : CommonUtil.formatMobile(mobile)
  }

  get name() {
    return String(this.account.userInfo.name ?? '')
  }

  get realNameText() {
    const { isCertified, realName } = this.account.userInfo
    if (!this.account.isKnown) return UNKNOWN
    if (!isCertified) return t('accountInfo.status.uncertified')
    return realName ? String(realName) : t('accountInfo.status.certified')
  }

  get identityText() {
    const { isCertified, ageGroup, audienceGender } = this.account.userInfo
    if (!this.account.isKnown) return UNKNOWN
    const isChild = isCertified && UNDERAGE.includes(ageGroup as number)
    if (isChild || audienceGender === 'teenager') return t('accountInfo.identity.teenager')
    if (audienceGender === 'male') return t('accountInfo.identity.male')
    if (audienceGender === 'female') return t('accountInfo.identity.female')
    return t('accountInfo.identity.unselected')
  }

  async copyDisplayId(): Promise<void> {
    await clipboard.setText(this.displayId)
    toast(t('accountInfo.toast.copied'))
  }

  show(sheet?: 'avatar' | 'more') {
    this.sheet = sheet
  }

  editName(): Promise<void> {
    const { value, ensureLoaded } = this.account.record
    return openAfter(
      async () => value ?? ensureLoaded(),
      () => runInAction(() => (this.editedName = this.name)),
    )
  }

  stopEditingName() {
    this.editedName = undefined
  }

  async changeName(name: string): Promise<void> {
    const { editedName } = this
    this.stopEditingName()
    // Another phone may have changed it since the editor opened.
    if (name === editedName) return
    await this.#update('name', name, t('accountInfo.toast.nickname_update_success'))
  }

  /** Does nothing if the user has left the screen before the photo comes: from the cloud that may take minutes. */
  changeAvatar(source: PictureSource): Promise<void> {
    return openIfStillThere(
      () => pickPicture(source, 'avatar', undefined, 1),
      async picture => {
        const avatar = await newAvatar(picture)
        if (avatar) await this.#update('avatar', avatar, t('accountInfo.toast.avatar_update_success'))
      },
    )
  }

  async #update(field: 'name' | 'avatar', value: string, done: string) {
    if (!(await changeUser(field, value))) return
    // Reloads first, so that the new value is shown together with the toast.
    await this.account.record.load()
    toast(done)
  }
}
