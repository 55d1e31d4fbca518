import { Emitter } from '../src/core/Emitter'
import { createLog } from '../src/core/log'
import { MINUTE } from '../src/core/time'

const log = createLog('Sandbox')

/** As the phone says, too. */
const VALID_FOR = 15 * MINUTE
/** Whoever guesses needs a new code after so many. */
const TRIES = 5
/** Nobody gets a second code by text message within this time. */
const RESEND_AFTER = MINUTE

export interface Code {
  /** A phone number with its prefix, or an e-mail address. */
  to: string
  purpose: string
  code: string
  sentAt: number
}

/** The codes that real servers would send by text message or e-mail: here they show in the log and beside the phone. */
export class Codes {
  readonly events = new Emitter<{ changed: [] }>()
  #codes: Code[] = []
  /** How often something else was typed in a code's place. */
  readonly #misses = new WeakMap<Code, number>()

  /** Codes that are still good, the newest last. */
  get valid(): Code[] {
    return this.#codes.filter(({ sentAt }) => sentAt + VALID_FOR > Date.now())
  }

  /** True while a person is expected to look for the last code instead of asking for another. */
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

  /** What was typed is right once, and wrong until that was tried too often. */
  take(to: string, purpose: string, digits: string): 'right' | 'wrong' | 'spent' {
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
