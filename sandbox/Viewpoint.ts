import { LanguageKey } from '../src/i18n/texts/languages'
import { SERVER_TEXTS } from './serverTexts'
import { traditional } from './world/characters'
import { type Line, type Spoken, type Texts, TRANSLATED, type Translated } from './world/types'

/** From where, and in which language, somebody looks at the world. */
export class Viewpoint {
  readonly origin: string
  /** As the phone names it. */
  readonly languageTag: string | null
  /** What roles speak with this person. */
  readonly language: Spoken
  readonly #reads: Spoken | Translated
  readonly #write: (text: string) => string

  constructor(origin: string, languageTag: string | null = null) {
    this.origin = origin
    this.languageTag = languageTag
    this.language = languageTag?.startsWith('zh') ? 'zh' : 'en'
    this.#reads = TRANSLATED.find(language => languageTag?.startsWith(language)) ?? this.language
    this.#write = languageTag === LanguageKey.zhTW ? traditional : text => text
  }

  /** A text in this person's language. */
  read = (texts: Texts): string => {
    const reads = this.#reads
    const translated = reads === 'en' || reads === 'zh' ? undefined : SERVER_TEXTS[texts.en]?.[reads]
    return this.#write(texts[reads] ?? translated ?? texts[this.language])
  }

  /** The sentences of a line, likewise. */
  sentences = ({ text }: Line): string[] => (text[this.#reads] ?? text[this.language]).map(this.#write)

  /** Sentences as one text: some scripts need no blank between them. */
  join = (sentences: string[]): string => sentences.join(['zh', 'ja'].includes(this.#reads) ? '' : ' ')
}
