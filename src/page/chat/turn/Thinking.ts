import { makeObservable, observable } from 'mobx'
import { SECOND } from '../../../core/time'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { ReplySuggestions } from '../composer/suggestions/ReplySuggestions'
import { AutoResetFlag } from './AutoResetFlag'
import { type Dispatched, reportChatSendDispatched } from './reportChatSendDispatched'
import type { TextSession } from './TextSession'

/** For what has no deadline of its own. */
const LONGEST_THINKING = 15 * SECOND

/** What this part may ask of the home store. */
interface ThinkingHost {
  readonly model: ChatScreenModel
  readonly session: Pick<TextSession, 'expectReply'>
  readonly suggestions: Pick<ReplySuggestions, 'setWaiting' | 'invalidate'>
}

/** The user has spoken and waits for the role: it is seen to think, and nothing is suggested yet. */
export class Thinking {
  readonly #chat: ThinkingHost
  readonly #flag: AutoResetFlag
  isAiThinking = false

  constructor(chat: ThinkingHost) {
    this.#chat = chat
    this.#flag = new AutoResetFlag(isThinking => {
      this.isAiThinking = isThinking
    }, LONGEST_THINKING)
    makeObservable(this, { isAiThinking: observable })
  }

  /** The user's words are on their way. */
  begin(timeout = LONGEST_THINKING) {
    this.#flag.set(true, timeout)
  }

  /** The server has the user's words. Said again they aren't counted again, and `words` is left out. */
  dispatched(words?: Dispatched, timeout = LONGEST_THINKING) {
    const { model, session, suggestions } = this.#chat
    this.begin(timeout)
    session.expectReply()
    suggestions.setWaiting(true)
    suggestions.invalidate()
    if (words) reportChatSendDispatched(model.currentRoleId, words)
  }

  /** Nobody is waited for. */
  stop() {
    this.#flag.set(false)
    this.#chat.suggestions.setWaiting(false)
  }

  end() {
    this.#flag.end()
  }
}
