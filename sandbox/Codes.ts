import { Emitter } from '../src/core/Emitter'
import { createLog } from '../src/core/log'
import { MINUTE } from '../src/core/time'

const log = createLog('Sandbox')

const VALID_FOR = 10 * MINUTE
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
  readonly events = new Emitter<{ sent: [code: Code] }>()
  #codes: Code[] = []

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
    this.events.emit('sent', code)
  }

  /** True once for the right code. */
  take(to: string, purpose: string, digits: string): boolean {
    const found = this.valid.find(code => code.to === to && code.purpose === purpose && code.code === digits)
    if (found) this.#codes = this.#codes.filter(code => code !== found)
    return found !== undefined
  }
}
