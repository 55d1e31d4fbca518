import { observable, runInAction } from 'mobx'
import { expect, test } from 'vitest'
import { KeptDraft } from './KeptDraft'

/** A list of words on the screen, and a server that can be out of reach. */
function open() {
  const screen = observable({ words: [] as string[] })
  const server = { words: ['moth'], isDown: false, saves: 0 }
  const reach = async () => {
    await new Promise(setImmediate)
    if (server.isDown) throw new Error('down')
  }
  const write = (words: string[]) =>
    runInAction(() => {
      screen.words = words
    })
  const draft = new KeptDraft<string[]>({
    read: () => screen.words.map(word => word.trim()),
    write,
    merge: (held, written) => [...held, ...written],
    async load() {
      await reach()
      return server.words
    },
    async save(words) {
      await reach()
      server.saves++
      server.words = words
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
  await expect(draft.save()).rejects.toThrow('down')
  expect(screen.words).toEqual(['star'])
  server.isDown = false
  await draft.save()
  expect([server.words, screen.words.slice()]).toEqual([
    ['moth', 'star'],
    ['moth', 'star'],
  ])
})

test('what is typed during a save is saved by the next one, and what didn’t change by none', async () => {
  const { server, draft, type } = open()
  draft.take(server.words)
  type('moth', 'star')
  const first = draft.save()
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
