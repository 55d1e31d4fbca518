import { isRecord } from '../../../core/isRecord'
import { type Answers, chosenValue } from './answers'
import {
  EXPERT_STEPS,
  type RoleForm,
  type RoleFormField,
  type RoleFormSection,
  type VisibleWhen,
} from './RoleForm'

/**
 * A field on the step that shows it. One from another step keeps the condition of its original card in
 * `homeVisibleWhen`.
 */
type PlacedField = RoleFormField & { homeVisibleWhen?: VisibleWhen }
export type PlacedSection = Omit<RoleFormSection, 'fields'> & { fields: readonly PlacedField[] }

const isMet = (condition: VisibleWhen | undefined, answers: Answers): boolean => {
  if (!condition?.field) return true
  const answer = answers[condition.field]
  if (answer === undefined || answer === null) return false
  const { value } = condition
  return (Array.isArray(value) ? value : [value]).includes(isRecord(answer) ? chosenValue(answer) : answer)
}

/** Returns the index of the step that shows the field. */
export function stepOf({ displayStep }: RoleFormField, home: number): number {
  const step = displayStep === undefined || displayStep === '' ? Number.NaN : Number(displayStep)
  return Number.isInteger(step) ? step : home
}

/** Returns the cards of a step, including fields of other steps that are shown there. */
export function cardsOfStep(form: RoleForm, step: number): PlacedSection[] {
  const cards: PlacedSection[] = []
  const moved: PlacedField[] = []
  for (const [home, name] of EXPERT_STEPS.entries()) {
    for (const card of form[name]) {
      const fields = card.fields.filter(field => stepOf(field, home) === step)
      if (home === step) {
        if (fields.length) cards.push({ ...card, fields })
      } else moved.push(...fields.map(field => ({ ...field, homeVisibleWhen: card.visibleWhen })))
    }
  }
  /** Number of fields already inserted after each anchor: they keep their order. */
  const behind = new Map<string, number>()
  for (const field of moved) {
    const anchor = field.displayAfter ?? ''
    const card = cards.find(({ fields }) => fields.some(({ key }) => key === anchor))
    if (!card) continue
    const count = (behind.get(anchor) ?? 0) + 1
    behind.set(anchor, count)
    const place = card.fields.findIndex(({ key }) => key === anchor) + count
    card.fields = [...card.fields.slice(0, place), field, ...card.fields.slice(place)]
  }
  return cards
}

/** Returns the cards and fields whose conditions are met. */
export const shownCards = (
  cards: readonly PlacedSection[],
  answers: Answers,
  hiddenKeys: readonly string[] = [],
): PlacedSection[] =>
  cards
    .filter(({ visibleWhen }) => isMet(visibleWhen, answers))
    .map(card => ({
      ...card,
      fields: card.fields.filter(
        ({ key, homeVisibleWhen, visibleWhen }) =>
          !hiddenKeys.includes(key) && isMet(homeVisibleWhen, answers) && isMet(visibleWhen, answers),
      ),
    }))
