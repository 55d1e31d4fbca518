import { makeAutoObservable } from 'mobx'

/** The longest text of so many characters that cuts none in two. */
export function cutTo(text: string, length: number): string {
  const cut = text.slice(0, length)
  return /[\uD800-\uDBFF]$/.test(cut) ? cut.slice(0, -1) : cut
}

/** How long a text may be. Until the server has said so, what it has taken before isn't too long either. */
export class TextLimit {
  readonly #usual: number
  /** By the server. */
  told?: number = undefined
  taken = 0

  constructor(usual: number) {
    this.#usual = usual
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get length(): number {
    return this.told ?? Math.max(this.#usual, this.taken)
  }

  /** Remote configuration: a number or digits. */
  tell(value: unknown) {
    const length = Number.parseInt(String(value), 10)
    if (length > 0) this.told = length
  }

  /** The server has this text. */
  take(text: string) {
    this.taken = Math.max(this.taken, text.length)
  }

  cut = (text: string): string => cutTo(text, this.length)
}
