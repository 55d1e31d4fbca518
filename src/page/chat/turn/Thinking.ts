import { makeObservable, observable, runInAction } from 'mobx'
import { SECOND } from '../../../core/time'
import type { ChatVM } from '../ChatVM'
import { AutoResetFlag } from './AutoResetFlag'
import { type Dispatched, reportChatSendDispatched } from './reportChatSendDispatched'

/** Time-out for callers that pass none. */
const DEFAULT_TIMEOUT = 15 * SECOND

/** Shows the role as thinking while the user waits for a reply, and holds back suggested replies. */
export class Thinking {
  readonly #chat
  readonly #flag: AutoResetFlag
  isAiThinking = false
  /** The last message was spoken, whether the server or the phone has recognised it. */
  isAboutSpeech = false

  constructor(chat: Pick<ChatVM, 'model' | 'session' | 'suggestions'>) {
    this.#chat = chat
    this.#flag = new AutoResetFlag(isThinking => {
      this.isAiThinking = isThinking
    }, DEFAULT_TIMEOUT)
    makeObservable(this, { isAiThinking: observable, isAboutSpeech: observable })
  }

  /** A message is being sent. */
  begin(timeout = DEFAULT_TIMEOUT) {
    this.#flag.set(true, timeout)
  }

  /** The server has the message. `words` are reported to analytics; omitted for a retry, which was counted before. */
  dispatched(words?: Dispatched, timeout = DEFAULT_TIMEOUT) {
    const { model, session, suggestions } = this.#chat
    this.begin(timeout)
    if (words) runInAction(() => (this.isAboutSpeech = words.by?.method === 'voice'))
    session.expectReply({ toSpeech: words?.contentType === 'audio' })
    suggestions.setWaiting(true)
    suggestions.invalidate()
    if (words) reportChatSendDispatched(model.currentRoleId, words)
  }

  stop() {
    this.#flag.set(false)
    this.#chat.suggestions.setWaiting(false)
  }

  end() {
    this.#flag.end()
  }
}
