import { LanguageKey } from '../src/i18n/texts/languages'
import { SERVER_TEXTS } from './serverTexts'
import { traditional } from './world/characters'
import { type Line, type Spoken, type Texts, TRANSLATED, type Translated } from './world/types'

/** The origin and the language that a user's texts and URLs are made for. */
export class Viewpoint {
  readonly origin: string
  /** As the phone sends it, for instance `en-US`. */
  readonly languageTag: string | null
  /** The language in which roles speak. */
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

  /** Returns the text in the user's language. */
  read = (texts: Texts): string => {
    const reads = this.#reads
    const translated = reads === 'en' || reads === 'zh' ? undefined : SERVER_TEXTS[texts.en]?.[reads]
    return this.#write(texts[reads] ?? translated ?? texts[this.language])
  }

  /** Returns the sentences of a line in the user's language. */
  sentences = ({ text }: Line): string[] => (text[this.#reads] ?? text[this.language]).map(this.#write)

  /** Joins sentences; Chinese and Japanese need no space between them. */
  join = (sentences: string[]): string => sentences.join(['zh', 'ja'].includes(this.#reads) ? '' : ' ')
}
