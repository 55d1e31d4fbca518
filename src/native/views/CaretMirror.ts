interface Selection {
  start: number
  end: number
}

/** Milliseconds; for this long after the app has set a text, selection events from before may still arrive. */
const LATE_WORD = 400

/** Milliseconds; on a slow phone, changes by the user may arrive this late. */
const LATE_KEY = 2000

/** Returns which part of a text was replaced, and by what. */
function changeOf(before: string, after: string) {
  const most = Math.min(before.length, after.length)
  let start = 0
  while (start < most && before[start] === after[start]) start++
  let same = 0
  while (same < most - start && before.at(-1 - same) === after.at(-1 - same)) same++
  return { start, end: before.length - same, words: after.slice(start, after.length - same) }
}

function sizeOfChange(before: string, after: string): number {
  const { start, end, words } = changeOf(before, after)
  return end - start + words.length
}

/**
 * Text and caret of a native field. The field's events about them arrive a moment later, but text can only be inserted
 * at the right place if both are known at once.
 */
export class CaretMirror {
  /**
   * The field's last report, then what the app has set since. The field ignores a text that was set before the script
   * knew the latest key, so it may show any of them.
   */
  #texts: string[]
  /** Undefined until the field's first selection event; the caret is then at the end of the text. */
  #caret?: number
  /** Where the app has last put the caret; undefined after a text that it has set as a whole. */
  #place?: number
  #setAt = Number.NEGATIVE_INFINITY

  constructor(text: string) {
    this.#texts = [text]
  }

  get text(): string {
    return this.#texts.at(-1)!
  }

  /** Where inserted text goes: before the selection. */
  get caret(): number {
    return Math.min(this.#caret ?? this.text.length, this.text.length)
  }

  /**
   * Handles a change by the user; the selection event follows later. Returns the text that the field should have. That is
   * another one if the field has ignored what the app has set: it then contains both.
   */
  typed(text: string): string {
    const before = this.#continuedBy(text)
    const { text: own, caret } = this
    this.#texts = [text]
    if (before !== own) return this.#join(before, own, text)
    const added = text.length - own.length
    if (added) this.#caret = Math.min(caret + Math.max(0, added), text.length)
    this.#setAt = Number.NEGATIVE_INFINITY
    return text
  }

  /** Returns the text that the user has changed. */
  #continuedBy(text: string): string {
    const { text: own } = this
    if (performance.now() > this.#setAt + LATE_KEY) return own
    // After a text was removed, a whole word at once may be a new one that begins alike.
    const mayContinue = (old: string) =>
      old !== text && (old.length < own.length || sizeOfChange(old, text) === 1)
    return [...this.#texts.filter(mayContinue), own].reduce((best, one) =>
      sizeOfChange(one, text) <= sizeOfChange(best, text) ? one : best,
    )
  }

  /** Repeats in the app's own text what the user has changed in the one before. */
  #join(before: string, own: string, text: string): string {
    const app = changeOf(before, own)
    const user = changeOf(before, text)
    const isSamePlace = user.start <= app.end && user.end >= app.start
    const moved = user.start > app.end ? own.length - before.length : 0
    const start = isSamePlace ? (this.#place ?? own.length) : user.start + moved
    const end = isSamePlace ? start : user.end + moved
    const isNewLine = isSamePlace && this.#place === undefined && own && user.words
    const words = isNewLine ? `\n${user.words}` : user.words
    this.put(own.slice(0, start) + words + own.slice(end), start + words.length)
    return this.text
  }

  /** Handles the field's selection event. */
  moved({ start, end }: Selection) {
    if (performance.now() >= this.#setAt + LATE_WORD) this.#caret = Math.min(start, end)
  }

  /** Handles a change by the app. Without a caret the text is set as a whole. */
  put(text: string, caret?: number) {
    this.#texts.push(text)
    this.#caret = caret
    this.#place = caret
    this.#setAt = performance.now()
  }
}
