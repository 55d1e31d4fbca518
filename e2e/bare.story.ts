import fs from 'node:fs'
import path from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Sandbox, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { BarePhone, SIZE } from './bare/BarePhone'
import { ignoredProps } from './bare/ignoredProps'
import type { OS } from './bare/systemModules'
import { letters } from './readAnswer'

let sandbox: Sandbox
beforeAll(async () => {
  sandbox = await start({ world, port: 0, pace: 0.1 })
})
afterAll(() => sandbox.stop())

/** Returns the phones' script, with the address of this sandbox. */
function scriptOf(system: OS) {
  const folder = process.env.PHONES
  if (!folder) throw new Error('PHONES names no folder with the scripts of phones; `npm test` sets it.')
  const script = fs.readFileSync(path.join(folder, `${system}.js`), 'utf8')
  return script.replace('http://localhost:8080', sandbox.address)
}

test.each([
  ['ios', 'today'],
  ['android', 'today'],
  ['ios', 'long ago'],
  ['android', 'long ago'],
] as const)('the script of %s starts, and a role answers: a host of %s', async (system, age) => {
  const phone = new BarePhone(scriptOf(system), system, age === 'long ago')
  const { tree, faults, asked } = phone
  /** Waits for a view. An error of the script fails the test at once, with its message. */
  const there = (id: string) => expect.poll(() => faults[0] ?? Boolean(tree.find(id))).toBe(true)
  const press = async (id: string) => {
    await there(id)
    expect(tree.views.flatMap(view => ignoredProps(system, view))).toEqual([])
    await tree.press(id)
  }
  try {
    await there('home-guide')
    // The role is as high as the window, not as the larger screen of Android's split view.
    expect(Math.max(...tree.views.map(({ props }) => Number(props.height) || 0))).toBe(SIZE.height)
    await press('scene')
    // The host's settings allow a choice of language.
    if (age === 'today') await there('language')
    await press('chat-text-entry')
    await there('chat-input')
    const text = `Good evening (${system}, ${age})`
    tree.send('chat-input', 'topChange', { text, eventCount: 1 })
    tree.send('chat-input', 'topSubmitEditing')
    const answer = () => {
      const rounds = [...sandbox.chats].flatMap(({ person }) => person.rounds)
      return letters(rounds.find(({ said }) => said === text)?.answered)
    }
    const read = () => letters(tree.textOf('reply-text'))
    await expect.poll(() => read().length > 2 && answer().startsWith(read())).toBe(true)
    if (age === 'today') await expect.poll(() => asked.has('enqueueOpusPacket')).toBe(true)
    expect(faults).toEqual([])
  } finally {
    phone.end()
  }
})
