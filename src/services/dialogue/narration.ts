/** Actions are written in brackets, ASCII or full-width. An unclosed bracket at the start counts, too. */
const BRACKETS = /([(（][^)）]*[)）])/
/** The last word, or the last character in scripts without spaces between words. */
const LAST_WORD = /(?=(?:\p{Lo}|[^\s\p{Lo}]+)[^\p{L}\s]*$)/u
/** Greatest number of characters that fit on one line of any phone: the last word isn't wrapped. */
const LONGEST = 16

function lastWordAt(text: string) {
  const words = text.trimEnd()
  const end = [...words].slice(-LONGEST).join('')
  return words.length - end.length + end.search(LAST_WORD)
}

interface Piece {
  text: string
  isAction: boolean
  /** The last word of a finished text. */
  isEnd: boolean
}

/** Splits a text into speech and actions. If `hasEnded`, the last word becomes a piece of its own. */
export function piecesOf(text: string, hasEnded = false): Piece[] {
  const pieces = text.split(BRACKETS).filter(Boolean)
  return pieces.flatMap((piece, index) => {
    const isAction = /^[(（]/.test(piece)
    if (!hasEnded || index < pieces.length - 1) return { text: piece, isAction, isEnd: false }
    const at = lastWordAt(piece)
    return [
      { text: piece.slice(0, at), isAction, isEnd: false },
      { text: piece.slice(at), isAction, isEnd: true },
    ].filter(({ text }) => text)
  })
}
