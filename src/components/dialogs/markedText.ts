interface TextPart {
  text: string
  isMarked: boolean
}

/** Splits a text at the matches of a pattern. */
export function markedText(text = '', pattern?: RegExp | string): TextPart[] {
  const parts: TextPart[] = []
  const add = (part: string, isMarked: boolean) => part && parts.push({ text: part, isMarked })
  let end = 0
  for (const match of pattern ? text.matchAll(searchedEverywhere(pattern)) : []) {
    if (!match[0]) continue
    add(text.slice(end, match.index), false)
    add(match[0], true)
    end = match.index + match[0].length
  }
  add(text.slice(end), false)
  return parts.length ? parts : [{ text, isMarked: false }]
}

function searchedEverywhere(pattern: RegExp | string): RegExp {
  if (pattern instanceof RegExp) return new RegExp(pattern.source, `${pattern.flags.replace('g', '')}g`)
  return new RegExp(pattern, 'g')
}

/** Returns a pattern that matches any of the phrases literally; longer phrases take precedence. */
export function anyPhrase(phrases: readonly unknown[] = []): RegExp | undefined {
  const found = phrases.filter(phrase => typeof phrase === 'string' && phrase) as string[]
  if (!found.length) return
  const literal = (phrase: string) => phrase.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
  return new RegExp(
    found
      .sort((a, b) => b.length - a.length)
      .map(literal)
      .join('|'),
  )
}
