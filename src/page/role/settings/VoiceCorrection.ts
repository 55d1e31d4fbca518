import { makeAutoObservable } from 'mobx'
import type { OfRole } from '../../../core/ids'
import type { DraftSource } from '../../../services/account/DraftStore'
import { queryHotWords } from '../../../services/chat/HotWords'
import { ApiClient } from '../../../services/requests/ApiClient'
import { AutosavedForm } from '../../../services/saved/AutosavedForm'
import { mergeLists } from '../../../services/saved/mergeLists'
import { SyncedForm } from '../../../services/saved/SyncedForm'
import { toastError } from '../../../services/Toast'
import { TextLimit } from '../identity/TextLimit'

const trimmed = (words: string[]) => words.map(word => word.trim()).filter(Boolean)
const wordsOf = (text: string) => trimmed(text.split('\n'))

interface Words {
  hotWords: string[]
}

/** Words that speech recognition mishears in talks with this role, one a line. */
export class VoiceCorrection {
  readonly #of: OfRole
  readonly draft: AutosavedForm<Words>
  /** Text of the editor, including blank lines, which aren't saved. */
  typed = ''
  readonly limit = new TextLimit(200)
  isWriting = false

  constructor(of: OfRole, remember: (hotWords: string[]) => void = () => {}) {
    this.#of = of
    this.draft = new AutosavedForm(new SyncedForm<Words>({ hotWords: [] }, { hotWords: mergeLists }), {
      async load() {
        const hotWords = await queryHotWords(of.roleId)
        return hotWords && { hotWords: trimmed(hotWords) }
      },
      save: words => ApiClient.mutate('/api/user/updateHotWord', { roleId: of.roleId, ...words }),
      // Words from another phone may make the list longer than what may be typed.
      cut: words =>
        this.typed.length > this.limit.length
          ? { hotWords: wordsOf(this.limit.cut(words.hotWords.join('\n'))) }
          : words,
      onServerAnswers: ({ hotWords }) => {
        this.limit.allow(hotWords.join('\n'))
        remember(hotWords)
      },
    })
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** For `LeaveGuard`, which stores unsaved words. */
  writing(isReady: () => boolean): DraftSource<object> {
    return this.draft.form.draftSource({ name: () => `hot words ${this.#of.roleId}`, isReady })
  }

  get text() {
    const text = this.draft.form.answers.hotWords.join('\n')
    return wordsOf(this.typed).join('\n') === text ? this.typed : text
  }

  /** Applies the server's words, except while the user is typing others: merged ones would move the cursor. */
  applyServerWords(hotWords: string[]) {
    if (!(this.isWriting && this.draft.isChanged))
      this.draft.applyServerAnswers({ hotWords: trimmed(hotWords) })
  }

  get maxLength() {
    return this.limit.length
  }

  onVoiceCorrectionChange(text: string) {
    this.typed = text
    this.draft.form.change({ hotWords: wordsOf(text) })
  }

  /** Saves and always lets the editor close: the page asks about unsaved words before it closes itself. */
  async onRequestClose(): Promise<boolean> {
    this.onVoiceCorrectionChange(this.limit.cut(this.text))
    await this.draft.save().catch(toastError)
    return true
  }

  setWriting(isWriting: boolean) {
    this.isWriting = isWriting
  }
}
