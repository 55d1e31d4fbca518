/** Condition: met if the field's answer is one of the values. */
export interface VisibleWhen {
  field: string
  value: readonly unknown[]
}

export interface RoleFormOption {
  label: string
  value: string | number | boolean
  /** Text field that is shown while the option is chosen. */
  extraInput?: { key: string; placeholder?: string }
  disabled?: boolean
  subtitle?: string
}

/** Number of videos that can be ordered with a new role. */
export interface CgVideoOption {
  count: number
  /** Key of the price in `OperationPrices`. */
  diamondKey: string
  title?: string
  description?: string
}

export interface HelpConfig {
  visible?: boolean
  title?: string
  message?: string
  confirmText?: string
  /** Parts of `message` that are bold. */
  boldTexts?: string[]
}

/** Kind of input. A newer server may send others. */
export type RoleFieldType =
  | 'input'
  | 'radio'
  | 'checkbox'
  | 'actionSheet'
  | 'datepicker'
  | 'voice'
  | 'language'
  | 'voiceLanguage'
  | 'switch'
  | 'toogle'
  | 'topic'
  | 'detailImage'
  | 'clothSelection'
  | 'cgVideoSelection'

export interface RoleFormField {
  /** Also the answer's path in the request body: each "_" is a level. */
  key: string
  type: RoleFieldType
  label?: string
  subLabel?: string
  description?: string
  placeholder?: string
  /** Those of a "cgVideoSelection" are `CgVideoOption`s. */
  options?: readonly RoleFormOption[]
  defaultValue?: RoleFormOption['value']
  /** Default of a "toogle". */
  value?: RoleFormOption['value']
  required?: boolean
  maxLength?: number | string
  min?: number
  max?: number
  keyboardType?: string
  inputType?: 'single' | 'multi'
  width?: 'full' | 'half'
  height?: number
  textAlign?: 'left' | 'center' | 'right'
  /** Index of the step that shows the field, if that isn't its own one; there it follows the field `displayAfter`. */
  displayStep?: number | string
  displayAfter?: string
  visibleWhen?: VisibleWhen
  helpConfig?: HelpConfig
  /** Ticking a box unticks the others. */
  isSingle?: boolean
}

/** A card of the form. */
export interface RoleFormSection {
  title?: string
  /** Set for cards with a layout of their own. */
  key?: string
  visibleWhen?: VisibleWhen
  /** "array": the answers are sent as one list under the card's key. */
  dataType?: string
  fields: readonly RoleFormField[]
}

/** Copies an answer of the quick form, or a constant, into the role. */
interface QuickModeMappingEntry {
  /** Path in the role, with dots between the levels. */
  target: string
  sourceKey?: string
  defaultValue?: unknown
}

/** Steps of the expert form, by their keys in the role. */
export const EXPERT_STEPS = [
  'characterAppearance',
  'characterProfile',
  'dialogueStyle',
  'publishSettings',
] as const
export type ExpertStep = (typeof EXPERT_STEPS)[number]

/** The editor's form. The server sends it; the built-in form fills its gaps. */
export interface RoleForm extends Record<ExpertStep, readonly RoleFormSection[]> {
  quickMode: readonly RoleFormSection[]
  quickModeExpertMapping: readonly QuickModeMappingEntry[]
  /** Placeholders and defaults of the two prompts for a role's pictures. */
  textConfig: Partial<
    Record<
      | 'portraitImagePromptPlaceholder'
      | 'portraitImagePromptDefaultValue'
      | 'headImagePromptPlaceholder'
      | 'headImagePromptDefaultValue',
      string
    >
  >
}
