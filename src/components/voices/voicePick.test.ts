import { expect, test } from 'vitest'
import { chosenOf, openedOn, sampleOf, silenced, tappedOn, type VoiceLists } from './voicePick'

const lists: VoiceLists = {
  system: [
    { ttsValue: 'calm', demoAudio: 'calm.mp3' },
    { ttsValue: 'deep', demoAudio: 'deep.mp3' },
  ],
  cloned: [
    { id: 1, ttsValue: 'mine', status: 2, demoAudio: 'mine.mp3' },
    { id: 2, ttsValue: 'soon', status: 1 },
  ],
}
const [calm, deep] = lists.system as [object, object]

test('it opens where the present voice is, and lets it be heard once', () => {
  const pick = openedOn('mine', lists)
  expect([pick.category, pick.isPlaying, sampleOf(pick, lists, 'mine')]).toEqual(['cloned', true, 'mine.mp3'])
  expect(silenced(pick).isPlaying).toBe(false)
  expect(sampleOf(openedOn('', lists), lists, '')).toBe('')
})

test('a tap lets a voice be heard; a tap on the present one while something sounds is for silence', () => {
  const other = tappedOn(openedOn('calm', lists), deep, 'calm')
  expect([other.isPlaying, sampleOf(other, lists, 'calm')]).toEqual([true, 'deep.mp3'])
  expect(tappedOn(other, deep, 'calm').isPlaying).toBe(true)
  const silent = tappedOn(other, calm, 'calm')
  expect([silent.isPlaying, silent.selected]).toEqual([false, 'calm'])
  expect(tappedOn(silent, calm, 'calm').isPlaying).toBe(true)
  // A voice without a sample plays nothing.
  expect(tappedOn(silent, { ttsValue: 'mute' }, 'calm').isPlaying).toBe(false)
})

test('only what is in sight and ready can be chosen', () => {
  const pick = tappedOn(openedOn('', lists), deep, '')
  expect(chosenOf(pick, lists)).toBe(deep)
  expect(chosenOf({ ...pick, category: 'cloned' }, lists)).toBeUndefined()
  expect(chosenOf({ ...pick, category: 'cloned', selected: 'soon' }, lists)).toBeUndefined()
})
