import { expect, onTestFinished, test } from 'vitest'
import { UserCenter } from '../account/UserCenter'
import { NoAnswer } from '../requests/ApiResponse'
import { AutosavedForm } from './AutosavedForm'
import { EditConflict } from './EditConflict'
import { SyncedForm } from './SyncedForm'

interface Card {
  name?: string
  words: string[]
}

/** A draft and its server, which can be unreachable (`isDown`), or save without a response (`isMute`). */
function open(card: Card = { name: 'Wren', words: ['moth'] }) {
  const server = { card, isDown: false, isMute: false, saves: 0 }
  const reach = async () => {
    await new Promise(setImmediate)
    if (server.isDown) throw new NoAnswer()
  }
  const first: Card = { name: '', words: [] }
  const form = new SyncedForm(first, {
    words: (theirs, ours, before) => [
      ...theirs.filter(word => ours.includes(word) || !before.includes(word)),
      ...ours.filter(word => !theirs.includes(word) && !before.includes(word)),
    ],
  })
  const draft = new AutosavedForm(form, {
    async load() {
      await reach()
      return server.card
    },
    async save(answers) {
      await reach()
      server.saves++
      server.card = answers
      if (server.isMute) throw new NoAnswer()
    },
    onServerAnswers() {},
  })
  return { server, form, draft }
}

test('what was typed before the server could be read is added to what it has', async () => {
  const { server, form, draft } = open()
  await draft.save()
  form.change({ words: ['star'] })
  server.isDown = true
  await expect(draft.save()).rejects.toThrow()
  expect(form.answers.words).toEqual(['star'])
  server.isDown = false
  await draft.save()
  expect([server.card, form.answers]).toEqual(Array(2).fill({ name: 'Wren', words: ['moth', 'star'] }))
})

test('what is typed while a save is sent is saved by the next one, and what didn’t change by none', async () => {
  const { server, form, draft } = open()
  draft.applyServerAnswers(server.card)
  form.change({ words: ['moth', 'star'] })
  const first = draft.save()
  await new Promise(setImmediate)
  form.change({ words: ['star'] })
  draft.applyServerAnswers({ name: 'late answer', words: [] })
  await Promise.all([first, draft.save()])
  expect(server.card).toEqual({ name: 'Wren', words: ['star'] })
  await draft.save()
  expect(server.saves).toBe(2)
})

test('what somebody writes on another phone stays there, and shows here', async () => {
  const { server, form, draft } = open()
  draft.applyServerAnswers(server.card)
  server.card = { name: 'Robin', words: ['moth', 'fern'] }
  form.change({ words: ['star'] })
  await draft.save()
  expect([server.card, form.answers]).toEqual(Array(2).fill({ name: 'Robin', words: ['fern', 'star'] }))
})

test('who keeps the other version loses only what it would have replaced', async () => {
  const { server, form, draft } = open()
  form.change({ name: 'Ada', words: ['star'] })
  const other = await draft.save().catch(error => error)
  expect([other, draft.isLoaded]).toEqual([expect.any(EditConflict), true])
  other.choose(false)
  await draft.save()
  expect([server.card, form.answers]).toEqual(Array(2).fill({ name: 'Wren', words: ['moth', 'star'] }))
})

test('what another phone deletes stays deleted, though a save of here was never answered', async () => {
  const { server, form, draft } = open()
  draft.applyServerAnswers(server.card)
  form.change({ words: ['moth', 'star'] })
  server.isMute = true
  await expect(draft.save()).rejects.toThrow()
  server.isMute = false
  server.card = { name: 'Wren', words: ['moth', 'star', 'fern'] }
  await draft.load()
  server.card = { name: 'Wren', words: ['moth', 'star'] }
  await draft.save()
  expect(server.card.words).toEqual(['moth', 'star'])
})

test.each([
  ['here', false, false],
  ['here, though they arrive late', false, true],
  ['after the app was ended', true, false],
  ['after the app was ended, though they arrive late', true, true],
])('words that are taken back leave a server that gave no answer: %s', async (_case, isEnded, isLate) => {
  const before = open()
  before.draft.applyServerAnswers(before.server.card)
  before.form.change({ name: 'A secret', words: ['moth', 'a secret'] })
  before.server.isMute = true
  await expect(before.draft.save()).rejects.toThrow()
  before.form.change({ name: 'Wren', words: ['moth'] })
  const place = { name: () => 'card' }
  const waiting = before.form.draftSource(place).read()
  const { server, form, draft } = isEnded ? open() : before
  server.isMute = false
  server.card = isLate ? { name: 'Wren', words: ['moth'] } : before.server.card
  if (isEnded) {
    draft.applyServerAnswers(server.card)
    form.draftSource(place).write(JSON.parse(JSON.stringify(waiting)))
  }
  const { saves } = server
  await draft.save()
  expect([server.card, server.saves - saves]).toEqual([{ name: 'Wren', words: ['moth'] }, 1])
})

test('nobody is asked about their own older words that arrive late, however many saves had no response', async () => {
  const { server, form, draft } = open()
  await draft.load()
  const { card } = server
  server.isMute = true
  for (const name of ['first', 'second']) {
    form.change({ name })
    await expect(draft.save()).rejects.toThrow()
    server.card = card
  }
  server.card = { ...card, name: 'first' }
  server.isMute = false
  form.change({ name: 'third' })
  await draft.save()
  expect(server.card.name).toBe('third')
})

test('nobody is asked about what they have replaced themselves after the app was ended', async () => {
  const before = open({ name: undefined, words: [] })
  await before.draft.load()
  before.form.change({ name: 'Ada' })
  const place = { name: () => 'card' }
  const stored = JSON.stringify(before.form.draftSource(place).read())
  const { server, form, draft } = open(before.server.card)
  await draft.load()
  form.draftSource(place).write(JSON.parse(stored))
  await draft.save()
  form.change({ name: 'Ida' })
  // A server that lags behind.
  draft.applyServerAnswers(before.server.card)
  await draft.save()
  expect(server.card.name).toBe('Ida')
})

test('words whose save got no response stay once a server has told them, though another one is behind', async () => {
  const { server, form, draft } = open()
  await draft.load()
  const older = server.card
  form.change({ name: 'Ida' })
  server.isMute = true
  await expect(draft.save()).rejects.toThrow()
  await draft.load()
  draft.applyServerAnswers(older)
  expect(form.answers.name).toBe('Ida')
})

test.each([
  ['', 1],
  [', nor by a save that waits for another one', 2],
])(
  'words that are on their way when somebody else signs in aren’t saved for them%s',
  async (_case, saves) => {
    onTestFinished(() => UserCenter.logout())
    UserCenter.didLogin({ userId: 1 }, 'token-1')
    const { server, form, draft } = open({ words: [] })
    form.change({ name: 'Robin' })
    const saved = Promise.all(Array.from({ length: saves }, () => draft.save()))
    UserCenter.logout()
    UserCenter.didLogin({ userId: 2 }, 'token-2')
    await saved
    expect(server.saves).toBe(0)
  },
)
