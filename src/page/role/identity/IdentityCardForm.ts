import { makeAutoObservable } from 'mobx'
import { Keyboard } from 'react-native'
import type { Id } from '../../../core/ids'
import { isRecord } from '../../../core/isRecord'
import { KeyedI18n, tOr } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { ApiClient } from '../../../services/requests/ApiClient'
import { isRefusal, Refusal } from '../../../services/requests/ApiResponse'

/** Who somebody is to a role, as the server keeps it. */
export interface IdentityCard {
  /** What the role calls them. */
  nickName?: string
  cognition?: string
  gender?: number
}

export const NAME_LENGTH = 5
const CONTENT_REFUSED = 2106

/** Source texts; the index tells the choice. */
export const GENDERS = [
  { name: '男性', value: 1 },
  { name: '女性', value: 2 },
  { name: '暂不透露', value: 3 },
]

/** Remote configuration. Title and subtitle are source texts; lengths come as numbers or digits. */
export const CARD_CONFIGS = ['identityCardSetTitle', 'identityCardSetSubtitle', 'idsWhoAmIMaxLength']

export const lengthOf = (value: unknown, usual: number) => {
  const length = Number.parseInt(String(value), 10)
  return length > 0 ? length : usual
}

export async function queryIdentityCard(roleId: Id): Promise<IdentityCard> {
  const { data } = await ApiClient.doPostRequest<IdentityCard>('/api/badge/user/identityCard/query', {
    roleId,
  })
  return data ?? {}
}

/** What a person tells a role of themselves, while they write it. What the server's rules refuse is told in a notice. */
export class IdentityCardForm {
  readonly roleId: Id
  idName = ''
  whoAmI = ''
  /** Of `GENDERS`; -1 for none. */
  genderIndex = -1
  whoAmIMaxLength = 500
  /** Source texts; see `title` and `subtitle`. */
  setTitle = '我是谁'
  setSubtitle: string
  /** Nothing is saved while it is shown. */
  notice?: { message: string; refused: Partial<Record<'idName' | 'whoAmI', string>> }

  constructor(roleId: Id, subtitle: string) {
    this.roleId = roleId
    this.setSubtitle = subtitle
    makeAutoObservable(this, { roleId: false }, { autoBind: true })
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
    this.whoAmIMaxLength = lengthOf(idsWhoAmIMaxLength, this.whoAmIMaxLength)
  }

  fill({ nickName = '', cognition = '', gender }: IdentityCard) {
    this.idName = nickName
    this.whoAmI = cognition
    this.genderIndex = GENDERS.findIndex(({ value }) => value === gender)
  }

  /** What has been written meanwhile is newer word. */
  fillEmpty(card: IdentityCard) {
    const { nickName, cognition, gender } = this.card
    this.fill({
      nickName: nickName || card.nickName,
      cognition: cognition || card.cognition,
      gender: gender ?? card.gender,
    })
  }

  onIdNameChange(text: string) {
    this.idName = text
  }

  onWhoAmIChange(text: string) {
    this.whoAmI = text
  }

  onGenderChange(index: number) {
    this.genderIndex = index
  }

  /** What a save sends; a gender only if one was chosen. */
  get card(): IdentityCard {
    const gender = GENDERS[this.genderIndex]?.value
    return { nickName: this.idName, cognition: this.whoAmI, ...(gender && { gender }) }
  }

  save(card: IdentityCard) {
    return ApiClient.doPostRequest('/api/badge/user/identityCard/save', { roleId: this.roleId, ...card })
  }

  /** True when the failure is that the card breaks the rules: people are told what to write anew. */
  explain(error: unknown, { nickName = '', cognition = '' }: IdentityCard): boolean {
    if (!isRefusal(error, CONTENT_REFUSED)) return false
    if (this.notice) return true
    const data = error instanceof Refusal && isRecord(error.data) ? error.data : {}
    const fields = Array.isArray(data.riskFields) ? data.riskFields : []
    const isNameRefused = fields.includes('nickName')
    const isTextRefused = fields.includes('cognition')
    Keyboard.dismiss()
    const message =
      isNameRefused && isTextRefused
        ? '「称呼」和「身份卡」含有违规内容，请重新填写'
        : isNameRefused
          ? '「称呼」含有违规内容，请重新填写'
          : '「身份卡」含有违规内容，请重新填写'
    this.notice = {
      message: FitStr(message, { tmpKey: KeyedI18n.language }),
      refused: { ...(isNameRefused && { idName: nickName }), ...(isTextRefused && { whoAmI: cognition }) },
    }
    return true
  }

  /** Empties what was refused, unless it has been changed since. */
  onNoticeConfirm() {
    const { idName, whoAmI } = this.notice?.refused ?? {}
    if (this.idName === idName) this.idName = ''
    if (this.whoAmI === whoAmI) this.whoAmI = ''
    this.notice = undefined
  }

  onNoticeClose() {
    this.notice = undefined
  }
}
