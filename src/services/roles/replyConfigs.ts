import { tOr } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'

/** Whether replies contain text in brackets: what the role does and thinks. */
export const ReplyTypes = { EXCLUDE: 0, INCLUDE: 1 } as const
/** Whether text in brackets is read aloud. */
export const BracketTtsTypes = { SILENT: 0, SPEAK: 1 } as const

export interface ReplyOption {
  type: number
  title?: string
  description?: string
}

interface ReplyQuestion {
  title?: string
  description?: string
  options?: ReplyOption[]
}

/** Remote configuration of the reply settings. They are hidden while `key` is missing. */
export interface ReplyConfigs extends ReplyQuestion {
  key?: string
  bracketTts?: ReplyQuestion
}

const DEFAULT_BRACKET_TTS: ReplyQuestion = {
  title: '是否朗读括号内容',
  description: '角色回复包含括号时，是否朗读括号中的内容',
  options: [
    {
      type: BracketTtsTypes.SILENT,
      title: '不读括号内容',
      description: '括号中的动作、环境和心理只显示，不朗读',
    },
    { type: BracketTtsTypes.SPEAK, title: '读括号内容', description: '括号中的内容会随台词一起朗读' },
  ],
}

/** Current wording for texts of older configurations. */
const CURRENT: Record<string, string> = {
  括号内容: '是否朗读括号内容',
  不念括号中的内容: '不读括号内容',
  念括号中的内容: '读括号内容',
}

/** Keys under which the server may send translations of these texts. */
const KEYS: Record<string, string> = {
  角色回复: 'reply.title',
  '角色回复的内容中是否包含括号内容（角色的内心OS、场景环境、动作描写等信息）': 'reply.description',
  包含括号内容: 'reply.option_1.title',
  '示例:（垂眸看着你，猫尾缠上你的手指）': 'reply.option_1.description',
  不包含括号内容: 'reply.option_0.title',
  角色的回复中没有括号内容: 'reply.option_0.description',
  是否朗读括号内容: 'bracket_tts.title',
  '角色回复包含括号时，是否朗读括号中的内容': 'bracket_tts.description',
  不读括号内容: 'bracket_tts.option_0.title',
  '括号中的动作、环境和心理只显示，不朗读': 'bracket_tts.option_0.description',
  读括号内容: 'bracket_tts.option_1.title',
  括号中的内容会随台词一起朗读: 'bracket_tts.option_1.description',
}

export function localizeConfigText(text: string | undefined): string {
  if (!text) return ''
  const key = KEYS[text]
  return key ? tOr(`apollo.role_setting.${key}`, FitStr(text)) : FitStr(text)
}

/** Order: without brackets, with brackets, unknown types. */
export function sortReplyOptions(options: readonly ReplyOption[] = []): ReplyOption[] {
  const order: number[] = [ReplyTypes.EXCLUDE, ReplyTypes.INCLUDE]
  const rank = ({ type }: ReplyOption) => (order.includes(type) ? order.indexOf(type) : order.length)
  return [...options].sort((one, other) => rank(one) - rank(other))
}

/** Returns the question whether text in brackets is read aloud, translated. */
export function resolveBracketTtsConfig(configs: ReplyConfigs = {}): Required<ReplyQuestion> {
  const {
    title,
    description,
    options = [],
  } = configs.bracketTts?.options?.length ? configs.bracketTts : DEFAULT_BRACKET_TTS
  const words = (text = '') => localizeConfigText(CURRENT[text] ?? text)
  return {
    title: words(title),
    description: words(description),
    options: options.map(option => ({
      ...option,
      title: words(option.title),
      description: words(option.description),
    })),
  }
}
