/*
 * Runs each system's script in Node against a shared sandbox, and checks that it starts, opens a
 * chat and gets an answer. The first test also removes the host's own modules and views, so the
 * script has to manage with less. Every test builds its own phone and ends it in `finally`,
 * because the phone's timers and temporary folder would otherwise outlive a failed test.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Sandbox, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import type { files } from '../src/native/files/files'
import { BarePhone, partsOfHost, SIZE } from './bare/BarePhone'
import { phonesScript } from './phonesScript'
import { readBareAnswer } from './readAnswer'

let sandbox: Sandbox
beforeAll(async () => {
  sandbox = await start({ world, port: 0, pace: 0.1 })
})
afterAll(() => sandbox.stop())

test.each([
  ['ios', 'today'],
  ['android', 'today'],
  ['ios', 'long ago'],
  ['android', 'long ago'],
] as const)('the script of %s starts, and a role answers: a host of %s', async (system, age) => {
  // An old host loses its own modules and all listed views except `RCTVideo`; `BarePhone` deletes
  // them before the script runs, which then reads null for such a module.
  const lacks = age === 'long ago' ? partsOfHost(system) : []
  const phone = new BarePhone(phonesScript(system, sandbox), system, { lacks })
  const { tree, faults, asked } = phone
  try {
    await phone.shown('home-guide')
    // The role is as high as the window, not as the larger screen of Android's split view.
    expect(Math.max(...tree.views.map(({ props }) => Number(props.height) || 0))).toBe(SIZE.height)
    await phone.press('scene')
    // The host's settings allow a choice of language.
    if (age === 'today') await phone.shown('language')
    await phone.press('chat-text-entry')
    await phone.shown('chat-input')
    const text = `Good evening (${system}, ${age})`
    phone.type('chat-input', text)
    tree.send('chat-input', 'topSubmitEditing')
    await readBareAnswer(sandbox, phone, text)
    if (age === 'today') await expect.poll(() => asked.has('enqueueOpusPacket')).toBe(true)
    // Has to come before the check below, since it adds what it finds to `faults`.
    phone.heeds()
    expect(faults).toEqual([])
  } finally {
    phone.end()
  }
})

test.each(['ios', 'android'] as const)(
  '%s loads a file whose address has a space, and a cancelled download ends',
  async system => {
    const phone = new BarePhone(phonesScript(system, sandbox), system)
    try {
      const { download, caches } = phone.exported<typeof files>('files')
      // The space stays unescaped, so that `download` itself has to cope with it.
      const film = `${sandbox.address}/media/fox/film-1.mp4?name=a film`
      expect(await download(film, `${caches}/film.mp4`)).toBeGreaterThan(1000)
      const leaving = new AbortController()
      // Not awaited yet: the abort has to come before the download can settle.
      const cancelled = download(film, `${caches}/film.mp4`, { signal: leaving.signal })
      leaving.abort()
      await expect(cancelled).rejects.toThrow()
    } finally {
      phone.end()
    }
  },
)
