import { beforeEach, expect, test, vi } from 'vitest'
import { MINUTE } from '../../core/time'
import type { ApiResponse } from '../requests/ApiResponse'
import { EmailCaptcha, isCaptchaCancelled } from './EmailCaptcha'

beforeEach(() => void vi.useFakeTimers())

const pageUrl = 'https://sorvik.example/auth/email-verification'
const wanted = { enabled: true, pageUrl, siteKey: 'site_key-1', action: 'email_code' }

const captchaFor = (config: unknown) =>
  new EmailCaptcha({
    api: { query: async <Data>() => ({ code: 0, data: config }) as ApiResponse<Data> },
    isGlobal: true,
    pages: [pageUrl],
    frameOrigin: 'https://frames.example',
  })

/** Returns the result as one word. */
const outcome = (verified: Promise<string | undefined>) =>
  verified.then(
    token => token ?? 'not needed',
    error => (isCaptchaCancelled(error) ? 'cancelled' : 'failed'),
  )

async function asked(captcha: EmailCaptcha) {
  const result = outcome(captcha.verify())
  await vi.advanceTimersByTimeAsync(0)
  const { requestId, uri } = captcha.snapshot!
  const say = (message: object, url = uri) =>
    captcha.onMessage({ data: JSON.stringify({ type: 'sorvik-email-captcha', requestId, ...message }), url })
  return { result, say, uri }
}

test.each([
  ['it is off', { enabled: false }, 'not needed'],
  ['no word of it', {}, 'failed'],
  ['"false" as text', { enabled: 'false' }, 'failed'],
  ['a page with a query', { ...wanted, pageUrl: `${pageUrl}?x` }, 'failed'],
  ['a page without encryption', { ...wanted, pageUrl: pageUrl.replace('https', 'http') }, 'failed'],
  ['no key', { ...wanted, siteKey: undefined }, 'failed'],
  ['a key that is too long', { ...wanted, siteKey: 'a'.repeat(129) }, 'failed'],
  ['a key with a dot', { ...wanted, siteKey: 'a.b' }, 'failed'],
  ['another purpose', { ...wanted, action: 'login' }, 'failed'],
])('what the server wants: %s', async (_case, config, word) => {
  const captcha = captchaFor(config)
  expect(await outcome(captcha.verify())).toBe(word)
  expect(captcha.snapshot).toBeNull()
})

test('only the page that was asked can answer, and in measure', async () => {
  const captcha = captchaFor(wanted)
  const { result, say, uri } = await asked(captcha)
  expect(uri).toMatch(/\?sitekey=site_key-1&requestId=\d+-\d+&lang=\w\w-\w\w$/)
  say({ status: 'success', token: 'other page' }, 'https://sorvik.example/else')
  say({ status: 'success', token: 'other site' }, 'https://sorvik.example.evil')
  say({ status: 'success', token: 'other question', requestId: '1' })
  say({ status: 'success', token: 'a'.repeat(2049) })
  say({ status: 'success', token: 'padded', padding: 'a'.repeat(4096) })
  say({ status: 'success' })
  say({ status: 'working' })
  captcha.fail('an older question')
  say({ status: 'success', token: 'right' })
  expect(await result).toBe('right')
  expect(captcha.snapshot).toBeNull()
})

test('an Android phone names only where the page is from', async () => {
  const { result, say } = await asked(captchaFor(wanted))
  say({ status: 'success', token: 'right' }, 'https://sorvik.example')
  await vi.advanceTimersByTimeAsync(2 * MINUTE)
  expect(await result).toBe('right')
})

test('every question ends: by the page, by the clock, by a newer one, by its owner', async () => {
  const captcha = captchaFor(wanted)
  const refused = await asked(captcha)
  refused.say({ status: 'expired' })
  expect(await refused.result).toBe('failed')
  const forgotten = await asked(captcha)
  await vi.advanceTimersByTimeAsync(2 * MINUTE)
  expect(await forgotten.result).toBe('failed')
  const first = await asked(captcha)
  const second = await asked(captcha)
  expect(await first.result).toBe('cancelled')
  expect(captcha.snapshot?.uri).toBe(second.uri)
  captcha.dispose()
  expect(await second.result).toBe('cancelled')
  expect(await outcome(captcha.verify())).toBe('cancelled')
})

test.each([
  [`${pageUrl}?a#b`, true, true],
  ['https://frames.example/x', true, false],
  ['https://frames.example/x', undefined, false],
  ['https://frames.example/x', false, true],
  ['https://frames.example.evil.example/x', false, false],
  ['https://frames.example@evil.example/x', false, false],
  ['about:srcdoc', false, true],
])('%s in the top frame (%s): %s', async (url, isTopFrame, isAllowed) => {
  const captcha = captchaFor(wanted)
  await asked(captcha)
  expect(captcha.allowNavigation({ url, isTopFrame })).toBe(isAllowed)
})
