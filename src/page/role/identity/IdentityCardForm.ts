import { compareStructural, makeAutoObservable, observableRef } from 'mobx'
import { Keyboard } from 'react-native'
import type { Id, OfRole } from '../../../core/ids'
import { KeyedI18n, tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, Refusal } from '../../../services/requests/ApiResponse'
import { AutosavedForm } from '../../../services/saved/AutosavedForm'
import { SyncedForm } from '../../../services/saved/SyncedForm'
import { toastError } from '../../../services/Toast'
import { cutTo, TextLimit } from './TextLimit'

/** What a role knows of the user, as the server stores it. */
export interface IdentityCard {
  /** How the role addresses the user. */
  nickName?: string
  cognition?: string
  gender?: number
}

export const NAME_LENGTH = 5
const CONTENT_REFUSED = 2106

/** Chinese source texts for `FitStr`, with the server's values. */
export const GENDERS = [
  { name: '男性', value: 1 },
  { name: '女性', value: 2 },
  { name: '暂不透露', value: 3 },
]

/** Keys of the remote configuration. Title and subtitle are Chinese source texts. */
export const CARD_CONFIGS = ['identityCardSetTitle', 'identityCardSetSubtitle', 'idsWhoAmIMaxLength']

/** Fills missing texts with empty ones and drops an unknown gender. */
export const normalizeCard = ({ nickName = '', cognition = '', gender }: IdentityCard): IdentityCard => ({
  nickName,
  cognition,
  ...(GENDERS.some(({ value }) => value === gender) && { gender }),
})

/** Resolves with an empty card if the user has none, and with undefined if the reply has no data. */
export async function queryIdentityCard(roleId: Id): Promise<IdentityCard | undefined> {
  const { data } = await ApiClient.query<IdentityCard>('/api/badge/user/identityCard/query', { roleId })
  return data && normalizeCard(data)
}

/** The server refused words of the card. The message names the fields. */
export class CardRefused extends Refusal {
  readonly refused: { idName?: string; whoAmI?: string } = {}

  constructor({ code, data }: Refusal, { nickName = '', cognition = '' }: IdentityCard) {
    const { riskFields } = Object(data)
    const fields = Array.isArray(riskFields) ? riskFields : []
    const isNameRefused = fields.includes('nickName')
    const isTextRefused = fields.includes('cognition')
    const message =
      isNameRefused && isTextRefused
        ? '「称呼」和「身份卡」含有违规内容，请重新填写'
        : isNameRefused
          ? '「称呼」含有违规内容，请重新填写'
          : '「身份卡」含有违规内容，请重新填写'
    super({ code, data, message: FitStr(message, { tmpKey: KeyedI18n.language }) })
    if (isNameRefused) this.refused.idName = nickName
    if (isTextRefused) this.refused.whoAmI = cognition
  }
}

/** Form of an identity card, with its draft. Refused words are explained in a notice. */
export class IdentityCardForm {
  readonly #of: OfRole
  readonly draft: AutosavedForm<IdentityCard>
  /** A text that the app has proposed for an empty card. */
  #proposal?: string
  readonly limit = new TextLimit(500)
  /** Chinese source texts; see `title` and `subtitle`. */
  setTitle = '我是谁'
  setSubtitle: string
  /** While the notice is open, nothing is saved. */
  notice?: CardRefused

  constructor(of: OfRole, subtitle: string, remember?: (card: IdentityCard) => void) {
    this.#of = of
    this.setSubtitle = subtitle
    const form = new SyncedForm(normalizeCard({}), {
      // A text written on another phone replaces a proposed one.
      cognition: (theirs, ours) => (ours === this.#proposal ? theirs : ours),
    })
    this.draft = new AutosavedForm(form, {
      load: () => queryIdentityCard(of.roleId),
      save: card => this.#save(card),
      cut: card => this.#cut(card),
      // A gender can be changed, but not taken back: the user has a card.
      isImpossible: card => form.serverAnswers.gender !== undefined && !Object.values(card).some(Boolean),
      onServerAnswers: card => {
        this.limit.allow(card.cognition ?? '')
        remember?.(card)
      },
    })
    makeAutoObservable(this, { notice: observableRef }, { autoBind: true })
  }

  get whoAmIMaxLength() {
    return this.limit.length
  }

  get title() {
    return tOr('apollo.ids.identity_card_title', FitStr(this.setTitle))
  }

  get subtitle() {
    return tOr('apollo.ids.identity_card_subtitle', FitStr(this.setSubtitle))
  }

  setConfigs(configs: Record<string, unknown>) {
    const { identityCardSetTitle: title, identityCardSetSubtitle: subtitle, idsWhoAmIMaxLength } = configs
    if (typeof title === 'string' && title) this.setTitle = title
    if (typeof subtitle === 'string' && subtitle) this.setSubtitle = subtitle
    this.limit.configure(idsWhoAmIMaxLength)
  }

  get card(): IdentityCard {
    return this.draft.form.answers
  }

  get idName() {
    return this.card.nickName ?? ''
  }

  get whoAmI() {
    return this.card.cognition ?? ''
  }

  /** Index in `GENDERS`; -1 without a choice. */
  get genderIndex() {
    return GENDERS.findIndex(({ value }) => value === this.card.gender)
  }

  onIdNameChange(nickName: string) {
    this.draft.form.change({ nickName })
  }

  onWhoAmIChange(cognition: string) {
    this.draft.form.change({ cognition })
  }

  propose(cognition: string) {
    this.#proposal = cognition
    this.onWhoAmIChange(cognition)
  }

  /** Whether the user has changed anything that isn't saved: a proposed text alone doesn't count. */
  get isEdited(): boolean {
    const { changes } = this.draft.form
    return changes !== undefined && !compareStructural(changes, { cognition: this.#proposal })
  }

  onGenderChange(index: number) {
    this.draft.form.change({ gender: GENDERS[index]?.value })
  }

  /** Cuts the texts to their limits: the server refuses longer ones. */
  #cut({ nickName = '', cognition = '', ...card }: IdentityCard): IdentityCard {
    return { ...card, nickName: cutTo(nickName, NAME_LENGTH), cognition: this.limit.cut(cognition) }
  }

  async #save(card: IdentityCard): Promise<void> {
    try {
      await ApiClient.mutate('/api/badge/user/identityCard/save', {
        roleId: this.#of.roleId,
        ...card,
      })
    } catch (error) {
      throw isRefusal(error, CONTENT_REFUSED) ? new CardRefused(error as Refusal, card) : error
    }
  }

  /** Opens the notice for refused words, and shows a toast for any other failure. */
  onError(error: unknown) {
    if (!(error instanceof CardRefused)) return toastError(error)
    if (this.notice) return
    Keyboard.dismiss()
    this.notice = error
  }

  /**
   * Returns refused fields to the text that the server has, or empties them if it has none or has refused the same one.
   * Fields that were changed since stay.
   */
  onNoticeConfirm() {
    const { idName, whoAmI } = this.notice?.refused ?? {}
    const { nickName, cognition } = this.#cut(this.card)
    const known = this.draft.form.serverAnswers
    if (nickName === idName) this.onIdNameChange(known.nickName === idName ? '' : (known.nickName ?? ''))
    if (cognition === whoAmI) this.onWhoAmIChange(known.cognition === whoAmI ? '' : (known.cognition ?? ''))
    this.notice = undefined
  }

  onNoticeClose() {
    this.notice = undefined
  }
}
