/** Target loudness and highest peak, so that all roles are equally loud and nothing clips. */
const LOUDNESS = 0.11
const PEAK = 0.89
/** Seconds of silence before and after a sentence. */
const BEFORE = 0.06
const AFTER = 0.22

/** Trims the silence around a sentence and normalises its loudness. */
export function level(sound: Float32Array, rate: number): Float32Array {
  const step = Math.round(rate * 0.02)
  const loudness: number[] = []
  for (let i = 0; i + step <= sound.length; i += step) {
    let sum = 0
    for (let j = i; j < i + step; j++) sum += sound[j]! ** 2
    loudness.push(Math.sqrt(sum / step))
  }
  const loudest = Math.max(...loudness)
  const isHeard = (value: number) => value > loudest * 0.03
  const first = Math.max(0, loudness.findIndex(isHeard) * step - BEFORE * rate)
  const last = Math.min(sound.length, (loudness.findLastIndex(isHeard) + 1) * step + AFTER * rate)
  const words = loudness.filter(value => value > loudest * 0.2)
  const mean = Math.sqrt(words.reduce((sum, value) => sum + value ** 2, 0) / words.length)
  const gain = LOUDNESS / mean
  return Float32Array.from(sound.subarray(first, last), value => {
    const loud = value * gain
    // Compresses rare peaks.
    return Math.abs(loud) < 0.6
      ? loud
      : Math.sign(loud) * (0.6 + (PEAK - 0.6) * Math.tanh((Math.abs(loud) - 0.6) / (PEAK - 0.6)))
  })
}
