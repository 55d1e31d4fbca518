import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import type { OfRole } from '../../../core/ids'
import { type IdentityCard, IdentityCardForm, normalizeCard } from '../identity/IdentityCardForm'

/** Who the user is to the role, saved as soon as a field is left. */
export class IdentitySettings {
  readonly form: IdentityCardForm
  isWriting = false
  readonly #isLeaving: () => boolean
  #refused?: string

  /** `isLeaving`: then the way out tells what can't be saved. */
  constructor(of: OfRole, kept: (card: IdentityCard) => void, isLeaving: () => boolean) {
    this.#isLeaving = isLeaving
    this.form = new IdentityCardForm(of, '角色对我的身份认知', kept)
    makeAutoObservable(this, { form: false }, { autoBind: true })
  }

  get draft() {
    return this.form.draft
  }

  take(card: IdentityCard) {
    if (!this.isWriting && !this.form.notice) this.draft.take(normalizeCard(card))
  }

  /** Not while a notice is shown: people may write anew what was refused. */
  async #save() {
    if (this.form.notice) return
    await this.draft.save().catch(error => {
      if (!this.#isLeaving()) this.form.tell(error)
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
   * Saves before the long editor closes. Who reads that the words are refused can write others at once; who keeps them may
   * leave all the same. What couldn't be saved stays on the screen, whose way out asks.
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
