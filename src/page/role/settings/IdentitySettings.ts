import { makeAutoObservable } from 'mobx'
import { background } from '../../../core/background'
import { toastError } from '../../../services/Toast'
import {
  GENDERS,
  type IdentityCard,
  IdentityCardForm,
  NAME_LENGTH,
  queryIdentityCard,
} from '../identity/IdentityCardForm'
import { KeptDraft } from './KeptDraft'
import { cutTo } from './VoiceCorrection'

/** Who the user is to the role, saved as soon as a field is left. */
export class IdentitySettings {
  readonly form: IdentityCardForm
  readonly draft: KeptDraft<IdentityCard>
  isWriting = false

  constructor(roleId: number | string, kept: (card: IdentityCard) => void) {
    const form = new IdentityCardForm(roleId, '角色对我的身份认知')
    this.form = form
    this.draft = new KeptDraft<IdentityCard>({
      read: () => form.card,
      write: form.fill,
      merge: (held, written) => ({
        nickName: written.nickName || held.nickName,
        cognition: written.cognition || held.cognition,
        gender: written.gender ?? held.gender,
      }),
      load: () => this.query(),
      save: ({ nickName = '', cognition = '', gender }) =>
        form.save({
          nickName: cutTo(nickName, NAME_LENGTH),
          cognition: cutTo(cognition, form.whoAmIMaxLength),
          gender,
        }),
      failed: (error, card) => {
        if (!form.explain(error, card)) toastError(error)
      },
      kept,
    })
    makeAutoObservable(this, { form: false, draft: false }, { autoBind: true })
  }

  /** As a form has it: fields that the server leaves out are empty. */
  async query(): Promise<IdentityCard> {
    return normalized(await queryIdentityCard(this.form.roleId))
  }

  take(card: IdentityCard) {
    if (!this.isWriting && !this.form.notice) this.draft.take(normalized(card))
  }

  /** While a notice is shown nothing is saved, and nobody may leave. */
  async save(): Promise<boolean> {
    return !this.form.notice && this.draft.save()
  }

  onIdentityBlur() {
    background(this.save(), 'save the identity card')
  }

  onGenderPress(index: number) {
    this.form.onGenderChange(index)
    this.onIdentityBlur()
  }

  async onRequestClose(): Promise<boolean> {
    this.form.onWhoAmIChange(cutTo(this.form.whoAmI, this.form.whoAmIMaxLength))
    return this.save()
  }

  setWriting(isWriting: boolean) {
    this.isWriting = isWriting
  }
}

const normalized = ({ nickName = '', cognition = '', gender }: IdentityCard): IdentityCard => ({
  nickName,
  cognition,
  ...(GENDERS.some(({ value }) => value === gender) && { gender }),
})
