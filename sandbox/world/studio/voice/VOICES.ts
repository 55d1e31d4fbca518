interface Voice {
  /** 16000 or 48000. */
  rate: 16_000 | 48_000
  en: { by: 'festival' | 'slt' | 'rms' | 'awb' | 'kal16'; effects: string }
  /** A voice variant of espeak-ng with its pitch (0 to 99) and pace in words a minute. */
  zh: { variant: string; pitch: number; pace: number; effects: string }
}

const ROOM = 'reverb 12 40 30 100 0 -4'

/** A very short echo rings like a small metal body. */
const METAL = 'echo 0.8 0.8 7 0.35 echo 0.8 0.8 11 0.25'

/** Who sounds how, by the role's folder. */
export const VOICES: Record<string, Voice> = {
  fox: {
    rate: 48_000,
    en: { by: 'festival', effects: `pitch 90 tempo -s 0.97 treble -2 bass +2 ${ROOM}` },
    zh: { variant: 'f2', pitch: 62, pace: 205, effects: `treble -4 4000 bass +3 ${ROOM}` },
  },
  robot: {
    rate: 16_000,
    en: { by: 'slt', effects: `pitch 340 tempo -s 1.03 ${METAL}` },
    zh: { variant: 'f4', pitch: 82, pace: 225, effects: `treble -3 4000 ${METAL}` },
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
    zh: { variant: 'm7', pitch: 88, pace: 238, effects: 'pitch 180 treble -3 4000' },
  },
  girl: {
    rate: 16_000,
    en: { by: 'slt', effects: `pitch 40 tempo -s 0.95 treble -2 bass +1 reverb 22 40 45 100 0 -3` },
    zh: { variant: 'f3', pitch: 54, pace: 194, effects: `treble -4 4000 bass +3 reverb 22 40 45 100 0 -3` },
  },
}
