import { compareStructural as isSame } from 'mobx'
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
 * What was answered, by the field's key. Choices are kept as the whole option, several of them as a list; voices and
 * the language that they speak by their ids, all else as it was given.
 */
export type Answers = Record<string, unknown>

type Cards = readonly RoleFormSection[]
type Body = Record<string, unknown>

const CHOICES = ['radio', 'actionSheet', 'language']

/** All that is asked in words or by choice: some options want words of their own. */
export const allFields = (cards: Cards): RoleFormField[] =>
  cards.flatMap(({ fields }) =>
    fields.flatMap(field => [
      field,
      ...(field.options ?? []).flatMap(({ extraInput }) =>
        extraInput?.key ? [{ key: extraInput.key, type: 'input' as const }] : [],
      ),
    ]),
  )

/** The value of a chosen option. */
export const chosenValue = (answer: unknown): unknown => (isRecord(answer) ? answer.value : answer)

/** Without a default the middle one of three, else the first. */
function defaultOption({ options = [], defaultValue }: RoleFormField): RoleFormOption | undefined {
  const named = defaultValue !== undefined && options.find(({ value }) => value === defaultValue)
  return named || options[options.length === 3 ? 1 : 0]
}

/** With what a choice begins, and what a stored value becomes that no option has any more. */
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

/** The ways of a form's own objects; a server that named them would change every object of the app. */
const FORBIDDEN = ['__proto__', 'prototype', 'constructor']

/** Sets a value deep inside, and makes what is missing on the way. */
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

/** An answer as the server takes it; undefined for what isn't sent. */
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

/** One step of the role as it is sent. Hidden fields are in it, too. */
export const writeStep = (cards: Cards, answers: Answers): Body =>
  writeCards(cards, field => sentValue(field, answers[field.key]))

/** Each "_" of a key is a level. What is undefined isn't sent. */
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

/** Leaves by their path, with "_" between the levels. */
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
 * The answers after a stored step was read into them.
 * @param keeps which fields stay as they were if the step doesn't name them; others are emptied, or begin anew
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

/** The answers after the steps that are there were read into them. */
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

/** Answers of the expert form in which `now` differs from `before`; both are whole roles as they are sent. */
export function changesBetween(form: RoleForm, before: Steps, now: Steps): Answers {
  const known = readSteps(form, before, {})
  const answers = Object.entries(readSteps(form, now, {}))
  return Object.fromEntries(answers.filter(([key, answer]) => !isSame(answer, known[key])))
}

/** Answers that have waited, perhaps while the app changed its language: choices are worded as the form has them now. */
export function renewed(cards: Cards, answers: Answers): Answers {
  const fields = cards.flatMap(({ fields }) => fields)
  const renew = (key: string, answer: unknown): unknown => {
    if (Array.isArray(answer)) return answer.map(one => renew(key, one))
    if (!isRecord(answer)) return answer ?? undefined
    const { type, options } = fields.find(field => field.key === key) ?? {}
    if (type === 'language') return getDialogueLanguageOption(String(answer.value))
    return options?.find(({ value }) => value === answer.value) ?? answer
  }
  return Object.fromEntries(Object.entries(answers).map(([key, answer]) => [key, renew(key, answer)]))
}

/** The short form's answers as they are stored. */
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

/** A whole role out of the short form. */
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
