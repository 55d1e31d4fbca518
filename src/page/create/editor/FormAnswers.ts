import dayjs from 'dayjs'
import { compareStructural as isSame, makeAutoObservable } from 'mobx'
import { isRecord } from '../../../core/isRecord'
import { Router } from '../../../navigation/Router'
import { isSupportedVoiceLanguage } from '../../../services/dialogue/DialogueLanguage'
import { chosenValue } from '../../../services/roles/form/answers'
import type { RoleFormField, RoleFormOption } from '../../../services/roles/form/RoleForm'
import { mergeLists } from '../../../services/saved/mergeLists'
import type { FormChecks } from './FormChecks'
import type { Overlays } from './Overlays'
import type { RoleCreateModel } from './RoleCreateModel'
import type { RoleVoices } from './RoleVoices'

const listOf = (answer: unknown) => (Array.isArray(answer) ? (answer as RoleFormOption[]) : [])

/** Reads and changes answers, depending on the type of their field. */
export class FormAnswers {
  readonly #model: RoleCreateModel
  readonly #overlays: Overlays
  readonly #checks: FormChecks
  readonly #voices: RoleVoices

  constructor(model: RoleCreateModel, overlays: Overlays, checks: FormChecks, voices: RoleVoices) {
    this.#model = model
    this.#overlays = overlays
    this.#checks = checks
    this.#voices = voices
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Returns the answer as text for an input. */
  text(key: string): string {
    const answer = this.#model.answers[key]
    return typeof answer === 'number' ? String(answer) : typeof answer === 'string' ? answer : ''
  }

  label(key: string): string {
    const answer = this.#model.answers[key]
    return isRecord(answer) ? String(answer.label ?? '') : ''
  }

  chosenIndex({ key, options = [] }: RoleFormField): number {
    const answer = this.#model.answers[key]
    return answer === undefined ? -1 : options.findIndex(({ value }) => value === chosenValue(answer))
  }

  chosenOptions = (key: string): RoleFormOption[] => listOf(this.#model.answers[key])

  isOn = (key: string): boolean => this.#model.answers[key] === true

  onInputChanged(field: RoleFormField, text: string) {
    // Removes leading zeros: a price starts as 0, and the user types behind it.
    this.#model.answer(field.key, field.keyboardType === 'number-pad' ? text.replace(/^0+(?=\d)/, '') : text)
    this.#checks.updateInputError(field)
  }

  /** Long texts are edited in a modal. */
  onMultiInput(field: RoleFormField) {
    this.#overlays.show({
      kind: 'text',
      value: () => this.text(field.key),
      placeholder: field.placeholder,
      maxLength: Number(field.maxLength) || undefined,
      onChangeText: text => this.onInputChanged(field, text),
    })
  }

  onRadioSel(key: string, option: RoleFormOption) {
    this.#model.answer(key, option)
  }

  onCheckBox({ key, isSingle }: RoleFormField, option: RoleFormOption) {
    const chosen = listOf(this.#model.answers[key])
    const others = chosen.filter(({ value }) => value !== option.value)
    this.#model.answer(
      key,
      isSingle ? [option] : others.length < chosen.length ? others : [...chosen, option],
    )
  }

  onSwitch(key: string) {
    this.#model.answer(key, !this.isOn(key))
  }

  onTopic({ key, label = '' }: RoleFormField) {
    const topicsOf = (answer: unknown) => (Array.isArray(answer) ? (answer as string[]) : [])
    const { forms, creationMode } = this.#model
    // The editor may go over to the other form while the page is open.
    const form = forms[creationMode]
    const list = topicsOf(form.answers[key])
    Router.gotoPage('CustomTopicPage', {
      title: label,
      of: `${this.#model.characterNo} ${key}`,
      list,
      // Another phone may have changed the list while the page was open.
      saveCallback: written => {
        const now = topicsOf(form.answers[key])
        form.change({ [key]: isSame(now, list) ? written : mergeLists(now, written, list) })
      },
    })
  }

  /** A spoken language is stored as its code, other choices as the whole option. */
  onActionSheet({ key, type }: RoleFormField, options: readonly RoleFormOption[]) {
    this.#overlays.show({
      kind: 'sheet',
      options: options.map(option => ({
        title: option.label,
        subtitle: option.subtitle,
        disabled: option.disabled,
        onPress: () => this.#model.answer(key, type === 'voiceLanguage' ? option.value : option),
      })),
    })
  }

  /** Dates are stored without leading zeros. */
  onDate(key: string) {
    const date = this.text(key) || dayjs().format('YYYY-M-D')
    this.#overlays.show({
      kind: 'date',
      selected: date.split('-'),
      onConfirm: chosen => this.#model.answer(key, chosen),
    })
  }

  isFilled({ key, type, keyboardType }: RoleFormField): boolean {
    const answer = this.#model.answers[key]
    switch (type) {
      case 'switch':
        return true
      case 'radio':
      case 'actionSheet':
        return answer !== undefined && answer !== null
      case 'topic':
      case 'checkbox':
        return listOf(answer).length > 0
      case 'language':
        return Boolean(chosenValue(answer))
      case 'voiceLanguage':
        return isSupportedVoiceLanguage(this.#voices.current?.supportedLanguages, this.text(key))
      case 'input':
        if (keyboardType !== 'number-pad') return Boolean(answer)
        return key === 'pricing' ? /^\d*$/.test(this.text(key)) : Number(answer) > 0
      case 'datepicker':
      case 'voice':
      case 'detailImage':
        return Boolean(answer)
      default:
        return false
    }
  }

  /** Number of fields on the current step, and how many are filled. */
  get progress() {
    const fields = this.#model.cards.flatMap(card => card.fields)
    return { total: fields.length, filled: fields.filter(this.isFilled).length }
  }
}
