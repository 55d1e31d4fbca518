/** What somebody does stands in brackets, of either script; an open one at the start is one already. */
const BRACKETS = /([(（][^)）]*[)）])/

interface Piece {
  text: string
  isAction: boolean
}

/** Tells what is said from what is done. */
export const piecesOf = (text: string): Piece[] =>
  text
    .split(BRACKETS)
    .filter(Boolean)
    .map(piece => ({ text: piece, isAction: /^[(（]/.test(piece) }))
