import { isRecord } from '../../../core/isRecord'
import { getDefaultDialogueLanguage, getDialogueLanguageOption } from '../../dialogue/DialogueLanguage'
import {
  EXPERT_STEPS,
  type ExpertStep,
  type RoleForm,
  type RoleFormField,
  type RoleFormOption,
  type RoleFormSection,
} from './RoleForm'

/**
 * Answers by the key of their field. A choice is stored as the whole option, a multiple choice as a list of options,
 * everything else as the plain value.
 */
export type Answers = Record<string, unknown>

type Cards = readonly RoleFormSection[]
type Body = Record<string, unknown>

const CHOICES = ['radio', 'actionSheet', 'language']

/** Returns the fields of the cards, and the text fields that belong to their options. */
export const allFields = (cards: Cards): RoleFormField[] =>
  cards.flatMap(({ fields }) =>
    fields.flatMap(field => [
      field,
      ...(field.options ?? []).flatMap(({ extraInput }) =>
        extraInput?.key ? [{ key: extraInput.key, type: 'input' as const }] : [],
      ),
    ]),
  )

export const chosenValue = (answer: unknown): unknown => (isRecord(answer) ? answer.value : answer)

/** Without a default: the middle one of three options, else the first. */
function defaultOption({ options = [], defaultValue }: RoleFormField): RoleFormOption | undefined {
  const named = defaultValue !== undefined && options.find(({ value }) => value === defaultValue)
  return named || options[options.length === 3 ? 1 : 0]
}

/** Initial choice of a field. Also replaces a stored value that is no longer among the options. */
function firstChoice(field: RoleFormField): unknown {
  if (field.type === 'language') return getDialogueLanguageOption(getDefaultDialogueLanguage())
  return field.type === 'radio' ? defaultOption(field) : field.options?.[0]
}

export function firstAnswers(cards: Cards): Answers {
  const answers: Answers = {}
  for (const field of cards.flatMap(({ fields }) => fields)) {
    if (field.key === 'pricing') answers.pricing = 0
    else if (CHOICES.includes(field.type)) answers[field.key] = firstChoice(field)
  }
  return answers
}

/** Keys that would change the prototype of all objects. */
const FORBIDDEN = ['__proto__', 'prototype', 'constructor']

/** Sets a value by its path and creates missing levels. */
function setNested(body: Body, path: string[], value: unknown): void {
  if (path.some(name => FORBIDDEN.includes(name))) return
  const last = path.at(-1)!
  let inner = body
  for (const name of path.slice(0, -1)) {
    if (!isRecord(inner[name])) inner[name] = {}
    inner = inner[name] as Body
  }
  inner[last] = value
}

/** Converts an answer for the request body. Undefined is left out. */
function sentValue({ key, type }: RoleFormField, answer: unknown): unknown {
  const value = chosenValue(answer)
  switch (type) {
    case 'radio':
      return key === 'audienceGender' && value === 'teenager' ? 'all' : value
    case 'topic':
      return answer ?? []
    case 'checkbox':
      return Array.isArray(answer) ? answer.map(chosenValue) : []
    case 'actionSheet':
      return value || 0
    case 'input':
    case 'datepicker':
    case 'voice':
    case 'detailImage':
    case 'switch':
    case 'language':
    case 'voiceLanguage':
      return value || ''
    default:
      return undefined
  }
}

/** Returns the request body of one step, hidden fields included. */
export const writeStep = (cards: Cards, answers: Answers): Body =>
  writeCards(cards, field => sentValue(field, answers[field.key]))

/** Builds a nested body: each "_" in a field's key is a level. Undefined values are left out. */
export function writeCards(cards: Cards, valueFor: (field: RoleFormField) => unknown): Body {
  const body: Body = {}
  for (const card of cards) {
    const { key: name, dataType, fields } = card
    if (dataType === 'array' && name) {
      body[name] = fields.map(field => valueFor(field) ?? null)
      continue
    }
    for (const field of allFields([card])) {
      const value = valueFor(field)
      if (field.key && value !== undefined) setNested(body, field.key.split('_'), value)
    }
  }
  return body
}

/** Flattens nested values to one level, joining the keys with "_". */
function flat(body: unknown, path = ''): Body {
  if (!isRecord(body)) return {}
  return Object.assign(
    {},
    ...Object.entries(body)
      .filter(([name]) => name !== 'class')
      .map(([name, value]) => (isRecord(value) ? flat(value, `${path}${name}_`) : { [path + name]: value })),
  )
}

