const CLOSING = new Map([
  ['(', ')'],
  ['（', '）'],
])
const CLOSERS = new Set(CLOSING.values())

interface SpokenParts {
  leading: string
  voice: string
  trailing: string
}

/** Start and end of each outermost pair of brackets; undefined if the brackets don't match. */
function bracketGroups(text: string): [start: number, end: number][] | undefined {
  const groups: [number, number][] = []
  const open: string[] = []
  let start = 0
  for (let at = 0; at < text.length; at++) {
    const character = text[at]!
    const closing = CLOSING.get(character)
    if (closing) {
      if (!open.length) start = at
      open.push(closing)
    } else if (CLOSERS.has(character)) {
      if (open.pop() !== character) return
      if (!open.length) groups.push([start, at + 1])
    }
  }
  return open.length ? undefined : groups
}

/**
 * Splits off narration in brackets, such as "(waves)", before and after the spoken words: it has no voice. Brackets
 * between the words stay with them, and so does everything if the brackets don't match.
 */
export function splitNarration(text: string): SpokenParts {
  const groups = bracketGroups(text)
  const isBlank = (from: number, to: number) => !text.slice(from, to).trim()
  if (!groups?.length) return { leading: '', voice: text, trailing: '' }
  let from = 0
  while (groups[0] && isBlank(from, groups[0][0])) from = groups.shift()![1]
  let to = text.length
  while (groups.length && isBlank(groups.at(-1)![1], to)) to = groups.pop()![0]
  if (isBlank(from, to)) return { leading: text, voice: '', trailing: '' }
  return { leading: text.slice(0, from), voice: text.slice(from, to), trailing: text.slice(to) }
}
