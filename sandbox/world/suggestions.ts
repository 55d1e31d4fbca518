import type { Line, Spoken, Texts } from './types'

const ALWAYS: Texts[] = [
  { en: 'Tell me more about that.', zh: '再多说一点吧。' },
  { en: 'And what would you do?', zh: '换作是你会怎么做？' },
  { en: 'That made me smile.', zh: '听你这么说，我笑了。' },
]
const COUNT = 3

/** What somebody could answer to the role's last line. */
export const suggestions = (last: Line | undefined, language: Spoken): string[] =>
  [...(last?.replies ?? []), ...ALWAYS].slice(0, COUNT).map(text => text[language])
