import type { RoleFormSection } from '../../src/services/roles/form/RoleForm'
import { RoleFormSchema } from '../../src/services/roles/form/RoleFormSchema'
import type { Trouble } from '../Trouble'
import type { Viewpoint } from '../Viewpoint'
import { simplified } from '../world/characters'
import type { Texts } from '../world/types'
import { FORM_TEXTS, HELP, HINTS, PROMPTS } from './formTexts'

/** The short form as it looks best: name and voice share a line. */
const quickMode = RoleFormSchema.quickMode.map(card => {
  const fields = card.fields.map(field =>
    field.key === 'name' || field.key === 'voice' ? { ...field, width: 'half' as const } : field,
  )
  const isFirst = ({ width }: { width?: string }) => width === 'half'
  return { ...card, fields: [...fields.filter(isFirst), ...fields.filter(field => !isFirst(field))] }
})

/** Roles are for everybody until their maker says otherwise. */
const publishSettings = RoleFormSchema.publishSettings.map(card => ({
  ...card,
  fields: card.fields.map(field =>
    field.key === 'audienceGender' ? { ...field, defaultValue: 'all' } : field,
  ),
}))

/** Only servers ask this, and only on demand. One of the answers wants words of one's own. */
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

/** What a field mostly has no value for. */
const NO_VALUES = Object.fromEntries(
  ['displayStep', 'displayAfter', 'visibleWhen', 'defaultValue', 'min', 'max', 'maxLength'].map(name => [
    name,
    null,
  ]),
)

/** Stands where the short form doesn't ask. */
const UNKNOWN: Texts = { en: 'Unknown', zh: '不详', es: 'Desconocida', ja: '不明', ko: '알 수 없음' }
/** Nothing for what nobody knows. */
export const known = (text: string | undefined) =>
  text && Object.values(UNKNOWN).includes(simplified(text)) ? '' : text

/** The role's form in the reader's language. */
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
      // What quick mode leaves open is read in the expert form.
      if (value === UNKNOWN.zh) return view.read(UNKNOWN)
      if (name === 'value' || name === 'key' || name === 'defaultValue' || typeof value !== 'string')
        return value
      return read(value, PROMPTS[name] ?? (name === 'placeholder' ? HINTS[this.key] : undefined))
    },
  )
  return JSON.stringify(translated)
}
