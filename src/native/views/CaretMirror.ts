interface Selection {
  start: number
  end: number
}

/** Milliseconds; for this long after the app has set a text, selection events from before may still arrive. */
const LATE_WORD = 400

/**
 * Text and caret of a native field. The field's events about them arrive a moment later, but text can only be inserted
 * at the right place if both are known at once.
 */
export class CaretMirror {
  text: string
  /** Undefined until the field's first selection event; the caret is then at the end of the text. */
  #caret?: number
  #deafUntil = 0

  constructor(text: string) {
    this.text = text
  }

  /** Where inserted text goes: before the selection. */
  get caret(): number {
    return Math.min(this.#caret ?? this.text.length, this.text.length)
  }

  /** Handles a change of the text by the user. The selection event follows later. */
  typed(text: string) {
    const added = text.length - this.text.length
    const caret = this.caret + Math.max(0, added)
    if (added) this.#caret = Math.min(caret, text.length)
    this.text = text
    this.#deafUntil = 0
  }

  /** Handles the field's selection event. */
  moved({ start, end }: Selection) {
    if (performance.now() >= this.#deafUntil) this.#caret = Math.min(start, end)
  }

  /** Handles a change of text and caret by the app. */
  put(text: string, caret: number) {
    this.text = text
    this.#caret = caret
    this.#deafUntil = performance.now() + LATE_WORD
  }
}
