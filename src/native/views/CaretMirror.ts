interface Selection {
  start: number
  end: number
}

interface SetText {
  text: string
  /** When the app has set it; events of the field have times by the same clock. */
  at: number
}

/** Milliseconds until a text that the app has set is in the field, even on a slow phone. */
const ARRIVAL = 200

/**
 * Returns which part of a text was replaced, and by what. If it could be several parts, as from "aa" to "a", returns the
 * last one, or the first one with `isFirst`.
 */
function changeOf(before: string, after: string, isFirst = false) {
  const most = Math.min(before.length, after.length)
  let start = 0
  let same = 0
  const compareEnds = () => {
    while (same < most - start && before.at(-1 - same) === after.at(-1 - same)) same++
  }
  if (isFirst) compareEnds()
  while (start < most - same && before[start] === after[start]) start++
  compareEnds()
  return { start, end: before.length - same, words: after.slice(start, after.length - same) }
}

function sizeOfChange(before: string, after: string): number {
  const { start, end, words } = changeOf(before, after)
  return end - start + words.length
}

const reported = (text: string): SetText => ({ text, at: Number.NEGATIVE_INFINITY })

/**
 * Text and caret of a native field. The field's events about them arrive a moment later, but text can only be inserted
 * at the right place if both are known at once.
 */
export class CaretMirror {
  /**
   * The field's last report, then what the app has set since. The field ignores a text that was set before the script
   * knew the latest key, so it may show any of them.
   */
  #texts: SetText[]
  /** Undefined until the field's first selection event; the caret is then at the end of the text. */
  #caret?: number
  /** Where the app has last put the caret; undefined after a text that it has set as a whole. */
  #place?: number

  constructor(text: string) {
    this.#texts = [reported(text)]
  }

  get text(): string {
    return this.#texts.at(-1)!.text
  }

  /** Where inserted text goes: before the selection. */
  get caret(): number {
    return Math.min(this.#caret ?? this.text.length, this.text.length)
  }

  /**
   * Handles a change by the user; the selection event follows later. Returns the text that the field should have. That is
   * another one if the user made the change before the field had what the app has set: it then contains both.
   *
   * @param at when the user made the change: on a slow phone the script hears of it seconds later
   */
  typed(text: string, at: number): string {
    const before = this.#shownAt(at, text)
    const { text: own, caret } = this
    this.#texts = [reported(text)]
    if (before !== own) return this.#join(before, own, text)
    const added = text.length - own.length
    if (added) this.#caret = Math.min(caret + Math.max(0, added), text.length)
    return text
  }

  /**
   * Returns what the field showed before a change. While a text is on its way, that may still be the one before: then the
   * smaller change counts. One of size 0 is none.
   */
  #shownAt(time: number, changed: string): string {
    const arrived = this.#texts.findLastIndex(({ at }) => at + ARRIVAL < time)
    const possible = this.#texts.slice(arrived).flatMap(({ text, at }) => (at <= time ? text : []))
    const size = (text: string) => sizeOfChange(text, changed) || Number.POSITIVE_INFINITY
    return possible.reduce((best, text) => (size(text) <= size(best) ? text : best))
  }

  /** Repeats in the app's own text what the user has changed in the one before. */
  #join(before: string, own: string, text: string): string {
    // Texts set as a whole change in front: sent words are removed there, and others come back.
    const app = changeOf(before, own, this.#place === undefined)
    const user = changeOf(before, text)
    // What replaces the letters right behind the app's change doesn't belong to it: an input method completes a word so.
    const isBehind = user.start === app.end && user.end > user.start
    const isSamePlace = !isBehind && user.start <= app.end && user.end >= app.start
    const moved = user.start >= app.end ? own.length - before.length : 0
    const start = isSamePlace ? (this.#place ?? own.length) : user.start + moved
    const end = isSamePlace ? start : user.end + moved
    const isNewLine = isSamePlace && this.#place === undefined && own && user.words
    const words = isNewLine ? `\n${user.words}` : user.words
    this.put(own.slice(0, start) + words + own.slice(end), start + words.length)
    return this.text
  }

  /** Handles the field's selection event, unless it is from before the app has set the text. */
  moved({ start, end }: Selection, at: number) {
    if (at > this.#texts.at(-1)!.at + ARRIVAL) this.#caret = Math.min(start, end)
  }

  /** Handles a change by the app. Without a caret the text is set as a whole. */
  put(text: string, caret?: number) {
    this.#texts.push({ text, at: performance.now() })
    this.#caret = caret
    this.#place = caret
  }
}