/**
 * Reads a stored step and returns the answers with it merged in.
 * @param keeps whether a field that the step lacks keeps its answer; otherwise it is reset
 */
export function readStep(
  cards: Cards,
  body: unknown,
  before: Answers,
  keeps: (field: RoleFormField) => boolean = () => false,
): Answers {
  const values = flat(body)
  const answers = { ...before }
  const choose = (field: RoleFormField, value: unknown) =>
    field.options?.find(option => option.value === value)
  for (const card of cards) {
    const { key: name, dataType, fields } = card
    if (dataType === 'array' && name) {
      const list = values[name]
      if (Array.isArray(list))
        for (const [index, field] of fields.slice(0, list.length).entries())
          answers[field.key] = choose(field, list[index]) ?? defaultOption(field)
      continue
    }
    for (const field of allFields([card])) {
      const value = values[field.key]
      if ((value ?? '') === '' && keeps(field)) continue
      if (field.type === 'checkbox' && Array.isArray(value))
        answers[field.key] = value.flatMap(one => choose(field, one) ?? [])
      else if (!CHOICES.includes(field.type)) answers[field.key] = value
      else if (field.options) {
        const isOld = field.key === 'audienceGender' && value === 'teenager'
        answers[field.key] =
          choose(field, isOld ? 'all' : value) ?? (isOld ? field.options[0] : firstChoice(field))
      }
    }
  }
  return answers
}

export type Steps = Partial<Record<ExpertStep, unknown>>

/** Like `readStep`, for all steps that are there. */
export const readSteps = (
  form: RoleForm,
  steps: Steps,
  before: Answers,
  keeps?: (field: RoleFormField) => boolean,
) =>
  EXPERT_STEPS.reduce(
    (answers, step) => (steps[step] ? readStep(form[step], steps[step], answers, keeps) : answers),
    before,
  )

/**
 * Replaces stored options by the form's current ones: the app's language, and with it their labels, may have changed.
 */
export function renewed(cards: Cards, answers: Answers): Answers {
  const fields = cards.flatMap(({ fields }) => fields)
  const renew = (key: string, answer: unknown): unknown => {
    if (Array.isArray(answer)) return answer.map(one => renew(key, one))
    if (!isRecord(answer)) return answer
    const { type, options } = fields.find(field => field.key === key) ?? {}
    if (type === 'language') return getDialogueLanguageOption(String(answer.value))
    return options?.find(({ value }) => value === answer.value) ?? answer
  }
  return Object.fromEntries(Object.entries(answers).map(([key, answer]) => [key, renew(key, answer)]))
}

/** Answers of the quick form as the server stores them. */
export interface QuickRecord {
  gender?: unknown
  race: unknown
  name: unknown
  voice: unknown
  dialogueTextLanguage: unknown
  dialogueVoiceLanguage: unknown
  roleSetting: unknown
}

export function writeQuick(answers: Answers): QuickRecord {
  const value = (key: string) => chosenValue(answers[key]) ?? ''
  return {
    gender: chosenValue(answers.gender),
    race: value('race'),
    name: value('name'),
    voice: value('voice'),
    dialogueTextLanguage: value('dialogueTextLanguage'),
    dialogueVoiceLanguage: value('dialogueVoiceLanguage'),
    roleSetting: value('roleSetting'),
  }
}

export function readQuick(cards: Cards, record: Partial<QuickRecord>, before: Answers): Answers {
  const fields = cards.flatMap(({ fields }) => fields)
  const answers = { ...before }
  for (const key of ['gender', 'race'] as const) {
    const options = fields.find(field => field.key === key)?.options
    answers[key] = options?.find(({ value }) => value === record[key]) ?? before[key]
  }
  for (const key of ['name', 'voice', 'dialogueVoiceLanguage', 'roleSetting'] as const)
    answers[key] = record[key] ?? ''
  const language = record.dialogueTextLanguage
  if (typeof language === 'string' && language)
    answers.dialogueTextLanguage = getDialogueLanguageOption(language)
  return answers
}

/** Converts the quick form's answers to the body of a whole role. */
export function quickToExpert({ quickModeExpertMapping }: RoleForm, record: QuickRecord): Body {
  const body: Body = {}
  for (const entry of quickModeExpertMapping) {
    const { target, sourceKey, defaultValue } = entry
    if (!target) continue
    const isAnswered = sourceKey && Object.hasOwn(record, sourceKey)
    if (!isAnswered && defaultValue === undefined) continue
    const value = isAnswered ? record[sourceKey as keyof QuickRecord] : defaultValue
    setNested(body, target.split('.'), value)
  }
  return body
}
