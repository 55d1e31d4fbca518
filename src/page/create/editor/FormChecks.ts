import { makeAutoObservable } from 'mobx'
import { appEvents } from '../../../core/AppEvents'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr, noTranslate } from '../../../i18n/SourceTextI18n'
import { lengthFault, missingFault, numberFault } from '../../../services/roles/form/faults'
import { stepOf } from '../../../services/roles/form/layout'
import { EXPERT_STEPS, type RoleFormField, type RoleFormSection } from '../../../services/roles/form/RoleForm'
import { toast } from '../../../services/Toast'
import type { FormAnswers } from './FormAnswers'
import type { RoleCreateModel } from './RoleCreateModel'

const isNumeric = ({ keyboardType }: RoleFormField) => keyboardType === 'number-pad'

/** Returns all fields with the names that the user sees. */
const named = (cards: readonly RoleFormSection[]) =>
  cards.flatMap(({ title = '', fields }) =>
    fields.map(field => ({ field, name: field.label || title.replaceAll('*', '') || field.key })),
  )

/** Finds missing and invalid answers. */
export class FormChecks {
  readonly #model: RoleCreateModel
  readonly #answers: () => Pick<FormAnswers, 'text' | 'isFilled'>

  constructor(model: RoleCreateModel, answers: () => Pick<FormAnswers, 'text' | 'isFilled'>) {
    this.#model = model
    this.#answers = answers
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get #here() {
    return named(this.#model.cards)
  }

  /** Name of the first required field on this step that is empty. */
  get missing(): string | undefined {
    return this.#here.find(({ field }) => field.required && !this.#answers().isFilled(field))?.name
  }

  /** Returns true if the step is complete and valid; otherwise shows a toast. */
  pass(): boolean {
    const fault = this.#fault()
    if (!fault) return true
    toast(noTranslate(fault))
    // Another phone may have filled in what is missing.
    appEvents.emit('WRITING_BEGINS')
    return false
  }

  #fault(): string | undefined {
    const { missing } = this
    if (missing) return missingFault(missing)
    const faults = [numberFault, lengthFault].flatMap(faultOf =>
      this.#here.flatMap(({ field, name }) => faultOf(field, name, this.#answers().text(field.key)) ?? []),
    )
    return faults[0]
  }

  /** Returns the error shown below an input while the user types. */
  #inputError(field: RoleFormField): string | undefined {
    const text = this.#answers().text(field.key)
    if (!text) return
    const { min, max } = field
    if (isNumeric(field)) {
      if (!/^\d+$/.test(text)) return FitStr('请输入纯数字')
      if (min !== undefined && Number(text) < min) return FitStr('输入值不能小于${min}', { values: { min } })
      if (max !== undefined && Number(text) > max) return FitStr('输入值不能大于${max}', { values: { max } })
    }
    const excess = text.length - (Number(field.maxLength) || Number.POSITIVE_INFINITY)
    if (excess > 0) return FitStr('超过了${excess}字', { values: { excess } })
  }

  updateInputError(field: RoleFormField) {
    if (field.type !== 'input') return
    const { inputErrors } = this.#model
    const error = this.#inputError(field)
    if (error) inputErrors[field.key] = error
    else delete inputErrors[field.key]
  }

  updateInputErrors() {
    for (const { field } of this.all) this.updateInputError(field)
  }

  /** Marks the inputs that the server's message names in brackets: 「名字、作者说」. Returns them. */
  markRefused(message: string) {
    const names = [...message.matchAll(/「([^」]*)」/g)].flatMap(([, inside = '']) =>
      inside.split(/[、,，]/).map(name => name.trim()),
    )
    const refused = this.all.filter(
      ({ field, name }) => field.type === 'input' && names.includes(name.trim()),
    )
    for (const { field } of refused)
      this.#model.inputErrors[field.key] = t('roleCreate.error.content_violation')
    return refused
  }

  /** All fields of the current mode, with the step that shows each. */
  get all() {
    const { form, isQuickMode } = this.#model
    if (!form) return []
    if (isQuickMode) return named(form.quickMode).map(known => ({ ...known, step: 0 }))
    return EXPERT_STEPS.flatMap((step, home) =>
      named(form[step]).map(known => ({ ...known, step: stepOf(known.field, home) })),
    )
  }
}
