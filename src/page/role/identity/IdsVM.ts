import { compareStructural, makeAutoObservable, runInAction } from 'mobx'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { WayOut } from '../../../components/dialogs/WayOut'
import { LoadingManager } from '../../../components/LoadingManager'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { activateOnPhone } from '../../../services/roles/activateRole'
import { fetchCharacterDetail } from '../../../services/roles/CharacterDetail'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast, toastError } from '../../../services/Toast'
import { RolePoster } from '../poster/RolePoster'
import { queryReplySettings, ReplySettings } from '../settings/ReplySettings'
import { CARD_CONFIGS, type IdentityCard, IdentityCardForm, NAME_LENGTH } from './IdentityCardForm'

/** Who the user is to one role. Right after an unlock it also takes the role to the home screen. */
export class IdsVM {
  readonly isUnlock: boolean
  readonly form: IdentityCardForm
  readonly reply: ReplySettings
  readonly poster = new RolePoster()
  readonly alert = new ScreenAlert('IdsPage')
  readonly wayOut: WayOut
  readonly #characterNo: string
  /** Whose card it is: of the role that people see, whatever a link says beside it. */
  roleId: Id
  readonly #leave: () => void
  readonly #loading = new LoadingManager()
  readonly #life = new Scope()
  #finding?: Promise<boolean>
  /** The card as it stood there with words that the app proposed. */
  #proposal?: IdentityCard
  isRoleFound = false
  avatarImageUrl = ''
  isWriting = false
  isSaving = false

  constructor({ unlock, roleId, characterNo }: Screens['IdsPage'], leave: () => void) {
    this.isUnlock = unlock === true
    this.roleId = roleId
    this.#characterNo = characterNo
    this.#leave = leave
    this.form = new IdentityCardForm(
      this,
      '请用第一人称叙述对用色的期望，以及自己的身份设定和性格特征，用「我」指代自己，用「你」指代角色',
    )
    const card = this.form.draft.form.writing({
      name: () => `identity card ${this.roleId}`,
      isReady: () => this.isRoleFound,
    })
    // What the app proposes is nobody's word until they save it.
    const read = () => (compareStructural(this.form.card, this.#proposal) ? undefined : card.read())
    // People are asked as long as anything stands here, also what the server has.
    this.wayOut = new WayOut(this.alert, [{ ...card, read }], { isUnsaved: () => this.isWritten })
    this.reply = new ReplySettings(this)
    makeAutoObservable(
      this,
      {
        isUnlock: false,
        form: false,
        reply: false,
        poster: false,
        alert: false,
        wayOut: false,
      },
      { autoBind: true },
    )
  }

  start(): () => void {
    this.#life.own(this.poster.close)
    this.#life.own(this.wayOut.start())
    background(this.#loadConfigs(), 'load the texts of the identity card')
    background(this.load(), 'load the identity card')
    if (this.isUnlock) {
      this.poster.showEmpty()
      background(this.poster.findChannels(), 'look where the role can be shared')
      background(this.#loadReply(), 'load the reply settings')
    }
    return this.#life.end
  }

  /** An expired role that was unlocked again still knows the user: what is there stays. */
  async load(): Promise<void> {
    const isInLove = await this.#findRole()
    try {
      await this.form.draft.load()
    } catch (error) {
      return toastError(error)
    }
    if (this.isUnlock) await this.#proposeWhoAmI(isInLove)
  }

  /**
   * A link may name another role than it shows: only the role itself tells whose card this is. Resolves with whether it
   * loves the user.
   */
  #findRole(): Promise<boolean> {
    this.#finding ??= this.#loadRole()
    return this.#finding
  }

  async #loadRole(): Promise<boolean> {
    const role = await fetchCharacterDetail(this.#characterNo, { app: 750, outfits: 750 })
    runInAction(() => {
      this.avatarImageUrl = role?.avatarImageUrl ?? ''
      this.roleId = role?.roleId ?? this.roleId
      this.isRoleFound = true
    })
    if (!role) return false
    if (this.poster.poster) background(this.poster.open(role), 'fill the poster')
    return role.inLoveWithUser === true
  }

  async #proposeWhoAmI(isInLove: boolean) {
    if (this.form.whoAmI) return
    const key = isInLove ? 'inLoveWithUserPlaceholder' : 'uninLoveWithUserPlaceholder'
    const name = isInLove ? 'who_am_i_default_in_love' : 'who_am_i_default_not_in_love'
    const configs = await RemoteConfigCache.requestConfigs([key], { allowEmpty: true })
    const text = tOr(`apollo.ids.${name}`, configs[key])
    // Who has emptied the field is about to write.
    if (typeof text !== 'string' || this.form.whoAmI || this.isWriting) return
    this.form.onWhoAmIChange(text)
    this.#proposal = this.form.card
  }

  async #loadConfigs() {
    const configs = await RemoteConfigCache.requestConfigs(CARD_CONFIGS, { allowEmpty: true })
    this.form.setConfigs(configs)
  }

  /** Without the texts nothing is asked, and what the role does by itself holds. */
  async #loadReply() {
    const { roleSetting } = await RemoteConfigCache.requestConfigs(['roleSetting'], { allowEmpty: true })
    this.reply.setConfigs(roleSetting)
    const isCurrent = this.reply.since()
    const { data } = await queryReplySettings(this.roleId)
    if (data && isCurrent()) this.reply.load(data)
  }

  setWriting(isWriting: boolean) {
    this.isWriting = isWriting
  }

  get isWritten() {
    return Boolean(this.form.idName || this.form.whoAmI)
  }

  #isValid(): boolean {
    const { idName, whoAmI, whoAmIMaxLength: maxLength } = this.form
    if (idName.length > NAME_LENGTH) toast(t('ids.toast.name_too_long'))
    else if (whoAmI.length > maxLength) toast(t('ids.toast.who_am_i_too_long', { values: { maxLength } }))
    else return true
    return false
  }

  async onSave(): Promise<void> {
    if (this.isSaving || this.form.notice || !this.#isValid()) return
    this.#setSaving(true)
    await this.#loading.attempt(async () => {
      if ((await this.#saveCard()) && (!this.isUnlock || (await this.#activate()))) this.#saved()
    })
    this.#setSaving(false)
  }

  async #saveCard(): Promise<boolean> {
    await this.#findRole()
    try {
      await this.form.draft.save({ isWanted: true })
      return true
    } catch (error) {
      this.form.tell(error)
      return false
    }
  }

  /** Pressed again after a failure it does no harm: the role is there once. */
  async #activate(): Promise<boolean> {
    const outcome = await activateOnPhone(this.roleId)
    // Nothing can be done here before the device wakes.
    if (outcome === 'asleep' && !this.#life.isEnded) this.#leave()
    return outcome === 'active'
  }

  #saved() {
    toast(this.isUnlock ? t('ids.toast.activation_successful') : t('identitySelect.toast.save_success'))
    // The user may have left while it was saved.
    if (this.#life.isEnded) return
    this.wayOut.open()
    if (this.isUnlock) Router.runPopToRootAction()
    else this.#leave()
  }

  #setSaving(isSaving: boolean) {
    runInAction(() => {
      this.isSaving = isSaving
    })
  }
}
