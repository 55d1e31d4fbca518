import { sameId } from '../../../core/ids'
import { LatestTask } from '../../../core/LatestTask'
import { createLog } from '../../../core/log'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { fetchRounds } from '../../../services/chat/ChatRound'
import type { ChatVM } from '../ChatVM'

const log = createLog('LastReply')

/** A connection that is just back may fail again, and the server may still be writing the answer. */
const TRIES = 3
const RETRY_DELAY = 5 * SECOND

/** The history may have other spaces and line breaks than the reply had. */
const lettersOf = (text = '') => text.replace(/\s/g, '')

const isWritten = (text: unknown): text is string => typeof text === 'string' && text.trim() !== ''

/** Fetches the role's last reply from the chat history. */
export class LastReply {
  readonly #chat
  readonly #asking = new LatestTask()
  readonly #retries = new Scope()

  constructor(chat: Pick<ChatVM, 'model' | 'clips' | 'device' | 'round'>) {
    this.#chat = chat
  }

  /** Shows the saved answer to the user's last words. They may be so old that the scene's caption has taken its place. */
  show(text: string) {
    this.#chat.clips.setIsCalmMode(false)
    this.#chat.round.showSavedReply(text)
  }

  /** Shows the last reply after a start, unless there is a newer message; a photo may have been sent without words. */
  restoreLastRoleMessage(): Promise<void> {
    const { round } = this.#chat
    return this.#ask(
      () => !round.messageText && !round.isUserRound,
      text => text && round.restoreReply(text),
    )
  }

  /** After a reconnect: replaces a reply that the lost connection had cut off with its full text. */
  async connected(): Promise<void> {
    const { round } = this.#chat
    this.#retries.clear()
    for (let tried = 1; round.isCutOff && tried <= TRIES; tried++) {
      await this.#ask(
        () => round.isCutOff,
        text => {
          // The server may not have stored the answer yet, and the one before may begin alike.
          const isOld = lettersOf(text) === lettersOf(round.replyBefore)
          if (text && !isOld && lettersOf(text).startsWith(lettersOf(round.messageText))) this.show(text)
          else if (tried === TRIES) round.endReply()
        },
      )
      if (round.isCutOff) await this.#retries.pause(RETRY_DELAY)
    }
  }

  async #ask(isMeant: () => boolean, show: (text: string | undefined) => void): Promise<void> {
    const { model, device } = this.#chat
    const userId = device.getUserId()
    const roleId = model.currentRoleId
    // A request that isn't needed would cancel the one in flight.
    if (!userId || !roleId || !isMeant()) return
    const asked = this.#asking.run(
      async () => {
        const { rounds } = await fetchRounds({ userId, roleId, pageNum: 1, pageSize: 5 })
        return rounds.map(({ output }) => output).find(isWritten)
      },
      show,
      () => sameId(device.getUserId(), userId) && sameId(model.currentRoleId, roleId) && isMeant(),
    )
    await asked.catch(error => log.warn('no last words', { error }))
  }

  end() {
    this.#retries.end()
    this.#asking.cancel()
  }
}
