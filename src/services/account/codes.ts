import { ApiClient } from '../requests/ApiClient'
import { failureOf, NoAnswer } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'
import { normalizeEmail } from '../signIn/emailAddress'
import { CommonUtil } from '../values/CommonUtil'
import { askForUser } from './askForUser'

/** Recipient and purpose of a verification code. */
interface CodeOrder {
  emailOrMobile: string
  authType: 'email' | 'mobile'
  sendType: string
  /** Proves that the user owns the current address; needed to change it. */
  verificationToken?: string
}

const ask = <Answer extends object>(path: string, fields: object, signal?: AbortSignal) =>
  ApiClient.doPostRequest<Answer>(path, { ...fields, params_encrypt: true }, undefined, signal)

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

/** Resolves with what a correct code yields: a login or a verification token. Rejects for a wrong code. */
export const checkCode = <Answer extends object>(
  order: CodeOrder & { code: string; toySn?: string; guestUserId?: number | string; inviteCode?: string },
  signal?: AbortSignal,
): Promise<Answer> => post<Answer>('/api/user/checkCode', order, signal)

/**
 * Verifies the account's phone number. Unlike for a login, the reply code 200 is a refusal here; only 0 is a success.
 */
export async function proveMobile(order: CodeOrder & { code: string }): Promise<object> {
  const reply = await ask('/api/user/checkCode', order)
  if (reply.code !== ResponseCode.Ok) throw failureOf(reply)
  return reply.data ?? {}
}

/**
 * Verifies a new address or number, which changes the account at once. If the answer is lost, the user's record tells
 * whether the change took effect.
 */
export async function changeContact(order: CodeOrder & { code: string }): Promise<object> {
  try {
    return await (order.authType === 'mobile' ? proveMobile : checkCode)(order)
  } catch (error) {
    if (!(error instanceof NoAnswer)) throw error
    const user = await askForUser(true)
    const isChanged =
      order.authType === 'email'
        ? normalizeEmail(String(user?.email ?? '')) === order.emailOrMobile
        : CommonUtil.formatMobile(user?.mobile) === CommonUtil.formatMobile(order.emailOrMobile)
    if (!isChanged) throw error
    return {}
  }
}
