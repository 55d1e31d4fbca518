import { makeAutoObservable } from 'mobx'

/** Cuts a text to at most `length` UTF-16 units, without splitting a surrogate pair. */
export function cutTo(text: string, length: number): string {
  const cut = text.slice(0, length)
  return /[\uD800-\uDBFF]$/.test(cut) ? cut.slice(0, -1) : cut
}

/**
 * Maximum length of a text. Before the remote configuration has loaded, a longer text that the server already has is
 * allowed.
 */
export class TextLimit {
  readonly #usual: number
  /** From the remote configuration. */
  configured?: number = undefined
  stored = 0

  constructor(usual: number) {
    this.#usual = usual
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get length(): number {
    return this.configured ?? Math.max(this.#usual, this.stored)
  }

  /** Sets the limit from the remote configuration: a number, or digits. */
  configure(value: unknown) {
    const length = Number.parseInt(String(value), 10)
    if (length > 0) this.configured = length
  }

  /** Allows the length of a text that the server has stored. */
  allow(text: string) {
    this.stored = Math.max(this.stored, text.length)
  }

  cut = (text: string): string => cutTo(text, this.length)
}
