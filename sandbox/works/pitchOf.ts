/** Range of a voice's pitch in Hz. */
const LOWEST = 70
const HIGHEST = 320

/** Returns a voice's pitch in Hz from a 16-bit WAV file; undefined for other files and for silence. */
export function pitchOf(file: Uint8Array): number | undefined {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength)
  if (file.length < 48 || view.getUint32(0) !== 0x52494646 || view.getUint16(34, true) !== 16) return
  const channels = view.getUint16(22, true)
  const rate = view.getUint32(24, true)
  const count = Math.floor((file.length - 44) / (2 * channels))
  const at = (sample: number) => view.getInt16(44 + 2 * channels * sample, true) / 32768
  const pitches: number[] = []
  const window = Math.floor(rate / 20)
  // About 40 samples are enough.
  for (let start = 0; start + 2 * window < count; start += Math.max(window, Math.floor(count / 40))) {
    let [best, bestLag, power] = [0, 0, 0]
    for (let i = 0; i < window; i++) power += at(start + i) ** 2
    if (power / window < 0.0004) continue
    for (let lag = Math.floor(rate / HIGHEST); lag < rate / LOWEST && lag < window; lag++) {
      let likeness = 0
      for (let i = 0; i < window; i += 2) likeness += at(start + i) * at(start + i + lag)
      if (likeness > best) [best, bestLag] = [likeness, lag]
    }
    if (best > 0.3 * (power / 2)) pitches.push(rate / bestLag)
  }
  return pitches.sort((one, other) => one - other)[Math.floor(pitches.length / 2)]
}
