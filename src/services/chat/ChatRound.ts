import type { Id } from '../../core/ids'
import { ApiClient } from '../requests/ApiClient'
import type { normalizeChatPhoto } from './ChatPhotoService'
import type { parseHistoryPhotos } from './chatPhotoMessage'

/** What the user said and what the role answered, as the server keeps it. */
export type ChatRound = Parameters<typeof parseHistoryPhotos>[0] & {
  /** Seconds, milliseconds, or a date in words. */
  createTime?: number | string
  input?: string
  output?: string
  /** 3 for a photo that the role offers. */
  outputContentType?: number | string
  outputPhoto?: Parameters<typeof normalizeChatPhoto>[0]
}

interface RoundsQuery {
  userId: Id
  roleId: Id
  pageNum: number
  pageSize: number
  imageSizeType?: string
  messageType?: number
}

/** A page of what a user and a role have said to each other, the newest first. */
export async function askForRounds({ roleId, ...query }: RoundsQuery) {
  const { data } = await ApiClient.doPostRequest<{ resultList?: ChatRound[]; total?: number }>(
    '/api/scc/infra/message/page',
    { ...query, roleNo: String(roleId), tag: '聊天' },
  )
  return { rounds: data?.resultList ?? [], total: data?.total }
}
