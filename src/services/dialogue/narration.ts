/** What somebody does stands in brackets, of either script; an open one at the start is one already. */
const BRACKETS = /([(（][^)）]*[)）])/
/** Or the last character, where no spaces part the words. */
const LAST_WORD = /(?=(?:\p{Lo}|[^\s\p{Lo}]{1,20})[^\p{L}\s]*\s*$)/u

interface Piece {
  text: string
  isAction: boolean
  /** The last word of a text that has ended. */
  isEnd: boolean
}

/** Tells what is said from what is done, and in a text that has ended the last word from the others. */
export function piecesOf(text: string, hasEnded = false): Piece[] {
  const pieces = text.split(BRACKETS).filter(Boolean)
  return pieces.flatMap((piece, index) => {
    const isAction = /^[(（]/.test(piece)
    if (!hasEnded || index < pieces.length - 1) return { text: piece, isAction, isEnd: false }
    const at = piece.search(LAST_WORD)
    return [
      { text: piece.slice(0, at), isAction, isEnd: false },
      { text: piece.slice(at), isAction, isEnd: true },
    ].filter(({ text }) => text)
  })
}
