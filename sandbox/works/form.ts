import type { RoleFormSection } from '../../src/services/roles/form/RoleForm'
import { RoleFormSchema } from '../../src/services/roles/form/RoleFormSchema'
import type { Trouble } from '../Trouble'
import type { Viewpoint } from '../Viewpoint'
import { simplified } from '../world/characters'
import type { Texts } from '../world/types'
import { FORM_TEXTS, HELP, HINTS, PROMPTS } from './formTexts'

/** In quick mode, name and voice share a line. */
const quickMode = RoleFormSchema.quickMode.map(card => {
  const fields = card.fields.map(field =>
    field.key === 'name' || field.key === 'voice' ? { ...field, width: 'half' as const } : field,
  )
  const isFirst = ({ width }: { width?: string }) => width === 'half'
  return { ...card, fields: [...fields.filter(isFirst), ...fields.filter(field => !isFirst(field))] }
})

/** Roles are for all genders by default. */
const publishSettings = RoleFormSchema.publishSettings.map(card => ({
  ...card,
  fields: card.fields.map(field =>
    field.key === 'audienceGender' ? { ...field, defaultValue: 'all' } : field,
  ),
}))

/** A question that the app's built-in form lacks; `POST /sandbox/question` adds it. One answer has a text field. */
const SEASONS: RoleFormSection = {
  title: '喜欢的季节',
  fields: [
    {
      key: 'seasons',
      type: 'checkbox',
      options: [
        { label: '春天', value: 'spring' },
        { label: '冬天', value: 'winter' },
        {
          label: '其他',
          value: 'other',
          extraInput: { key: 'seasonWords', placeholder: '这个季节有什么特别？' },
        },
      ],
    },
  ],
}

/** Optional properties that the real servers send as null. */
const NO_VALUES = Object.fromEntries(
  ['displayStep', 'displayAfter', 'visibleWhen', 'defaultValue', 'min', 'max', 'maxLength'].map(name => [
    name,
    null,
  ]),
)

/** The value that quick mode sends for questions it doesn't ask. */
const UNKNOWN: Texts = { en: 'Unknown', zh: '不详', es: 'Desconocida', ja: '不明', ko: '알 수 없음' }
/** Returns an empty text for "unknown". */
export const known = (text: string | undefined) =>
  text && Object.values(UNKNOWN).includes(simplified(text)) ? '' : text

/** Returns the role's form as JSON, in the user's language. */
export function formFor(
  view: Viewpoint,
  { isSparse = false, asksMore = false }: Partial<Pick<Trouble, 'isSparse' | 'asksMore'>> = {},
): string {
  const read = (zh: string, others: Omit<Texts, 'zh'> = FORM_TEXTS.get(zh) ?? { en: zh }) =>
    view.read({ ...others, zh })
  const dialogueStyle = [...RoleFormSchema.dialogueStyle, ...(asksMore ? [SEASONS] : [])]
  const translated = JSON.parse(
    JSON.stringify({ ...RoleFormSchema, quickMode, dialogueStyle, publishSettings }),
    function (name, value) {
      if (name === 'fields' && isSparse) return value.map((field: object) => ({ ...NO_VALUES, ...field }))
      if (name === 'message') return read(value, HELP)
      if (name === 'helpConfig' && view.language !== 'zh')
        return { ...value, boldTexts: value.message.match(/^[^:\n]+(?=: )/gm) }
      // The expert form displays this value, so it is translated, too.
      if (value === UNKNOWN.zh) return view.read(UNKNOWN)
      if (name === 'value' || name === 'key' || name === 'defaultValue' || typeof value !== 'string')
        return value
      return read(value, PROMPTS[name] ?? (name === 'placeholder' ? HINTS[this.key] : undefined))
    },
  )
  return JSON.stringify(translated)
}
