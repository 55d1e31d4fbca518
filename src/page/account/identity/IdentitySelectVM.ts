import { makeAutoObservable, runInAction } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { LoadingManager } from '../../../components/LoadingManager'
import { MarketConfig } from '../../../config/MarketConfig'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { askForUser, changeUser } from '../../../services/account/askForUser'
import { IdCardUtil } from '../../../services/account/IdCardUtil'
import { toast } from '../../../services/Toast'

export const IDENTITIES = ['male', 'female'] as const
export type Identity = (typeof IDENTITIES)[number]

const isIdentity = (value: unknown): value is Identity => IDENTITIES.includes(value as Identity)

/** Who the user is to the roles that are recommended. In China only certified adults may say so. */
export class IdentitySelectVM {
  readonly alert = new ScreenAlert('IdentitySelectPage')
  selected?: Identity
  /** Chosen here: what the server has is older. */
  #isTouched = false
  isCertified = !MarketConfig.requiresRealNameAuth
  /** The form for the real name is open. */
  isIdentifying = false

  constructor() {
    makeAutoObservable(this, { alert: false }, { autoBind: true })
  }

  start() {
    const life = new Scope()
    const query = () => background(this.query(), 'load the identity')
    life.own(appEvents.on('REALNAME_CERTIFIED', query))
    query()
    return life.end
  }

  async query(): Promise<void> {
    const user = await askForUser()
    if (!user) return
    runInAction(() => {
      if (MarketConfig.requiresRealNameAuth)
        this.isCertified = IdCardUtil.isAdultCertified(user.isCertified, user.age)
      if (!this.#isTouched && isIdentity(user.audienceGender)) this.selected = user.audienceGender
    })
  }

  select(identity: Identity) {
    this.#isTouched = true
    this.selected = identity
  }

  identify(isIdentifying: boolean) {
    this.isIdentifying = isIdentifying
  }

  /** True when the screen can go. */
  async save(): Promise<boolean> {
    const audienceGender = this.selected
    if (!audienceGender) return false
    if (!this.isCertified) {
      this.alert.showAlert({
        title: t('identitySelect.alert.realname_title'),
        message: t('identitySelect.alert.realname_message'),
        onConfirm: () => this.identify(true),
      })
      return false
    }
    const answer = await new LoadingManager().covering(() => changeUser({ audienceGender }))
    if (!answer) return false
    toast(t('identitySelect.toast.save_success'))
    appEvents.emit('SEXUAL_ORIENTATION_SELECTED', { audienceGender })
    return true
  }
}
