import { makeAutoObservable } from 'mobx'
import type { OfRole } from '../../../core/ids'
import { queryHotWords } from '../../../services/chat/HotWords'
import { ApiClient } from '../../../services/requests/ApiClient'
import { KeptDraft } from '../../../services/saved/KeptDraft'
import { toastError } from '../../../services/Toast'
import { TextLimit } from '../identity/TextLimit'

const wordsOf = (text: string) =>
  text
    .split('\n')
    .map(word => word.trim())
    .filter(Boolean)

/** Words that speech recognition tends to mishear in a talk with this role, one a line. */
export class VoiceCorrection {
  readonly draft: KeptDraft<string[]>
  text = ''
  readonly limit = new TextLimit(200)
  isWriting = false

  constructor(of: OfRole, kept: (hotWords: string[]) => void = () => {}) {
    this.draft = new KeptDraft({
      read: () => wordsOf(this.text),
      write: words => this.show(words),
      merge(held, written, before) {
        const left = held.filter(word => written.includes(word) || !before.includes(word))
        return [...new Set([...left, ...written.filter(word => !before.includes(word))])]
      },
      load: () => queryHotWords(of.roleId),
      save: hotWords => ApiClient.doPostRequest('/api/user/updateHotWord', { roleId: of.roleId, hotWords }),
      kept: words => {
        this.limit.take(words.join('\n'))
        kept(words)
      },
    })
    makeAutoObservable(this, { draft: false, limit: false }, { autoBind: true })
  }

  show(words: string[]) {
    // Blank lines that somebody is fond of stay.
    if (wordsOf(this.text).join('\n') !== words.join('\n')) this.text = words.join('\n')
  }

  get maxLength() {
    return this.limit.length
  }

  onVoiceCorrectionChange(text: string) {
    this.text = text
  }

  /** Saves, and closes anyway: what couldn't be saved stays on the screen, whose way out asks. */
  async onRequestClose(): Promise<boolean> {
    this.text = this.limit.cut(this.text)
    await this.draft.save().catch(toastError)
    return true
  }

  setWriting(isWriting: boolean) {
    this.isWriting = isWriting
  }
}
