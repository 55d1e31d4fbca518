import { makeAutoObservable } from 'mobx'
import { FitStr, noTranslate } from '../../../i18n/SourceTextI18n'
import { lengthFault, missingFault, numberFault } from '../../../services/roles/form/faults'
import { stepOf } from '../../../services/roles/form/layout'
import { EXPERT_STEPS, type RoleFormField, type RoleFormSection } from '../../../services/roles/form/RoleForm'
import { toast } from '../../../services/Toast'
import type { FormAnswers } from './FormAnswers'
import type { RoleCreateModel } from './RoleCreateModel'

const isNumeric = ({ keyboardType }: RoleFormField) => keyboardType === 'number-pad'

/** Fields, each by the name that people know. */
const named = (cards: readonly RoleFormSection[]) =>
  cards.flatMap(({ title = '', fields }) =>
    fields.map(field => ({ field, name: field.label || title.replaceAll('*', '') || field.key })),
  )

/** Says what is missing or wrong in the form. */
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

  /** The first field that has to be filled and isn't. */
  get missing(): string | undefined {
    return this.#here.find(({ field }) => field.required && !this.#answers().isFilled(field))?.name
  }

  /** Tells people what keeps them here, if anything does. */
  pass(): boolean {
    const fault = this.#fault()
    if (fault) toast(noTranslate(fault))
    return !fault
  }

  #fault(): string | undefined {
    const { missing } = this
    if (missing) return missingFault(missing)
    const faults = [numberFault, lengthFault].flatMap(faultOf =>
      this.#here.flatMap(({ field, name }) => faultOf(field, name, this.#answers().text(field.key)) ?? []),
    )
    return faults[0]
  }

  /** The words under an input, while it is being written. */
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
    const { [field.key]: _before, ...others } = this.#model.inputErrors
    const error = this.#inputError(field)
    this.#model.inputErrors = error ? { ...others, [field.key]: error } : others
  }

  updateInputErrors() {
    for (const { field } of this.all) this.updateInputError(field)
  }

  /** All fields of this mode, with the step on which each is shown. */
  get all() {
    const { form, isQuickMode } = this.#model
    if (!form) return []
    if (isQuickMode) return named(form.quickMode).map(known => ({ ...known, step: 0 }))
    return EXPERT_STEPS.flatMap((step, home) =>
      named(form[step]).map(known => ({ ...known, step: stepOf(known.field, home) })),
    )
  }
}
