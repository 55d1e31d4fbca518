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
  told?: number = undefined
  taken = 0

  constructor(usual: number) {
    this.#usual = usual
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get length(): number {
    return this.told ?? Math.max(this.#usual, this.taken)
  }

  /** Sets the limit from the remote configuration: a number, or digits. */
  tell(value: unknown) {
    const length = Number.parseInt(String(value), 10)
    if (length > 0) this.told = length
  }

  /** Allows the length of a text that the server has stored. */
  take(text: string) {
    this.taken = Math.max(this.taken, text.length)
  }

  cut = (text: string): string => cutTo(text, this.length)
}
