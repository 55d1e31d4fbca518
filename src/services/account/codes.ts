import { ApiClient } from '../requests/ApiClient'

/** Where a verification code goes, and what for. */
interface CodeOrder {
  emailOrMobile: string
  authType: 'email' | 'mobile'
  sendType: string
  /** Proof of the present address, for who changes to another one. */
  verificationToken?: string
}

async function post<Answer extends object>(path: string, fields: object, signal?: AbortSignal) {
  const params = { ...fields, params_encrypt: true }
  const { data } = await ApiClient.doPostRequest<Answer>(path, params, undefined, signal)
  return data ?? ({} as Answer)
}

/** Resolves with whether a code is on its way. */
export async function sendCode(
  order: CodeOrder & { turnstileToken?: string },
  signal?: AbortSignal,
): Promise<boolean> {
  const { success } = await post<{ success?: unknown }>('/api/user/sendCode', order, signal)
  return Boolean(success)
}

/** Resolves with what the right code brings: a login, or the proof that was asked for. Any other code is refused. */
export const checkCode = <Answer extends object>(
  order: CodeOrder & { code: string; toySn?: string; guestUserId?: number | string; inviteCode?: string },
  signal?: AbortSignal,
): Promise<Answer> => post<Answer>('/api/user/checkCode', order, signal)
