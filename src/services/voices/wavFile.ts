const HEADER = 44

/** Returns the length of the file with so many samples, in bytes. */
export const wavLength = (samples: number) => HEADER + 2 * samples

/** Encodes samples as a WAV file: mono, 16 bits. */
export function wavFile(pieces: readonly Int16Array[], rate: number): Uint8Array<ArrayBuffer> {
  const file = new Uint8Array(wavLength(pieces.reduce((sum, { length }) => sum + length, 0)))
  const bytes = file.length - HEADER
  const view = new DataView(file.buffer)
  const word = (at: number, letters: string) => {
    for (let i = 0; i < 4; i++) view.setUint8(at + i, letters.charCodeAt(i))
  }
  word(0, 'RIFF')
  view.setUint32(4, 36 + bytes, true)
  word(8, 'WAVE')
  word(12, 'fmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true) // not compressed
  view.setUint16(22, 1, true) // channels
  view.setUint32(24, rate, true)
  view.setUint32(28, 2 * rate, true) // bytes per second
  view.setUint16(32, 2, true) // bytes per sample
  view.setUint16(34, 16, true)
  word(36, 'data')
  view.setUint32(40, bytes, true)
  let at = HEADER
  for (const piece of pieces) {
    file.set(new Uint8Array(piece.buffer, piece.byteOffset, piece.byteLength), at)
    at += piece.byteLength
  }
  return file
}
