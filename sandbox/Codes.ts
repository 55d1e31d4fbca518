import { Emitter } from '../src/core/Emitter'
import { createLog } from '../src/core/log'
import { MINUTE } from '../src/core/time'

const log = createLog('Sandbox')

/** The app shows the same duration. */
const VALID_FOR = 15 * MINUTE
/** Wrong attempts after which a code expires. */
const TRIES = 5
/** Minimum time between two text messages to the same number. */
const RESEND_AFTER = MINUTE

export interface Code {
  /** A phone number with its prefix, or an e-mail address. */
  to: string
  purpose: string
  code: string
  sentAt: number
}

/** Verification codes. They aren't sent: the log and the page beside the simulated phone show them. */
export class Codes {
  readonly events = new Emitter<{ changed: [] }>()
  #codes: Code[] = []
  /** Number of wrong attempts. */
  readonly #misses = new WeakMap<Code, number>()

  /** Codes that haven't expired, the newest last. */
  get valid(): Code[] {
    return this.#codes.filter(({ sentAt }) => sentAt + VALID_FOR > Date.now())
  }

  /** True until another code may be requested. */
  isFresh = (to: string, purpose: string): boolean =>
    this.valid.some(
      code => code.to === to && code.purpose === purpose && code.sentAt + RESEND_AFTER > Date.now(),
    )

  send(to: string, purpose: string): void {
    const digits = String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1_000_000).padStart(6, '0')
    const code = { to, purpose, code: digits, sentAt: Date.now() }
    this.#codes = [...this.valid.filter(old => old.to !== to || old.purpose !== purpose), code]
    log.info(`verification code: ${digits}`, { to: to.replace(/^(.).*(?=.{4}$)/, '$1…'), purpose })
    this.events.emit('changed')
  }

  /**
   * Checks a code and removes it if it is right. After too many wrong attempts it is removed, too, and the result is
   * `spent`.
   */
  check(to: string, purpose: string, digits: string): 'right' | 'wrong' | 'spent' {
    const sent = this.valid.find(code => code.to === to && code.purpose === purpose)
    if (!sent) return 'wrong'
    const misses = (this.#misses.get(sent) ?? 0) + 1
    const isRight = sent.code === digits
    if (!isRight && misses < TRIES) {
      this.#misses.set(sent, misses)
      return 'wrong'
    }
    this.#codes = this.#codes.filter(code => code !== sent)
    this.events.emit('changed')
    return isRight ? 'right' : 'spent'
  }
}
