import { makeAutoObservable } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { MarketConfig } from '../../../config/MarketConfig'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { t } from '../../../i18n/KeyedI18n'
import { changeUser, userRecord } from '../../../services/account/fetchUser'
import { IdCardUtil } from '../../../services/account/IdCardUtil'
import { LoadingManager } from '../../../services/LoadingManager'
import { toast } from '../../../services/Toast'

export const IDENTITIES = ['male', 'female'] as const
export type Identity = (typeof IDENTITIES)[number]

const isIdentity = (value: unknown): value is Identity => IDENTITIES.includes(value as Identity)

/** Choice of the user's gender. In China only verified adults can save it. */
export class IdentitySelectVM {
  readonly alert = new ScreenAlert('IdentitySelectPage')
  readonly #user = userRecord()
  /** The choice on this page; overrides the server's value. */
  chosen?: Identity
  /** The dialog for real-name verification is open. */
  isIdentifying = false

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start() {
    const life = new Scope()
    life.own(appEvents.on('REALNAME_CERTIFIED', () => void this.#user.load()))
    life.own(this.#user.start())
    return life.end
  }

  get selected(): Identity | undefined {
    const held = this.#user.value?.audienceGender
    return this.chosen ?? (isIdentity(held) ? held : undefined)
  }

  select(identity: Identity) {
    this.chosen = identity
  }

  identify(isIdentifying: boolean) {
    this.isIdentifying = isIdentifying
  }

  /** Returns true if the choice was saved. */
  save(): Promise<boolean> {
    return new LoadingManager().showWhile(() => this.#save())
  }

  /** Undefined if the user's record can't be loaded. */
  async #isCertified() {
    if (!MarketConfig.requiresRealNameAuth) return true
    const user = await this.#user.ensureLoaded()
    return user && IdCardUtil.isAdultCertified(user.isCertified, user.age)
  }

  async #save(): Promise<boolean> {
    const audienceGender = this.selected
    const isCertified = audienceGender && (await this.#isCertified())
    if (isCertified === false)
      this.alert.showAlert({
        title: t('identitySelect.alert.realname_title'),
        message: t('identitySelect.alert.realname_message'),
        onConfirm: () => this.identify(true),
      })
    if (!isCertified || !(await changeUser('audienceGender', audienceGender))) return false
    toast(t('identitySelect.toast.save_success'))
    appEvents.emit('SEXUAL_ORIENTATION_SELECTED', { audienceGender })
    return true
  }
}
