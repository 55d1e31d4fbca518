import { isRecord } from '../../../core/isRecord'
import { parseJson } from '../../../core/parseJson'
import { withoutNulls } from '../../../core/withoutNulls'
import { getDialogueLanguageOptions } from '../../dialogue/DialogueLanguage'
import type { RoleForm, RoleFormField, RoleFormSection } from './RoleForm'
import { RoleFormSchema } from './RoleFormSchema'

type Cards = readonly RoleFormSection[]

const fieldsOf = (cards: Cards) => cards.flatMap(({ fields }) => fields)
const LANGUAGES = ['dialogueTextLanguage', 'dialogueVoiceLanguage']

/** Takes each field's step from the built-in form: the server's form doesn't know `displayStep`. */
function withOwnPlaces(cards: Cards, own: Cards): Cards {
  const known = new Map(fieldsOf(own).map(field => [field.key, field]))
  return cards.map(({ fields = [], ...card }) => ({
    ...card,
    fields: fields.map(field => {
      const { displayStep, displayAfter } = known.get(field.key) ?? {}
      return {
        ...field,
        ...(displayStep !== undefined && { displayStep }),
        ...(displayAfter !== undefined && { displayAfter }),
      }
    }),
  }))
}

/**
 * Takes the language fields from the built-in form and places them around the voice, also if the server's form lacks
 * them.
 */
function withOwnLanguages(cards: Cards, own: Cards): Cards {
  const languages = fieldsOf(own)
    .filter(({ key }) => LANGUAGES.includes(key))
    .map(field => (field.type === 'language' ? { ...field, options: getDialogueLanguageOptions() } : field))
  return cards.map(({ fields: asked = [], ...card }) => {
    const fields = asked.map((field): RoleFormField => {
      const ours = languages.find(({ key }) => key === field.key)
      if (!ours) return field
      const { type, options } = ours
      return { ...field, type, ...(field.key === 'dialogueTextLanguage' && { options }) }
    })
    if (!fields.some(({ key }) => key === 'voice')) return { ...card, fields }
    for (const language of languages) {
      if (fields.some(({ key }) => key === language.key)) continue
      const voice = fields.findIndex(({ key }) => key === 'voice')
      fields.splice(language.key === 'dialogueTextLanguage' ? voice : voice + 1, 0, language)
    }
    return { ...card, fields }
  })
}

/** Parses the server's form. Missing parts come from the built-in one. */
export function takeForm(json: unknown): RoleForm {
  const sent = withoutNulls(parseJson(json))
  const own = RoleFormSchema
  const form: RoleForm = { ...own, ...(isRecord(sent) && sent) }
  return {
    ...form,
    quickMode: withOwnLanguages(form.quickMode, own.quickMode),
    characterAppearance: withOwnPlaces(form.characterAppearance, own.characterAppearance),
    characterProfile: withOwnPlaces(form.characterProfile, own.characterProfile),
    dialogueStyle: withOwnLanguages(withOwnPlaces(form.dialogueStyle, own.dialogueStyle), own.dialogueStyle),
    publishSettings: withOwnPlaces(form.publishSettings, own.publishSettings),
  }
}
