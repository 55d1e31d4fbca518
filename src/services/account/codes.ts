import { ApiClient } from '../requests/ApiClient'
import { failureOf, NoAnswer } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'
import { verifyOnFailure } from '../requests/verifyOnFailure'
import { normalizeEmail } from '../signIn/emailAddress'
import { CommonUtil } from '../values/CommonUtil'
import { fetchUser } from './fetchUser'

/** Recipient and purpose of a verification code. */
interface CodeOrder {
  emailOrMobile: string
  authType: 'email' | 'mobile'
  sendType: string
  /** Proves that the user owns the current address; needed to change it. */
  verificationToken?: string
}

const ask = <Answer extends object>(path: string, fields: object, signal?: AbortSignal) =>
  ApiClient.mutate<Answer>(path, { ...fields, params_encrypt: true }, { signal })

async function post<Answer extends object>(path: string, fields: object, signal?: AbortSignal) {
  const { data } = await ask<Answer>(path, fields, signal)
  return data ?? ({} as Answer)
}

/** Resolves with true if the server has sent a code. */
export async function sendCode(
  order: CodeOrder & { turnstileToken?: string },
  signal?: AbortSignal,
): Promise<boolean> {
  const { success } = await post<{ success?: unknown }>('/api/user/sendCode', order, signal)
  return Boolean(success)
}

/** After a lost response the code may be used up: the server then refuses it, and only a new one helps. */
export const isCodeLost = (error: unknown): boolean => error instanceof NoAnswer && error.loss !== 'offline'

/** Resolves with what a correct code yields: a login or a verification token. Rejects for a wrong code. */
export const checkCode = <Answer extends object>(
  order: CodeOrder & { code: string; toySn?: string; guestUserId?: number | string; inviteCode?: string },
  signal?: AbortSignal,
): Promise<Answer> =>
  post<Answer>('/api/user/checkCode', order, signal).catch(error => {
    // Says that the request failed, instead of "unknown error".
    throw isCodeLost(error) && !error.hasWords ? new NoAnswer(undefined, { cause: error }) : error
  })

/**
 * Verifies the account's phone number. Unlike for a login, the reply code 200 is a refusal here; only 0 is a success.
 */
export async function proveMobile(order: CodeOrder & { code: string }): Promise<object> {
  const reply = await ask('/api/user/checkCode', order)
  if (reply.code !== ResponseCode.Ok) throw failureOf(reply)
  return reply.data ?? {}
}

/** Verifies a new address or number, which changes the account at once. */
export async function changeContact(order: CodeOrder & { code: string }): Promise<object> {
  const { emailOrMobile, authType } = order
  const isChanged = async () => {
    const { email, mobile } = await fetchUser()
    return authType === 'email'
      ? normalizeEmail(String(email ?? '')) === emailOrMobile
      : CommonUtil.formatMobile(mobile) === CommonUtil.formatMobile(emailOrMobile)
  }
  const request = (authType === 'mobile' ? proveMobile : checkCode)(order)
  return (await verifyOnFailure(request, isChanged, emailOrMobile)) ?? {}
}
