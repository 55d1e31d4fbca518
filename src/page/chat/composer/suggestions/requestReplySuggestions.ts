import type { Id } from '../../../../core/ids'
import { MINUTE } from '../../../../core/time'
import { ApiClient } from '../../../../services/requests/ApiClient'

interface SuggestionContext {
  userId: Id
  roleId: Id
  /** The chat session's id. */
  conversationId: string
}

/** Requests replies to the role's last words. Rejects with an error text for the user. */
export async function requestReplySuggestions({
  userId,
  roleId,
  conversationId,
}: SuggestionContext): Promise<string[]> {
  if (!userId || !roleId || !conversationId.trim()) throw new Error('当前会话尚未就绪')
  const { data } = await ApiClient.query<{
    conversationId?: string
    suggestions?: { content?: string }[]
  }>(
    '/api/app/badge/chatReplySuggestion',
    { userId, roleId, conversationId, params_encrypt: true },
    { timeout: MINUTE },
  )
  if (data?.conversationId !== conversationId || !Array.isArray(data.suggestions))
    throw new Error('回复建议数据异常')
  const texts = data.suggestions.map(({ content }) => content)
  if (!texts.length || !isWritten(texts)) throw new Error('未获取到有效的回复建议')
  return texts
}

/** Whether all texts are non-empty strings. */
export const isWritten = (texts: unknown[]): texts is string[] =>
  texts.every(text => typeof text === 'string' && text.trim() !== '')
