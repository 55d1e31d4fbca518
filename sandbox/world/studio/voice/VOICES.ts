interface Voice {
  /** 16000 or 48000. */
  rate: 16_000 | 48_000
  en: { by: 'festival' | 'slt' | 'rms' | 'awb' | 'kal16'; effects: string }
  /** A voice variant of espeak-ng with its pitch (0 to 99) and pace in words a minute. */
  zh: { variant: string; pitch: number; pace: number; effects: string }
}

const ROOM = 'reverb 12 40 30 100 0 -4'

/** Who sounds how, by the role's folder. */
export const VOICES: Record<string, Voice> = {
  fox: {
    rate: 48_000,
    en: { by: 'festival', effects: `pitch 90 tempo -s 0.97 treble -2 bass +2 ${ROOM}` },
    zh: { variant: 'f2', pitch: 62, pace: 150, effects: `treble -4 4000 bass +3 ${ROOM}` },
  },
}
