import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import type { OfRole } from '../../../core/ids'
import { type IdentityCard, IdentityCardForm, normalizeCard } from '../identity/IdentityCardForm'

/** Identity card within the role's settings: saves each field when it loses the focus. */
export class IdentitySettings {
  readonly form: IdentityCardForm
  isWriting = false
  readonly #isLeaving: () => boolean
  #refused?: string

  /** @param isLeaving whether the page is closing: then `LeaveGuard` reports failures */
  constructor(of: OfRole, remember: (card: IdentityCard) => void, isLeaving: () => boolean) {
    this.#isLeaving = isLeaving
    this.form = new IdentityCardForm(of, '角色对我的身份认知', remember)
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get draft() {
    return this.form.draft
  }

  /** Skipped while the notice is open, which quotes the refused words. */
  applyServerCard(card: IdentityCard) {
    if (!this.form.notice) this.draft.applyServerAnswers(normalizeCard(card))
  }

  /** Skipped while the notice is open: the refused words are about to be changed. */
  async #save() {
    if (this.form.notice) return
    await this.draft.save({ isQuiet: true }).catch(error => {
      if (!this.#isLeaving()) this.form.onError(error)
    })
  }

  onIdentityBlur() {
    background(this.#save(), 'save the identity card')
  }

  onGenderPress(index: number) {
    this.form.onGenderChange(index)
    this.onIdentityBlur()
  }

  /**
   * Saves, and resolves with whether the editor may close. It stays open once for refused words; if they are left
   * unchanged it closes, and the page asks before it closes itself.
   */
  async onRequestClose(): Promise<boolean> {
    const { form } = this
    form.onWhoAmIChange(form.limit.cut(form.whoAmI))
    if (form.whoAmI === this.#refused) return true
    await this.#save()
    this.#refused = form.notice && form.whoAmI
    return form.notice === undefined
  }

  setWriting(isWriting: boolean) {
    this.isWriting = isWriting
  }
}
