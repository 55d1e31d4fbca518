import { makeAutoObservable, runInAction } from 'mobx'
import { LeaveGuard, showSaveError } from '../../../components/dialogs/LeaveGuard'
import { ScreenAlert } from '../../../components/dialogs/ScreenAlert'
import { appEvents } from '../../../core/AppEvents'
import { background } from '../../../core/background'
import type { Id } from '../../../core/ids'
import { Scope } from '../../../core/Scope'
import { t, tOr } from '../../../i18n/KeyedI18n'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { keepLoaded } from '../../../services/keepLoaded'
import { LoadingManager } from '../../../services/LoadingManager'
import { ServerRecord } from '../../../services/lists/ServerRecord'
import { retryOnReconnect } from '../../../services/onReconnect'
import { activateOnPhone, untilBound } from '../../../services/roles/activateRole'
import {
  type CharacterDetail,
  requireCharacterDetail,
  roleIdOf,
} from '../../../services/roles/CharacterDetail'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { toast } from '../../../services/Toast'
import { RolePoster } from '../poster/RolePoster'
import { queryReplySettings, ReplySettings } from '../settings/ReplySettings'
import { CARD_CONFIGS, IdentityCardForm, NAME_LENGTH } from './IdentityCardForm'

/** State of the identity card's page. After an unlock, saving also activates the role and opens the home screen. */
export class IdsVM {
  readonly isUnlock: boolean
  readonly form: IdentityCardForm
  readonly reply: ReplySettings
  readonly poster = new RolePoster()
  readonly alert = new ScreenAlert('IdsPage')
  readonly leaveGuard: LeaveGuard
  readonly #opened: Screens['IdsPage']
  readonly #role = new ServerRecord(() =>
    requireCharacterDetail(this.#opened.characterNo, { app: 750, outfits: 750 }),
  )
  readonly #leave: () => void
  readonly #loading = new LoadingManager()
  readonly #life = new Scope()
  isWriting = false
  isSaving = false

  constructor(opened: Screens['IdsPage'], leave: () => void) {
    this.isUnlock = opened.unlock === true
    this.#opened = opened
    this.#leave = leave
    this.form = new IdentityCardForm(
      this,
      '请用第一人称叙述对用色的期望，以及自己的身份设定和性格特征，用「我」指代自己，用「你」指代角色',
    )
    const card = this.form.draft.form.draftSource({
      name: () => `identity card ${this.roleId}`,
      isReady: () => this.#isRoleSure,
    })
    // The proposed text alone is no draft that would have to be stored.
    const read = () => (this.form.isEdited ? card.read() : undefined)
    // Leaving asks for confirmation whenever the card has any text, even if it is saved.
    this.leaveGuard = new LeaveGuard(this.alert, [{ ...card, read }], { isUnsaved: () => this.isWritten })
    this.reply = new ReplySettings(this)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start(): () => void {
    this.#life.own(this.#loading.hide)
    this.#life.own(this.poster.close)
    this.#life.own(this.leaveGuard.start())
    background(this.#loadConfigs(), 'load the texts of the identity card')
    this.#life.own(this.#role.end)
    const isKnown = () => this.#role.value !== undefined && this.form.draft.isLoaded
    // Proposes nothing again: the user may have emptied the field on purpose.
    const load = () => (isKnown() ? this.form.draft.load() : this.load())
    this.#life.own(keepLoaded(load, { isForm: true }))
    if (this.isUnlock) {
      this.poster.showEarly(this.#opened.roleData)
      background(this.poster.findChannels(), 'look where the role can be shared')
      background(this.#loadReply(), 'load the reply settings')
    }
    return this.#life.end
  }

  /** Loads the card also after an unlock: a role that had expired may still have one. */
  async load(): Promise<void> {
    const meeting = this.#meet()
    if (!this.#isRoleSure && !(await meeting)) return
    await this.form.draft.load()
    const role = await meeting
    if (role && this.isUnlock) await this.#proposeWhoAmI(role.inLoveWithUser === true)
  }

  get roleId(): Id {
    return roleIdOf(this.#opened, this.#role.value)
  }

  get avatarImageUrl() {
    return this.#role.value?.avatarImageUrl ?? ''
  }

  /** For links the role's id is only known once its record has loaded. */
  get #isRoleSure() {
    return !this.#opened.isByLink || this.#role.value !== undefined
  }

  async #meet(): Promise<CharacterDetail | undefined> {
    if (!this.#role.value) await this.#role.load()
    const role = this.#role.value
    if (role && this.poster.poster) background(this.poster.open(role), 'fill the poster')
    return role
  }

  async #proposeWhoAmI(isInLove: boolean) {
    if (this.form.whoAmI) return
    const key = isInLove ? 'inLoveWithUserPlaceholder' : 'uninLoveWithUserPlaceholder'
    const name = isInLove ? 'who_am_i_default_in_love' : 'who_am_i_default_not_in_love'
    const configs = await RemoteConfigCache.requestConfigs([key], { allowEmpty: true })
    const text = tOr(`apollo.ids.${name}`, configs[key])
    // The editor is open: the user may have emptied the field on purpose.
    if (typeof text !== 'string' || this.form.whoAmI || this.isWriting) return
    this.form.propose(text)
  }

  async #loadConfigs() {
    const configs = await RemoteConfigCache.requestConfigs(CARD_CONFIGS, {
      allowEmpty: true,
      waitForNetwork: true,
    })
    this.form.setConfigs(configs)
  }

  /** Without the remote texts the reply settings stay hidden, and their defaults apply. */
  async #loadReply() {
    const { roleSetting } = await RemoteConfigCache.requestConfigs(['roleSetting'], {
      allowEmpty: true,
      waitForNetwork: true,
    })
    this.reply.setConfigs(roleSetting)
    const isCurrent = this.reply.since()
    const { data } = await retryOnReconnect(() => queryReplySettings(this.roleId))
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
    if (!this.#isRoleSure && !(await this.#role.ensureLoaded())) return false
    try {
      await this.form.draft.save({ isWanted: true })
      return true
    } catch (error) {
      showSaveError(this.alert, error, this.onSave, this.form.onError)
      return false
    }
  }

  /** Can be repeated after a failure: activation is idempotent. */
  async #activate(): Promise<boolean> {
    await untilBound()
    // The user may be talking to another role by now.
    if (this.#life.isEnded) return false
    const outcome = await activateOnPhone(this.roleId)
    // The device is offline: nothing more can be done on this page.
    if (outcome === 'asleep' && !this.#life.isEnded) this.#leave()
    return outcome === 'active'
  }

  #saved() {
    toast(this.isUnlock ? t('ids.toast.activation_successful') : t('identitySelect.toast.save_success'))
    // The page may have been closed while the request was in flight.
    if (this.#life.isEnded) return
    this.leaveGuard.open()
    if (!this.isUnlock) return this.#leave()
    // Ends the activation of a new customer's gift, which would take this role's place on the home screen.
    const { characterName } = this.#role.value ?? {}
    appEvents.emit('START_CHAT_WITH_ROLE', { roleId: this.roleId, characterName, activated: true })
    Router.runPopToRootAction()
  }

  #setSaving(isSaving: boolean) {
    runInAction(() => (this.isSaving = isSaving))
  }
}
