import type { Id } from '../../core/ids'
import { ApiClient } from '../requests/ApiClient'
import type { normalizeChatPhoto } from './ChatPhotoService'
import type { parseHistoryPhotos } from './chatPhotoMessage'

/** A user's message and the role's reply, as stored by the server. */
export type ChatRound = Parameters<typeof parseHistoryPhotos>[0] & {
  /** Seconds, milliseconds, or a date as text. */
  createTime?: number | string
  input?: string
  output?: string
  /** 3 for a photo offered by the role. */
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

/** Loads a page of the chat between a user and a role, newest first. */
export async function fetchRounds({ roleId, ...query }: RoundsQuery) {
  const { data } = await ApiClient.query<{ resultList?: ChatRound[]; total?: number }>(
    '/api/scc/infra/message/page',
    { ...query, roleNo: String(roleId), tag: '聊天' },
  )
  return { rounds: data?.resultList ?? [], total: data?.total }
}
