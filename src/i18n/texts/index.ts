import { chat } from './chat'
import { common } from './common'
import { devices } from './devices'
import { diamonds } from './diamonds'
import { income } from './income'
import { COLUMN, LanguageKey, type Row } from './languages'
import { login } from './login'
import { moments } from './moments'
import { outfits } from './outfits'
import { role } from './role'
import { roleCreate } from './roleCreate'
import { settings } from './settings'
import { sourceTexts } from './sourceTexts'
import { square } from './square'
import { voices } from './voices'

export { LanguageKey }

const keyed = {
  ...chat,
  ...common,
  ...devices,
  ...diamonds,
  ...income,
  ...login,
  ...moments,
  ...outfits,
  ...role,
  ...roleCreate,
  ...settings,
  ...square,
  ...voices,
}

/** Every key that `t` knows. */
export type TextKey = keyof typeof keyed

// Maps, because keys and sentences also come from the server: "constructor" is no text.
const byKey = new Map<string, Row>(Object.entries(keyed))
const bySentence = new Map(Object.entries(sourceTexts))

/** The text of a key in one language, without falling back to another. */
export function keyedText(key: string, language: LanguageKey): string | undefined {
  return byKey.get(key)?.[COLUMN[language]]
}

/** What a Chinese sentence of the code, or of the server, reads in one language. */
export function sourceText(sentence: string, language: LanguageKey): string | undefined {
  const row = bySentence.get(sentence)
  if (!row || language === LanguageKey.zhCN) return row && sentence
  return row[COLUMN[language] as keyof typeof row] ?? (language === LanguageKey.koKR ? row.en : undefined)
}
