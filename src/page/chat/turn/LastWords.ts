import { Latest } from '../../../core/Latest'
import { createLog } from '../../../core/log'
import { ApiClient } from '../../../services/ApiClient'
import type { ChatScreenModel } from '../ChatScreenModel'
import type { Connection } from '../connection/Connection'
import { sameId } from '../frames'
import type { Round } from './Round'

const log = createLog('LastWords')

/** What this part may ask of the home store. */
interface LastWordsHost {
  readonly model: ChatScreenModel
  readonly connection: Pick<Connection, 'getUserId'>
  readonly round: Pick<Round, 'restoreReply'>
}

const isWritten = (text: unknown): text is string => typeof text === 'string' && text.trim() !== ''

/** What the role said the last time, for the user to go on from there. */
export class LastWords {
  readonly #chat: LastWordsHost
  readonly #asking = new Latest()

  constructor(chat: LastWordsHost) {
    this.#chat = chat
  }

  /** Shows them, but never over what is shown already. */
  async restoreLastRoleMessage(): Promise<void> {
    const { model, connection, round } = this.#chat
    const userId = connection.getUserId()
    const roleId = model.currentRoleId
    if (!userId || !roleId) return
    const isStillMeant = () =>
      sameId(connection.getUserId(), userId) && sameId(model.currentRoleId, roleId) && !model.messageText
    const restored = this.#asking.run(
      async () => {
        const { data } = await ApiClient.doPostRequest<{ resultList?: { output?: unknown }[] }>(
          '/api/scc/infra/message/page',
          { userId, roleNo: String(roleId), pageNum: 1, pageSize: 5, tag: '聊天' },
        )
        return data?.resultList?.map(({ output }) => output).find(isWritten)
      },
      text => text && round.restoreReply(text),
      isStillMeant,
    )
    await restored.catch(error => log.warn('no last words', { error }))
  }

  end() {
    this.#asking.cancel()
  }
}
