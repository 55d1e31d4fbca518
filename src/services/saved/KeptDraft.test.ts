import { observable, runInAction } from 'mobx'
import { expect, test } from 'vitest'
import { NoAnswer } from '../requests/ApiResponse'
import { KeptDraft } from './KeptDraft'

/** A list of words on the screen, and a server that can be out of reach, or take words without a word of its own. */
function open() {
  const screen = observable({ words: [] as string[] })
  const server = { words: ['moth'], isDown: false, isMute: false, saves: 0 }
  const reach = async () => {
    await new Promise(setImmediate)
    if (server.isDown) throw new NoAnswer()
  }
  const write = (words: string[]) =>
    runInAction(() => {
      screen.words = words
    })
  const draft = new KeptDraft<string[]>({
    read: () => screen.words.map(word => word.trim()),
    write,
    merge: (held, written, before) => [
      ...held.filter(word => written.includes(word) || !before.includes(word)),
      ...written.filter(word => !held.includes(word) && !before.includes(word)),
    ],
    async load() {
      await reach()
      return server.words
    },
    async save(words) {
      await reach()
      server.saves++
      server.words = words
      if (server.isMute) throw new NoAnswer()
    },
    kept() {},
  })
  const type = (...words: string[]) => write(words)
  return { screen, server, draft, type }
}

test('what was typed before the server could be read is added to what it has', async () => {
  const { screen, server, draft, type } = open()
  await draft.save()
  type('star')
  server.isDown = true
  await expect(draft.save()).rejects.toThrow()
  expect(screen.words).toEqual(['star'])
  server.isDown = false
  await draft.save()
  expect([server.words, screen.words.slice()]).toEqual([
    ['moth', 'star'],
    ['moth', 'star'],
  ])
})

test('what is typed while a save is sent is saved by the next one, and what didn’t change by none', async () => {
  const { server, draft, type } = open()
  draft.take(server.words)
  type('moth', 'star')
  const first = draft.save()
  await new Promise(setImmediate)
  type('star')
  draft.take(['late answer'])
  await Promise.all([first, draft.save()])
  expect(server.words).toEqual(['star'])
  await draft.save()
  expect(server.saves).toBe(2)
})

test('words that the server spells otherwise than the screen are no change', () => {
  const { draft } = open()
  draft.take([' moth '])
  expect(draft.isChanged).toBe(false)
})

test('what somebody writes on another phone stays there, and shows here', async () => {
  const { screen, server, draft, type } = open()
  draft.take(server.words)
  server.words = ['moth', 'fern']
  type('star')
  await draft.save()
  expect([server.words, screen.words.slice()]).toEqual([
    ['fern', 'star'],
    ['fern', 'star'],
  ])
})

test('what another phone deletes stays deleted, though a save of here was never answered', async () => {
  const { server, draft, type } = open()
  draft.take(server.words)
  type('moth', 'star')
  server.isMute = true
  await expect(draft.save()).rejects.toThrow()
  server.isMute = false
  server.words = ['moth', 'star', 'fern']
  await draft.load()
  server.words = ['moth', 'star']
  await draft.save()
  expect(server.words).toEqual(['moth', 'star'])
})

test.each(['here', 'after the app was ended'])(
  'words that are taken back leave the server, though nobody knew whether it had them: %s',
  async where => {
    const { server, draft, type } = open()
    draft.take(server.words)
    type('moth', 'a secret')
    server.isMute = true
    await expect(draft.save()).rejects.toThrow()
    type('moth')
    const form = { name: () => 'words' }
    const waiting = draft.writing(form).read()
    server.isMute = false
    if (where === 'here') await draft.save()
    else {
      const again = open()
      again.server.words = server.words
      again.draft.take(server.words)
      again.draft.writing(form).write(JSON.parse(JSON.stringify(waiting)))
      await again.draft.save()
      server.words = again.server.words
    }
    expect(server.words).toEqual(['moth'])
  },
)
