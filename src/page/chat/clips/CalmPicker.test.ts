import { expect, test } from 'vitest'
import { randomOf } from '../../../../sandbox/testing/dice'
import { CalmPicker } from './CalmPicker'
import type { PlayableAnimation } from './storyboardClips'

const clips = (names: string): PlayableAnimation[] =>
  [...names].map(name => ({
    anim: `https://media/${name}`,
    animMD5: name,
    tags: { specialCalmFlag: name === name.toUpperCase() ? '1' : 0 },
  }))

/** Picks many times. The same seed always gives the same picks. */
function picks(names: string, count: number, random: () => number) {
  const picker = new CalmPicker(random)
  return Array.from({ length: count }, () => picker.pick(clips(names))!.animMD5)
}

test.each([
  ['one clip repeats', 'a', 0],
  ['of two or three none comes twice in a row', 'abc', 1],
  ['of four or more neither of the last two comes', 'abcd', 2],
])('%s', (_case, names, apart) => {
  const story = picks(names, 200, randomOf(1))
  expect(new Set(story).size).toBe(names.length)
  story.forEach((name, at) => {
    expect(story.slice(Math.max(0, at - apart), at)).not.toContain(name)
  })
})

test('a special clip comes at the latest after ten ordinary ones', () => {
  const unlucky = () => 0.999
  expect(picks('abcS', 22, unlucky).flatMap((name, at) => (name === 'S' ? at : []))).toEqual([10, 21])
})

test('nothing to pick gives nothing', () => {
  expect(new CalmPicker().pick([])).toBeUndefined()
})
