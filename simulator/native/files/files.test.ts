import { afterEach, expect, test, vi } from 'vitest'
import { addressOf, files } from './files'

const folder = `${files.caches}/media`

afterEach(() => files.remove(folder))

test('files come and go like on a phone', async () => {
  await files.write(`file://${folder}/a.txt`, 'one')
  await files.append(`${folder}/a.txt`, ' two')
  await files.write(`${folder}/inner/b.txt`, 'deep')
  await files.write(`${folder}-beside/c.txt`, 'beside')
  await files.copy(`${folder}/a.txt`, `${folder}/copy.txt`)
  await files.move(`${folder}/a.txt`, `${folder}/moved.txt`)
  expect((await files.list(folder)).map(({ name, size }) => [name, size])).toEqual([
    ['copy.txt', 7],
    ['moved.txt', 7],
  ])
  expect(await files.readText(`${folder}/moved.txt`)).toBe('one two')
  expect(await files.stat(`${folder}/a.txt`)).toBeUndefined()
  await files.remove(folder)
  expect(await files.list(`${folder}/inner`)).toEqual([])
  expect(await files.readText(`${folder}-beside/c.txt`)).toBe('beside')
})

test.each([
  ['a failure', () => new Response('not here', { status: 404 })],
  ['an empty answer', () => new Response('')],
  ['a Wi-Fi’s sign-in page', () => new Response('\n<!DOCTYPE html><h1>Sign in</h1>')],
])('%s leaves no file, and not the old one either', async (_case, answer) => {
  await files.write(`${folder}/clip.mp4`, 'old')
  vi.stubGlobal('fetch', async () => answer())
  await expect(files.download('https://media/clip.mp4', `${folder}/clip.mp4`)).rejects.toThrow()
  expect(await files.stat(`${folder}/clip.mp4`)).toBeUndefined()
})

test('a download tells how far it is, and what is shown changes with the file', async () => {
  vi.stubGlobal('fetch', async () => new Response('12345', { headers: { 'content-length': '5' } }))
  const progress = vi.fn()
  expect(await files.download('https://media/1', `${folder}/1`, { onProgress: progress })).toBe(5)
  expect(progress).toHaveBeenLastCalledWith(5, 5)
  const address = await addressOf(`file://${folder}/1`)
  expect(address).toMatch(/^blob:/)
  expect(await addressOf(`${folder}/1`)).toBe(address)
  await files.write(`${folder}/1`, 'new')
  expect(await addressOf(`${folder}/1`)).not.toBe(address)
  expect(await addressOf('https://media/1')).toBe('https://media/1')
})
