interface Selection {
  start: number
  end: number
}

/** After a text was put into the field, words about the caret before it may still be on their way. */
const LATE_WORD = 400

/**
 * What a native field shows and where its caret stands. The script hears of both a moment later, and has to know them
 * at once when it puts something into the text.
 */
export class CaretMirror {
  text: string
  /** None before the field's first word of it: whoever opens a text goes on at its end. */
  #caret?: number
  #deafUntil = 0

  constructor(text: string) {
    this.text = text
  }

  /** Where something put into the text goes: before what is selected. */
  get caret(): number {
    return Math.min(this.#caret ?? this.text.length, this.text.length)
  }

  /** The user changed the text; the word of the caret follows. */
  typed(text: string) {
    const added = text.length - this.text.length
    const caret = this.caret + Math.max(0, added)
    if (added) this.#caret = Math.min(caret, text.length)
    this.text = text
    this.#deafUntil = 0
  }

  /** The field tells what is selected. */
  moved({ start, end }: Selection) {
    if (performance.now() >= this.#deafUntil) this.#caret = Math.min(start, end)
  }

  /** The app changed text and caret. */
  put(text: string, caret: number) {
    this.text = text
    this.#caret = caret
    this.#deafUntil = performance.now() + LATE_WORD
  }
}
