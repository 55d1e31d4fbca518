interface Voice {
  rate: 16_000 | 48_000
  /**
   * The synthesiser: festival, or a voice of flite. `settings` change the pitch but not the vowels, so words stay
   * clear; `rms` and `awb` ignore them.
   */
  en: { by: 'festival' | 'slt' | 'rms' | 'awb' | 'kal16'; settings?: Record<string, number>; effects: string }
  /** An espeak-ng variant with its pitch (0 to 99), pace in words per minute, and range of the tones. */
  zh: { variant: string; pitch: number; pace: number; tones?: `${number}%`; effects: string }
}

const ROOM = 'reverb 12 40 30 100 0 -4'

/** A very short echo sounds metallic. A louder one would blur the tones of Chinese. */
const METAL = 'echo 0.8 0.8 7 0.2 echo 0.8 0.8 11 0.15'

/** By the role's media folder. */
export const VOICES: Record<string, Voice> = {
  fox: {
    rate: 48_000,
    en: { by: 'festival', effects: `pitch 90 tempo -s 0.97 treble -2 bass +2 ${ROOM}` },
    zh: { variant: 'f2', pitch: 62, pace: 205, effects: `treble -4 4000 bass +3 ${ROOM}` },
  },
  robot: {
    rate: 16_000,
    en: {
      by: 'kal16',
      settings: { int_f0_target_mean: 215, int_f0_target_stddev: 18, duration_stretch: 1.25 },
      effects: `speed 1.08 bass -4 300 equalizer 2400 0.7q 4 ${METAL}`,
    },
    zh: {
      variant: 'f5',
      pitch: 72,
      pace: 200,
      tones: '200%',
      effects: `highpass 90 treble -6 5000 ${METAL}`,
    },
  },
  owl: {
    rate: 16_000,
    en: { by: 'rms', effects: `pitch -70 tempo -s 0.94 bass +2 ${ROOM}` },
    zh: { variant: 'm3', pitch: 34, pace: 188, effects: `treble -4 3500 bass +4 ${ROOM}` },
  },
  cat: {
    rate: 16_000,
    en: { by: 'awb', effects: 'pitch -50 tempo -s 0.97 bass +3 treble -2' },
    zh: { variant: 'm1', pitch: 42, pace: 196, effects: 'pitch -60 treble -4 3500 bass +4' },
  },
  dragon: {
    rate: 16_000,
    en: { by: 'rms', effects: 'pitch 430 tempo -s 1.08 bass -2' },
    zh: { variant: 'f5', pitch: 30, pace: 222, tones: '200%', effects: 'highpass 70 treble -6 5000' },
  },
  girl: {
    rate: 16_000,
    en: {
      by: 'slt',
      settings: { int_f0_target_mean: 182, duration_stretch: 1.06 },
      effects: `bass -6 300 equalizer 2400 0.7q 7 ${ROOM}`,
    },
    zh: { variant: 'f3', pitch: 54, pace: 194, effects: `treble -4 4000 bass +3 reverb 22 40 45 100 0 -3` },
  },
  // Voices that users can give to their roles.
  'newcomer-calm': {
    rate: 16_000,
    en: {
      by: 'slt',
      settings: { int_f0_target_mean: 168, duration_stretch: 1.1 },
      effects: `bass -3 300 treble -2 ${ROOM}`,
    },
    zh: { variant: 'f2', pitch: 48, pace: 188, effects: `treble -4 4000 bass +3 ${ROOM}` },
  },
  'newcomer-bright': {
    rate: 16_000,
    en: {
      by: 'slt',
      settings: { int_f0_target_mean: 228, duration_stretch: 0.98 },
      effects: 'bass -6 300 equalizer 2600 0.7q 4',
    },
    zh: { variant: 'f4', pitch: 66, pace: 212, effects: 'treble -3 5000' },
  },
  'newcomer-deep': {
    rate: 16_000,
    en: { by: 'rms', effects: `pitch -150 tempo -s 0.96 bass +3 ${ROOM}` },
    zh: { variant: 'm3', pitch: 24, pace: 182, effects: `treble -4 3500 bass +4 ${ROOM}` },
  },
  'newcomer-clear': {
    rate: 16_000,
    en: { by: 'awb', effects: 'tempo -s 1.02 bass +1' },
    zh: { variant: 'm1', pitch: 50, pace: 204, effects: 'treble -4 4000 bass +2' },
  },
}
