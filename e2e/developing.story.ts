import fs from 'node:fs'
import path from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { SOURCES } from '../scripts/build'
import { followSources } from '../scripts/followSources'
import { root } from '../scripts/tools'
import { MINUTE } from '../src/core/time'
import { openScreen, type Phone, phoneOn, Stage } from './browser'

/** The test changes a copy: other tests read the real sources at the same time. */
const copy = path.join(root, 'build/developing')

let stage: Stage
let phone: Phone
beforeAll(async () => {
  fs.rmSync(copy, { recursive: true, force: true })
  for (const name of [...SOURCES, 'package.json'])
    fs.cpSync(path.join(root, name), path.join(copy, name), { recursive: true })
  fs.symlinkSync(path.join(root, 'node_modules'), path.join(copy, 'node_modules'), 'junction')
  stage = await Stage.open(await followSources(copy))
  phone = await stage.phoneOf()
  // The first build takes long.
  await phone.app.getByTestId('ChatPage').waitFor({ timeout: 2 * MINUTE })
  await openScreen(phone, 'CharacterSearchPage')
}, 5 * MINUTE)
afterAll(() => stage.close())

// The changes build on each other: the order matters.
test.each([
  {
    what: 'a text',
    file: 'src/i18n/texts/square.ts',
    change: ["en: 'Search'", "en: 'Seek'"],
    reads: ({ app }: Phone) => app.getByText('Seek', { exact: true }),
  },
  {
    what: 'what the whole app hangs on',
    file: 'src/i18n/KeyedI18n.ts',
    change: ['this.#find(key) ?? key', '`${this.#find(key)}!`'],
    reads: ({ app }: Phone) => app.getByText('Seek!', { exact: true }),
  },
  {
    what: 'a screen',
    file: 'src/page/square/search/CharacterSearchPage.tsx',
    change: ["{t('characterSearch.btn.search')}", 'Look'],
    reads: ({ app }: Phone) => app.getByText('Look', { exact: true }),
  },
  {
    what: 'the phone’s frame',
    file: 'simulator/frame/index.ts',
    change: ["'English'", "'Plain English'"],
    reads: ({ page }: Phone) => page.getByText('Plain English'),
  },
])('who changes $what sees it where they are, with what they wrote', async ({ file, change, reads }) => {
  const field = () => phone.app.getByTestId('search-field')
  await field().fill('moon')
  const source = path.join(copy, file)
  const [from, to] = change as [string, string]
  const before = fs.readFileSync(source, 'utf8')
  expect(before).toContain(from)
  fs.writeFileSync(source, before.replace(from, to))
  await reads(phone).waitFor({ state: 'attached' })
  phone = await phoneOn(phone.page)
  await expect.poll(() => field().inputValue()).toBe('moon')
})
