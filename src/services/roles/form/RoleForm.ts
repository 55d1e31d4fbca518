/** A condition: the answer to the field is one of these. */
export interface VisibleWhen {
  field: string
  value: readonly unknown[]
}

export interface RoleFormOption {
  label: string
  value: string | number | boolean
  /** Asks for words of one's own while the option is chosen. */
  extraInput?: { key: string; placeholder?: string }
  disabled?: boolean
  subtitle?: string
}

/** Films that are made together with the role. */
export interface CgVideoOption {
  count: number
  /** Its price in the list of operation prices. */
  diamondKey: string
  title?: string
  description?: string
}

export interface HelpConfig {
  visible?: boolean
  title?: string
  message?: string
  confirmText?: string
  /** What of the message is bold. */
  boldTexts?: string[]
}

/** How a field is asked for; a newer server may know others. */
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
  /** Also the field's place in the role that is sent: each "_" is a level. */
  key: string
  type: RoleFieldType
  label?: string
  subLabel?: string
  description?: string
  placeholder?: string
  options?: readonly RoleFormOption[]
  defaultValue?: RoleFormOption['value']
  /** What a "toogle" says that nobody has touched. */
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
  /** Another step of the expert form, where it stands behind the field `displayAfter`. */
  displayStep?: number | string
  displayAfter?: string
  visibleWhen?: VisibleWhen
  helpConfig?: HelpConfig
  /** Only one of the boxes can be ticked. */
  isSingle?: boolean
}

/** One card. */
export interface RoleFormSection {
  title?: string
  /** Some cards are drawn in a way of their own. */
  key?: string
  visibleWhen?: VisibleWhen
  /** "array": its answers travel as one list under the card's key. */
  dataType?: string
  fields: readonly RoleFormField[]
}

/** Where an answer of the quick form, or else a constant, stands in the role. */
interface QuickModeMappingEntry {
  /** With a dot between the levels. */
  target: string
  sourceKey?: string
  defaultValue?: unknown
}

/** The steps of the expert form, by their names in the role. */
export const EXPERT_STEPS = [
  'characterAppearance',
  'characterProfile',
  'dialogueStyle',
  'publishSettings',
] as const
export type ExpertStep = (typeof EXPERT_STEPS)[number]

/** What the editor asks for. The server sends it; the built-in one fills the gaps. */
export interface RoleForm extends Record<ExpertStep, readonly RoleFormSection[]> {
  quickMode: readonly RoleFormSection[]
  quickModeExpertMapping: readonly QuickModeMappingEntry[]
  /** Hints and first texts of the two prompts for a role's pictures. */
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
