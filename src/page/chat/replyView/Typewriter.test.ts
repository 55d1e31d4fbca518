import { runInAction } from 'mobx'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { HomeStory } from '../testing/HomeStory'
import type { Typewriter } from './Typewriter'

let story: HomeStory
let typewriter: Typewriter
beforeEach(async () => {
  story = await new HomeStory().talkingTo(1)
  typewriter = story.home.typewriter
})
afterEach(() => story.end())

/** The role's next words, without a voice. */
const reply = (text: string) =>
  runInAction(() => {
    story.home.round.addReplyText(text)
    story.home.voice.synchronizedSubtitle = null
  })
const begin = () => runInAction(() => story.home.round.expectReply())

test('a reply is typed a character at a time, an emoji being one, and goes on as it grows', async () => {
  reply('🦊 yes')
  expect(typewriter.text).toBe('')
  await story.pass(80)
  expect(typewriter.text).toBe('🦊')
  await story.pass(40)
  reply(', and')
  await story.pass(40)
  reply(' more')
  expect(typewriter.text).toBe('🦊 ')
  await story.pass(80 * 13)
  expect(typewriter).toMatchObject({ text: '🦊 yes, and more', isComplete: true })
})

test('another answer begins anew', async () => {
  reply('Good evening')
  await story.pass(400)
  begin()
  reply('Sleep well')
  expect(typewriter.text).toBe('')
})

test('the user’s own words, and a reply that was kept, stand there at once', () => {
  runInAction(() => story.home.round.showUserWords('Hello'))
  expect(typewriter.text).toBe('Hello')
  runInAction(() => story.home.round.restoreReply('Welcome back'))
  expect(typewriter.text).toBe('Welcome back')
})

test('where a voice leads, its subtitle is shown; when it has stopped, the words are typed', async () => {
  reply('One two')
  runInAction(() => (story.home.voice.synchronizedSubtitle = 'One'))
  await story.pass(400)
  expect(typewriter.text).toBe('One')
  runInAction(() => (story.home.voice.synchronizedSubtitle = null))
  await story.pass(160)
  expect(typewriter.text).toBe('On')
})
