import { ApiClient } from '../requests/ApiClient'
import { failureOf, NoAnswer } from '../requests/ApiResponse'
import { ResponseCode } from '../requests/ResponseCode'
import { normalizeEmail } from '../signIn/emailAddress'
import { CommonUtil } from '../values/CommonUtil'
import { askForUser } from './askForUser'

/** Where a verification code goes, and what for. */
interface CodeOrder {
  emailOrMobile: string
  authType: 'email' | 'mobile'
  sendType: string
  /** Proof of the present address, for who changes to another one. */
  verificationToken?: string
}

const ask = <Answer extends object>(path: string, fields: object, signal?: AbortSignal) =>
  ApiClient.doPostRequest<Answer>(path, { ...fields, params_encrypt: true }, undefined, signal)

async function post<Answer extends object>(path: string, fields: object, signal?: AbortSignal) {
  const { data } = await ask<Answer>(path, fields, signal)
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

/** Proves the account's own mobile number. Here the reply code 200 isn't a yes, unlike for a login: only 0 is. */
export async function proveMobile(order: CodeOrder & { code: string }): Promise<object> {
  const reply = await ask('/api/user/checkCode', order)
  if (reply.code !== ResponseCode.Ok) throw failureOf(reply)
  return reply.data ?? {}
}

/**
 * The same for a new address or number, which the account has as soon as its code was right. When that answer is lost, the
 * account itself tells.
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
