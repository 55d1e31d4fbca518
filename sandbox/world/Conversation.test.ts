/*
 * Runs `nextLine` on single messages and on growing histories to pin down which line or topic a
 * role answers with. Two roles are used: `lantern` from the tiny test world, where exact line ids
 * are expected, and `cat`, where mostly topics are. Later tests feed the chosen ids back in as
 * `recent`, because the function keeps no state between calls.
 */
import { expect, test } from 'vitest'
import { LanguageKey } from '../../src/i18n/texts'
import { buildClothingPrompt } from '../../src/page/chat/composer/outfits/clothingPrompt'
import { tinyWorld } from '../testing/tinyWorld'
import { nextLine, REMEMBERED } from './Conversation'
import { cat } from './roles/cat'

const lantern = tinyWorld.roles[0]!

test.each([
  ['a greeting', 'Hi!', 'hello'],
  ['a greeting in Chinese', '你好呀', 'hello'],
  ['a feeling beats the greeting before it', 'hey, I’ve been crying all day', 'comfort'],
  ['a feeling in Chinese', '今天加班好累', 'comfort'],
  ['a feeling in Traditional characters', '我好難過', 'comfort'],
  ['a feeling in Spanish', 'Hoy estoy muy triste.', 'comfort'],
  ['a feeling in Japanese', '今日はとてもつらい', 'comfort'],
  ['a feeling in Korean', '너무 외로워요', 'comfort'],
  ['the role’s own interest', 'I saw moths outside', 'story'],
  ['the same in Chinese', '我们去散步吧', 'garden'],
  ['what is denied does not count', "I'm not sad, but can you help me?", 'ask'],
  ['denied in Chinese', '我不难过，你会什么？', 'ask'],
  ['denied behind the word, in Japanese', '悲しくないよ。何ができる？', 'ask'],
  ['a question that looks like a denial', '要不要带伞？', 'ask'],
  ['a role asked how it feels', 'Are you sad?', 'ask'],
  ['the same in Chinese', '你会孤单吗？', 'ask'],
  ['written in a hurry', 'heyyyy', 'hello'],
  ['a feeling without words', '😢', 'comfort'],
  ['short words hide in no longer ones', 'Which shirt is better?', 'ask'],
  ['a photo without words', '', 'photo', true],
])('%s', (_case, text, line, hasPhoto = false) => {
  // With an empty history `nextLine` takes the first of the best lines without a random draw, so
  // an exact id can be expected.
  expect(nextLine(lantern, { text, hasPhoto }, [], () => 0).id).toBe(line)
})

test.each([
  ['asked what it likes', 'Do you like board games?', 'like'],
  ['the same in Chinese', '你喜欢下棋吗', 'like'],
  ['asked for its past', '你去过北京吗？', 'ever'],
  ['asked for facts', 'Do goats snore?', 'guess'],
  ['a question that wants comfort', 'Is that weird?', 'silly'],
  ['a question that is only told of', 'She asked me what I want', 'any'],
  ['a greeting by what the role is', 'Hey old cat', 'hello'],
  ['small trouble', 'I forgot my umbrella', 'trouble'],
  ['“can’t” denies no feeling', 'I can’t stop crying', 'sad'],
  [
    'the feeling in a long story',
    'I went to the market this morning. My grandmother died last week. The sun was out, by the way, and I met a friend.',
    'sad',
  ],
  ['a wish', 'Can you write a poem about the sea?', 'poem'],
  ['what somebody does', '(sits down next to you)', 'done'],
  ['words that weigh more than what is done', '（靠在你肩上）我好累', 'tired'],
  ['a question about the phone', 'Can you see me?', 'senses'],
  ['a wish for a photo where there is none', 'Can you send me a selfie?', 'app'],
  ['an answer to what the role has just asked', 'With my brother', 'answer', 'how-1'],
])('%s', (_case, text, topic, last = '') => {
  // The history has one entry here, so a tie between lines is broken at random. The check is
  // therefore on the topic and not on the id.
  expect(nextLine(cat, { text }, [last]).to).toContain(topic)
})

test.each([
  ['who wants to see the role', '能给我一张你的自拍吗？', true],
  ['who shows something', '我发张照片给你', undefined],
  ['who asks how the app works', 'How do I send a photo?', undefined],
])('a picture is given to %s', (_case, text, hasPhoto) => {
  // The key is added only when a photo is given, so the other rows expect undefined and not false.
  expect(nextLine(cat, { text, canGivePhoto: true }, []).hasPhoto).toBe(hasPhoto)
})

test('a question gets no line that answers news, however many are asked', () => {
  const said: string[] = []
  // Eight rounds stay below `REMEMBERED`, so each earlier answer remains barred and the choice
  // moves on to lines that fit less well.
  for (let round = 0; round < 8; round++) {
    const { id, to } = nextLine(cat, { text: 'Do goats snore?' }, said)
    expect(to).not.toContain('any')
    said.push(id)
  }
})

test('a role says nothing twice within ten rounds, whatever it hears', () => {
  const said: string[] = []
  for (let round = 0; round < 60; round++) {
    const line = nextLine(lantern, { text: round % 3 ? 'I am sad' : 'hmm' }, said).id
    // This needs a role with more than ten lines. With fewer, `nextLine` would fall back to the
    // oldest remembered line, which is still among these ten.
    expect(said.slice(-REMEMBERED)).not.toContain(line)
    said.push(line)
  }
})

test('comfort goes on while somebody only nods, and ends before it tires', () => {
  const answered = ['sad-1', 'sad-2', 'yes-1']
  // The history grows by one id a round. After `sad-1` the mood still holds; after `sad-2` two
  // lines in a row have served it, so `moodOf` returns undefined; after `yes-1` the last line
  // carries no mood.
  const topics = answered.map(
    (_line, round) => nextLine(cat, { text: 'yeah' }, answered.slice(0, round + 1)).to,
  )
  expect(topics).toEqual([['sad'], ['yes'], ['yes']])
})

// The message names no danger itself. The topic comes from the mood that `danger-1` left behind,
// and it must win over whatever the words suggest.
test('whoever may be in danger is not left with small talk', () => {
  expect(nextLine(cat, { text: 'I don’t think that anybody would pick up' }, ['danger-1']).to).toEqual([
    'danger',
  ])
})

test.each(Object.values(LanguageKey))('a role puts on what the app asks it to, in %s', language => {
  // The name is read in Chinese or English only, so prompts in the other languages carry the
  // English one and must still be understood.
  const name = cat.outfits[1]!.name[language.startsWith('zh') ? 'zh' : 'en']
  const { to, scene } = nextLine(cat, { text: buildClothingPrompt(name, language) }, [])
  expect(to).toContain('favour')
  // The outfit and the scene are both taken at index 1, so the two lists of `cat` have to keep
  // matching positions.
  expect(scene).toBe(cat.scenes[1]!.id)
})

test('a role answers a hand in other words each time, also after much talk', () => {
  const said = '摸摸你的頭。'
  expect(nextLine(cat, { text: '頭をなでる。' }, []).to).toEqual(['touched head'])
  const first = nextLine(cat, { text: said }, []).id
  // An unused line has the index -1 and sorts before `first` at index 1, so the other answer is
  // chosen.
  const second = nextLine(cat, { text: said }, ['hello-1', first]).id
  expect([first, second].toSorted()).toEqual(['touch-head-1', 'touch-head-2'])
  // Both answers are used now, at indexes 0 and 1, so the older one returns. A third line for this
  // touch would be unused and win instead.
  expect(nextLine(cat, { text: said }, [first, second, 'tea-1']).id).toBe(first)
})
