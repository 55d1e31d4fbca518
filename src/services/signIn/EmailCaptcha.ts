import { makeAutoObservable } from 'mobx'
import { MarketConfig } from '../../config/MarketConfig'
import { settings } from '../../config/settings'
import { isRecord } from '../../core/isRecord'
import { LatestTask } from '../../core/LatestTask'
import { parseJson } from '../../core/parseJson'
import { Scope } from '../../core/Scope'
import { MINUTE } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { getLocale } from '../../i18n/SourceTextI18n'
import type { PageMessage } from '../../native/views/WebView'
import { ApiClient } from '../requests/ApiClient'

const GIVE_UP_AFTER = 2 * MINUTE
const LONGEST_MESSAGE = 4096
const LONGEST_TOKEN = 2048

/** The captcha page to show. */
export interface CaptchaChallenge {
  requestId: string
  pageUrl: string
  /** `pageUrl` with its parameters. */
  uri: string
}

interface CaptchaDeps {
  api: Pick<typeof ApiClient, 'query'>
  isGlobal: boolean
  /** Allowed captcha pages. */
  pages: readonly string[]
  /** Origin of the captcha provider's frames inside the page. */
  frameOrigin: string
}

/** The user closed the captcha, or a newer request replaced it. No message is shown. */
class CaptchaCancelled extends Error {
  readonly code = 'EMAIL_CAPTCHA_CANCELLED'
}
export const isCaptchaCancelled = (error: unknown): boolean => error instanceof CaptchaCancelled

const failed = () => new Error(t('emailCaptcha.text.security_verification_failed_please_try'))
const withoutQuery = (url: string) => url.split(/[?#]/, 1)[0]!
const originOf = (url: string) => url.match(/^https?:\/\/[^/?#]*/)?.[0]

/**
 * Parses a message of the captcha page. Undefined if it comes from another page, belongs to another challenge, or is
 * longer than `longest` characters.
 */
export function readMessage(
  { data, url }: PageMessage,
  { pageUrl, requestId }: CaptchaChallenge,
  type: string,
  longest: number,
): Record<string, unknown> | undefined {
  // iOS reports the page's full address, Android only its origin.
  const isItsPage = withoutQuery(url) === pageUrl || url === originOf(pageUrl)
  if (data.length > longest || !isItsPage) return
  const words = parseJson(data)
  return isRecord(words) && words.type === type && words.requestId === requestId ? words : undefined
}

/** Makes request ids unique within a run of the app. */
let count = 0

/** The captcha that the server may require before it sends a code by e-mail. Each form has its own instance. */
export class EmailCaptcha {
  readonly #deps: CaptchaDeps
  readonly #asking = new LatestTask()
  #isDisposed = false
  #answer: (token: string | Error) => void = () => {}

  /** The challenge on screen. */
  snapshot: CaptchaChallenge | null = null

  constructor(deps: Partial<CaptchaDeps> = {}) {
    this.#deps = {
      api: ApiClient,
      isGlobal: MarketConfig.isGlobal,
      pages: settings.emailCaptcha.pages,
      frameOrigin: settings.emailCaptcha.frameOrigin,
      ...deps,
    }
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /**
   * Resolves with the token for the request for a code, or with undefined if none is required. Cancels an earlier call.
   */
  async verify(): Promise<string | undefined> {
    if (!this.#deps.isGlobal) return
    if (this.#isDisposed) throw new CaptchaCancelled()
    let token: string | undefined
    const isDone = await this.#asking.run(
      async (signal, wait) => {
        const { data } = await wait(
          this.#deps.api.query('/api/user/emailCaptcha/config', { params_encrypt: true }),
        )
        const challenge = this.#challengeOf(data)
        return challenge && this.#ask(challenge, signal)
      },
      answer => {
        token = answer
      },
    )
    if (!isDone) throw new CaptchaCancelled()
    return token
  }

  cancel() {
    this.#asking.cancel()
  }

  dispose() {
    this.#isDisposed = true
    this.cancel()
  }

  onMessage(message: PageMessage) {
    const words =
      this.snapshot && readMessage(message, this.snapshot, 'sorvik-email-captcha', LONGEST_MESSAGE)
    if (!words) return
    const { status, token } = words
    if (status === 'error' || status === 'expired') this.fail()
    if (status === 'success' && typeof token === 'string' && token && token.length <= LONGEST_TOKEN)
      this.#answer(token)
  }

  /** The page itself must not navigate; frames inside it may load the provider's content. */
  allowNavigation({ url = '', isTopFrame = true }: { url?: string; isTopFrame?: boolean }): boolean {
    if (this.snapshot && withoutQuery(url) === this.snapshot.pageUrl) return true
    if (isTopFrame) return false
    return url === 'about:blank' || url === 'about:srcdoc' || originOf(url) === this.#deps.frameOrigin
  }

  /** Called when the page fails to load or reports an error. Ids of earlier challenges are ignored. */
  fail(requestId = this.snapshot?.requestId) {
    if (requestId === this.snapshot?.requestId) this.#answer(failed())
  }

  show(snapshot: CaptchaChallenge | null) {
    this.snapshot = snapshot
  }

  #challengeOf(config: unknown): CaptchaChallenge | undefined {
    if (!isRecord(config) || typeof config.enabled !== 'boolean') throw failed()
    if (!config.enabled) return
    const { pageUrl, siteKey, action } = config
    const isPage = typeof pageUrl === 'string' && this.#deps.pages.includes(pageUrl)
    const isKey = typeof siteKey === 'string' && /^[\w-]{1,128}$/.test(siteKey)
    if (!isPage || !isKey || action !== 'email_code') throw failed()
    const requestId = `${Date.now()}-${++count}`
    const uri = `${pageUrl}?sitekey=${siteKey}&requestId=${requestId}&lang=${encodeURIComponent(getLocale())}`
    return { requestId, pageUrl, uri }
  }

  async #ask(challenge: CaptchaChallenge, signal: AbortSignal): Promise<string> {
    const scope = new Scope()
    try {
      return await new Promise<string>((resolve, reject) => {
        this.#answer = answer => (typeof answer === 'string' ? resolve(answer) : reject(answer))
        const cancel = () => reject(new CaptchaCancelled())
        signal.addEventListener('abort', cancel)
        scope.own(() => signal.removeEventListener('abort', cancel))
        scope.after(GIVE_UP_AFTER, () => this.fail())
        this.show(challenge)
      })
    } finally {
      scope.end()
      // A newer challenge may have replaced this one.
      if (this.snapshot?.requestId === challenge.requestId) this.show(null)
    }
  }
}
