/*
 * Runs two builds into the same place at once, with a slow fake for the bundler, and checks that
 * one complete result remains and an old working folder is gone.
 */
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { build } from './build'
import { root } from './tools'

vi.mock('./bundle', () => ({
  async bundle(_platform: string, folder: string) {
    // Throws if the folder exists, so builds that shared one would fail here.
    fs.mkdirSync(folder)
    for (const name of ['first', 'second']) {
      fs.writeFileSync(path.join(folder, name), '')
      await new Promise(resolve => setTimeout(resolve, Math.random() * 50))
    }
  },
}))

test('of two builds at once, none takes away what the other has written; interrupted ones are deleted', async () => {
  const place = fs.mkdtempSync(path.join(os.tmpdir(), 'builds-'))
  onTestFinished(() => fs.rmSync(place, { recursive: true }))
  const interrupted = path.join(place, 'building-1')
  fs.mkdirSync(path.join(interrupted, 'web'), { recursive: true })
  // Dates the folder to 1970, so that it looks abandoned.
  fs.utimesSync(interrupted, 0, 0)
  const [folder] = await Promise.all([1, 2].map(() => build('web', path.relative(root, place))))
  expect(fs.readdirSync(folder!)).toEqual(['.sources', 'first', 'second'])
  expect(fs.readdirSync(place)).toEqual(['web'])
})
