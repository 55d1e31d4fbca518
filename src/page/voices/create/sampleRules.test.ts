import { expect, test } from 'vitest'
import { KeyedI18n } from '../../../i18n/KeyedI18n'
import { LanguageKey } from '../../../i18n/texts'
import { lengthFault, type Quality, soundFault } from './sampleRules'

const MB = 1024 * 1024

test.each<[Quality, number, boolean]>([
  [0, 10, false],
  [0, 10.5, true],
  [0, 119.9, true],
  [0, 120, false],
  [1, 10, false],
  [1, 600, true],
  [1, 600.1, false],
])('quality %i takes %d seconds: %s', (quality, seconds, isFine) => {
  expect(lengthFault(seconds, quality) === undefined).toBe(isFine)
})

test.each<[string, string, number, Quality, string | undefined]>([
  ['VOICE.MP3', '/a', 20 * MB, 0, undefined],
  ['voice.mp3', '/a', 20 * MB + 1, 0, 'File size cannot exceed 20MB'],
  ['voice.mp3', '/a', 96 * MB, 1, undefined],
  ['', 'content://a/voice.wav?x=1.txt', 1, 0, undefined],
  ['voice', '/a/voice.mp3', 1, 0, 'Only supports MP3, WAV, M4A formats'],
])('a file called "%s" at %s with %i bytes, quality %i: %s', (name, uri, size, quality, fault) => {
  KeyedI18n.setLang(LanguageKey.enUS)
  expect(soundFault({ name, uri, size }, quality)).toBe(fault)
})
