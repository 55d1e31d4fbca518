import { isRecord } from '../../../core/isRecord'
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
import {
  filmOptions,
  NO_FILMS,
  type OperationPrices,
  settle,
  usualFilms,
} from '../../../services/roles/form/settlement'

/** What all roles of a batch are made with. */
export interface BatchSetup {
  form: RoleForm
  prices: OperationPrices
  /** For a role that names none. */
  voice: string
}

/** The pipeline fills these. */
const OWN_TYPES = ['clothSelection', 'cgVideoSelection', 'detailImage']

/** The answer to a field; null when there is none to be sent. */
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

/** The first thing that is wrong with the answers, in words. */
export function answersFault(
  { form, voice }: BatchSetup,
  answers: Answers,
  /** The voice will be cloned. */
  hasOwnVoice: boolean,
): string | undefined {
  const fields = EXPERT_STEPS.flatMap(step => form[step]).flatMap(card => card.fields)
  // What is shown hangs on other answers, defaults included.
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

/** The role's steps as they are sent; what the form hides is in them, too. */
export function stepsOf({ form, voice }: BatchSetup, answers: Answers): Record<ExpertStep, Answers> {
  const steps = Object.fromEntries(
    EXPERT_STEPS.map(step => [
      step,
      writeCards(form[step], field => valueFor(field, answers, voice) ?? undefined),
    ]),
  ) as Record<ExpertStep, Answers>
  // Not every form asks for it, and the films need it.
  const emotionStyle = answers.emotionStyleConfig_emotionStyle
  const config = steps.characterAppearance.emotionStyleConfig
  if (emotionStyle && (!isRecord(config) || !config.emotionStyle))
    steps.characterAppearance.emotionStyleConfig = { ...(isRecord(config) && config), emotionStyle }
  return steps
}

/** How many films are made with the role: as its answers name it, in whichever way, or as usual. Throws for none. */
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
  const found = isRecord(wanted) ? ({ ...known, ...wanted } as CgVideoOption) : (known ?? usualFilms(options))
  if (!found?.diamondKey)
    throw new Error('未取到有效 CG 视频选项（cgVideoCount/cgVideoDiamondKey 或 appConfig 默认项）')
  if (found.diamondKey === NO_FILMS || found.count === 0)
    throw new Error('创建模式不支持 zero_cg_video，请选择大于 0 的 CG 视频数量')
  return found
}

/** The whole role, as its draft is saved and as it is published. */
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
      creationSettlement: settle(setup.prices, outfits, clothNos, filmsOf(setup, answers)),
    },
  }
}
