import { makeAutoObservable } from 'mobx'
import type { OfRole } from '../../../core/ids'
import type { Writing } from '../../../services/account/WaitingWords'
import { queryHotWords } from '../../../services/chat/HotWords'
import { ApiClient } from '../../../services/requests/ApiClient'
import { FilledForm } from '../../../services/saved/FilledForm'
import { KeptDraft } from '../../../services/saved/KeptDraft'
import { toastError } from '../../../services/Toast'
import { TextLimit } from '../identity/TextLimit'

const trimmed = (words: string[]) => words.map(word => word.trim()).filter(Boolean)
const wordsOf = (text: string) => trimmed(text.split('\n'))

interface Words {
  hotWords: string[]
}

/** Each phone adds some words and takes some away. */
const mergeWords = (theirs: string[], ours: string[], before: string[]) => [
  ...new Set([
    ...theirs.filter(word => ours.includes(word) || !before.includes(word)),
    ...ours.filter(word => !before.includes(word)),
  ]),
]

/** Words that speech recognition tends to mishear in a talk with this role, one a line. */
export class VoiceCorrection {
  readonly #of: OfRole
  readonly draft: KeptDraft<Words>
  /** With the blank lines that the form leaves out. */
  typed = ''
  readonly limit = new TextLimit(200)
  isWriting = false

  constructor(of: OfRole, kept: (hotWords: string[]) => void = () => {}) {
    this.#of = of
    this.draft = new KeptDraft(new FilledForm<Words>({ hotWords: [] }, { hotWords: mergeWords }), {
      async load() {
        const hotWords = await queryHotWords(of.roleId)
        return hotWords && { hotWords: trimmed(hotWords) }
      },
      save: words => ApiClient.doPostRequest('/api/user/updateHotWord', { roleId: of.roleId, ...words }),
      kept: ({ hotWords }) => {
        this.limit.take(hotWords.join('\n'))
        kept(hotWords)
      },
    })
    makeAutoObservable(this, { draft: false, limit: false }, { autoBind: true })
  }

  /** For the way out of a screen. */
  writing(isReady: () => boolean): Writing<object> {
    const writing = this.draft.form.writing({ name: () => `hot words ${this.#of.roleId}`, isReady })
    // Older apps stored bare lists.
    const inForm = ([name, words]: [string, unknown]) => [
      name,
      Array.isArray(words) ? { hotWords: words } : words,
    ]
    return {
      ...writing,
      write: stored => writing.write(Object.fromEntries(Object.entries(stored).map(inForm))),
    }
  }

  get text() {
    const text = this.draft.form.answers.hotWords.join('\n')
    return wordsOf(this.typed).join('\n') === text ? this.typed : text
  }

  /** What the server has. */
  take(hotWords: string[]) {
    if (!this.isWriting) this.draft.take({ hotWords: trimmed(hotWords) })
  }

  get maxLength() {
    return this.limit.length
  }

  onVoiceCorrectionChange(text: string) {
    this.typed = text
    this.draft.form.change({ hotWords: wordsOf(text) })
  }

  /** Saves, and closes anyway: what couldn't be saved stays on the screen, whose way out asks. */
  async onRequestClose(): Promise<boolean> {
    this.onVoiceCorrectionChange(this.limit.cut(this.text))
    await this.draft.save().catch(toastError)
    return true
  }

  setWriting(isWriting: boolean) {
    this.isWriting = isWriting
  }
}
