import { expect, test } from 'vitest'
import { storage } from '../../native/files/storage'
import { buildWhisperStartOptions, HotWords, normalizeLocalAsrHotwords } from './HotWords'

/** A server that returns these hot words, or fails. */
const wordsFrom = (answer: () => unknown) =>
  new HotWords({ query: async <Data>() => ({ code: 0, data: (await answer()) as Data }) })

test('a role’s words come from the server, else from the phone', async () => {
  const hotWords = wordsFrom(() => ({ hotWords: ['Mia，mia Leo', 'Luna'] }))
  const options = { hotwords: ['Mia', 'Leo', 'Luna'], hotwordsScore: 12, maxActivePaths: 12 }
  expect(await hotWords.getLocalAsrStartOptions(5)).toEqual(options)

  const away = wordsFrom(() => Promise.reject(new Error('offline')))
  expect(await away.getLocalAsrStartOptions('5')).toEqual(options)
  expect(await away.getWhisperStartOptions(6)).toEqual({ hotwordsSource: 'cache_fallback' })
  expect(await away.getWhisperStartOptions('default')).toEqual({ hotwordsSource: 'cache' })
  await storage.setItem('tolvi_local_asr_hotwords_7', '["cut')
  expect(await away.getCachedLocalAsrStartOptions(7)).toEqual({})
})

test('words that arrive once somebody has signed out aren’t left to the next user', async () => {
  const answer = Promise.withResolvers()
  const hotWords = wordsFrom(() => answer.promise)
  const asked = hotWords.getLocalAsrStartOptions(5)
  hotWords.forget()
  answer.resolve({ hotWords: ['Mia'] })
  await asked
  expect(await storage.getAllKeys()).toEqual([])
  expect(await hotWords.getCachedLocalAsrStartOptions(5)).toEqual({})
})

test('a prompt holds the first words that fit', () => {
  const words = normalizeLocalAsrHotwords(['a'.repeat(300), 'b'.repeat(199), 'c'])
  const { initialPrompt, hotwordsCount } = buildWhisperStartOptions({ words, source: 'remote' })
  expect([initialPrompt?.length, hotwordsCount]).toEqual([500, 2])
})
