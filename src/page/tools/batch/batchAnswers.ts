import { isRecord } from '../../../core/isRecord'
import type { OperationPrices } from '../../../services/CharacterOperateConfig'
import type { CharacterCloth } from '../../../services/outfits/CharacterCloth'
import { type Answers, chosenValue, writeCards } from '../../../services/roles/form/answers'
import { lengthFault, missingFault, numberFault } from '../../../services/roles/form/faults'
import { shownCards } from '../../../services/roles/form/layout'
import {
  type CgVideoOption,
  EXPERT_STEPS,
  type ExpertStep,
  type RoleForm,
  type RoleFormField,
} from '../../../services/roles/form/RoleForm'
import { calculateBill, filmOptions, NO_FILMS, usualFilms } from '../../../services/roles/form/settlement'

/** Configuration shared by all roles of a batch. */
export interface BatchSetup {
  form: RoleForm
  prices: OperationPrices
  /** Default voice; empty if none could be loaded. */
  voice: string
}

/** Field types that `RoleMaker` fills in, not the answers. */
const OWN_TYPES = ['clothSelection', 'cgVideoSelection', 'detailImage']

/** Returns the answer to a field, or the default of its type. */
function valueFor(
  { key, type, options = [], value }: RoleFormField,
  answers: Answers,
  voice: string,
): unknown {
  const isAnswered = Object.hasOwn(answers, key)
  const answer = answers[key]
  switch (type) {
    case 'radio':
    case 'actionSheet':
      return isAnswered ? chosenValue(answer) : (options[0]?.value ?? null)
    case 'checkbox':
      if (Array.isArray(answer)) return answer.map(chosenValue)
      return answer === undefined || answer === null || answer === '' ? [] : [chosenValue(answer)]
    case 'topic':
      return Array.isArray(answer) ? answer : []
    case 'voice':
      return answer || voice
    case 'switch':
      return answer || ''
    case 'toogle':
      return isAnswered ? answer : (value ?? 0)
    case 'input':
    case 'datepicker':
    case 'detailImage':
      return isAnswered ? answer : ''
    default:
      return isAnswered ? answer : null
  }
}

const textOf = (value: unknown) => (value ? String(value) : '')

function isFilled({ type, keyboardType }: RoleFormField, value: unknown): boolean {
  switch (type) {
    case 'radio':
    case 'actionSheet':
      return value !== null && value !== ''
    case 'checkbox':
    case 'topic':
      return (value as unknown[]).length > 0
    case 'input':
      if (keyboardType === 'number-pad') return Number(value) > 0
      return String(value ?? '').trim() !== ''
    case 'datepicker':
    case 'voice':
      return String(value ?? '').trim() !== ''
    default:
      return true
  }
}

/** Returns a message about the first invalid or missing answer. */
export function answersFault(
  { form, voice }: BatchSetup,
  answers: Answers,
  /** A voice will be cloned, so the form's voice field may be empty. */
  hasOwnVoice: boolean,
): string | undefined {
  const fields = EXPERT_STEPS.flatMap(step => form[step]).flatMap(card => card.fields)
  // Whether a field is visible depends on other answers, including their defaults.
  const values = {
    ...answers,
    ...Object.fromEntries(fields.map(field => [field.key, valueFor(field, answers, voice)])),
  }
  const cards = EXPERT_STEPS.flatMap(step => shownCards(form[step], values))
  for (const { title, fields } of cards)
    for (const field of fields) {
      const { key, type, label, required } = field
      if (!key || OWN_TYPES.includes(type) || (key === 'voice' && hasOwnVoice)) continue
      const [value, name] = [values[key], label || title || key]
      if (required && !isFilled(field, value)) return missingFault(name)
      const fault = numberFault(field, name, textOf(value)) ?? lengthFault(field, name, textOf(value))
      if (fault) return fault
    }
}

/** Returns the request's sections, one a step of the form, including hidden fields. */
export function stepsOf({ form, voice }: BatchSetup, answers: Answers): Record<ExpertStep, Answers> {
  const steps = Object.fromEntries(
    EXPERT_STEPS.map(step => [
      step,
      writeCards(form[step], field => valueFor(field, answers, voice) ?? undefined),
    ]),
  ) as Record<ExpertStep, Answers>
  const emotionStyle = styleWithoutField({ form }, answers)
  const config = steps.characterAppearance.emotionStyleConfig
  if (emotionStyle)
    steps.characterAppearance.emotionStyleConfig = { ...(isRecord(config) && config), emotionStyle }
  return steps
}

const STYLE = 'emotionStyleConfig_emotionStyle'

/** Returns the answered expression style if the form has no field for it: the videos need it all the same. */
export const styleWithoutField = ({ form }: Pick<BatchSetup, 'form'>, answers: Answers) =>
  form.characterAppearance.some(({ fields }) => fields.some(({ key }) => key === STYLE))
    ? undefined
    : answers[STYLE] || undefined

/**
 * Returns the option for the number of videos that the answers name by count, key or title, else the default. Throws if
 * there is none, or if it has no videos.
 */
export function filmsOf({ form }: BatchSetup, answers: Answers): CgVideoOption {
  const options = filmOptions(form)
  const settlement = answers.creationSettlement
  const wanted =
    answers.cgVideoCount ??
    answers.cgVideoDiamondKey ??
    (isRecord(settlement) ? settlement.cgVideoCount : undefined)
  const known = options.find(({ diamondKey, title, count }) =>
    isRecord(wanted)
      ? diamondKey === wanted.diamondKey
      : typeof wanted === 'number'
        ? count === wanted
        : wanted && (diamondKey === wanted || title === wanted),
  )
  const found = isRecord(wanted)
    ? ({ ...known, ...wanted, count: wanted.count ?? known?.count } as CgVideoOption)
    : (known ?? usualFilms(options))
  if (!found?.diamondKey)
    throw new Error('未取到有效 CG 视频选项（cgVideoCount/cgVideoDiamondKey 或 appConfig 默认项）')
  if (found.diamondKey === NO_FILMS || found.count === 0)
    throw new Error('创建模式不支持 zero_cg_video，请选择大于 0 的 CG 视频数量')
  return found
}

/** Returns the body for saving the draft and for publishing. */
export function bodyOf(
  setup: BatchSetup,
  answers: Answers,
  { clothNos, outfits }: { clothNos: string[]; outfits: CharacterCloth[] },
) {
  const { publishSettings, ...steps } = stepsOf(setup, answers)
  return {
    ...steps,
    publishSettings: {
      ...publishSettings,
      clothNo: clothNos[0],
      teenagerType: 0,
      audienceGender: publishSettings.audienceGender === 'teenager' ? 'all' : publishSettings.audienceGender,
      currency: 'DIA',
      pricing: Number(publishSettings.pricing) || 0,
      creationSettlement: calculateBill(setup.prices, outfits, clothNos, filmsOf(setup, answers)),
    },
  }
}
