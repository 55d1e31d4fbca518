import fs from 'node:fs'
import { expect, test } from 'vitest'

const read = (file: string) => fs.readFileSync(new URL(`${file}.ts`, import.meta.url), 'utf8')

test('a part of the home needs only those above it, except for four that need each other', () => {
  const store = read('./ChatVM')
  const parts = [...store.matchAll(/^ {2}readonly (\w+) = new (\w+)\(/gm)].map(([, name, type]) => {
    const [, file] = store.match(`import { ${type} } from '(\\./.+)'`) ?? []
    const needs = file && read(file).match(/constructor\(\s*chat: Pick<[^>]+>/)?.[0]
    return { name, needs }
  })
  const needsBelow = parts.flatMap(({ name, needs }, place) => {
    const below = parts.slice(place + 1).filter(part => needs?.includes(`'${part.name}'`))
    return below.map(part => `${name}: ${part.name}`)
  })
  expect(needsBelow).toEqual(['connection: clips', 'connection: scene', 'clips: scene'])
  const unnamed = parts.filter(({ needs }) => !needs).map(({ name }) => name)
  const needNothing = ['device', 'round', 'sharedAlert']
  const steerMany = ['scene', 'roles', 'turn', 'talk', 'commands', 'frameDispatcher']
  expect(unnamed).toEqual([...needNothing, ...steerMany])
})
