import { inTime } from '../../../core/inTime'
import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { askForRounds, type ChatRound } from '../../../services/chat/ChatRound'
import type { ReadyPhoto } from './PhotoTurn'

const log = createLog('findPhoto')

const LONGEST_SEARCH = 5 * SECOND

/**
 * Looks for a sent photo in the chat history, which names the files of photos: the server can't be asked about them by
 * id. Resolves with the photo's round; undefined if it isn't there, or if the history can't be loaded.
 */
export async function findPhoto({
  uploaded: { key, roleId, userId },
}: ReadyPhoto): Promise<ChatRound | undefined> {
  try {
    const asked = askForRounds({ userId, roleId, pageNum: 1, pageSize: 5 })
    const { rounds } = await inTime(asked, LONGEST_SEARCH, () => new Error('The history doesn’t come'))
    return rounds.find(({ inputMediaList }) => inputMediaList?.some(media => media?.key === key))
  } catch (error) {
    log.warn('nobody knows whether the photo has arrived', { error })
  }
}
