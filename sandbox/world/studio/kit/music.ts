import { dice } from './scenery'

const SAMPLE_RATE = 48_000
/** Seconds. Notes last longer than a beat, so they overlap as in a music box. */
const BEAT = 0.5
const RINGS = 2.4
/** Pentatonic scale in semitones: its notes go together in any order. */
const SCALE = [0, 2, 4, 7, 9, 12, 14, 16]
const CHORDS = [0, -3, -7, -5]

/** Returns a quiet tune as samples; each seed has its own. */
export async function musicBox(seed: number, seconds: number): Promise<number[]> {
  const room = new OfflineAudioContext(1, seconds * SAMPLE_RATE, SAMPLE_RATE)
  const roll = dice(seed)
  const base = 330 * 2 ** (Math.floor(roll(0, 5)) / 12)
  const play = (at: number, halfTones: number, loudness: number, rings = RINGS) => {
    for (const [overtone, share] of [
      [1, 1],
      [3.01, 0.18],
      [5.04, 0.06],
    ] as const) {
      const tone = new OscillatorNode(room, { frequency: base * 2 ** (halfTones / 12) * overtone })
      const volume = new GainNode(room, { gain: 0 })
      volume.gain.setValueAtTime(0.0001, at)
      volume.gain.exponentialRampToValueAtTime(loudness * share, at + 0.008)
      volume.gain.exponentialRampToValueAtTime(0.0001, at + rings / overtone)
      tone.connect(volume).connect(room.destination)
      tone.start(at)
      tone.stop(at + rings)
    }
  }
  const phrase = Array.from({ length: 16 }, () => (roll() < 0.72 ? Math.floor(roll(0, SCALE.length)) : -1))
  // No new notes near the end, so that the last ones can fade.
  for (let beat = 0; beat * BEAT < seconds - RINGS; beat++) {
    const chord = CHORDS[Math.floor(beat / 8) % CHORDS.length]!
    if (beat % 8 === 0) play(beat * BEAT, chord - 12, 0.16, 5)
    if (beat % 8 === 4) play(beat * BEAT, chord - 5, 0.08, 4)
    const step = phrase[(beat + (beat % 64 >= 48 ? 3 : 0)) % phrase.length]!
    if (step >= 0) play(beat * BEAT + roll(0, 0.02), SCALE[step]!, 0.1 + roll(0, 0.05))
  }
  const sound = (await room.startRendering()).getChannelData(0)
  return Array.from(sound, value => Math.round(32_000 * Math.max(-1, Math.min(1, value))))
}
