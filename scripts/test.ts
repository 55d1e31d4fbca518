// npm test: format, lint, types, unit tests, and the stories that walk the main roads. `--all` adds the other stories and
// the phones' bundles: all that must pass before a change is merged. With names, as in `npm test -- square`, only the
// stories of these files run. The last line counts the tests.
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { build, buildForNode } from './build'
import type { Platform } from './bundle'
import { chromium } from './chromium'
import { explained } from './explained'
import { lint, type Outcome, root, tool, types } from './tools'

const count = { passed: 0, failed: 0 }

async function step(what: string, work: () => Promise<Outcome>) {
  const start = performance.now()
  const { ok, output } = await work()
  console.log(`${ok ? '✓' : '✗'} ${what} (${((performance.now() - start) / 1000).toFixed(1)} s)`)
  if (!ok) console.log(output)
  return ok
}

/** Runs a set of tests and adds their number to `count`. */
async function tests(words: string[], env = {}): Promise<Outcome> {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'sorvik-'))
  const report = path.join(folder, 'report.json')
  const reporters = ['--reporter=dot', '--reporter=json', `--outputFile.json=${report}`]
  const outcome = await tool('vitest/vitest.mjs', ['run', ...words, ...reporters], env)
  if (!fs.existsSync(report)) return { ...outcome, ok: false }
  const { numPassedTests, numFailedTests } = JSON.parse(fs.readFileSync(report, 'utf8'))
  fs.rmSync(folder, { recursive: true })
  count.passed += numPassedTests
  count.failed += numFailedTests
  return outcome
}

const tried = async (work: () => Promise<unknown>): Promise<Outcome> => {
  try {
    await work()
    return { ok: true, output: '' }
  } catch (error) {
    return { ok: false, output: String(error) }
  }
}

/** Builds a platform's bundle, and for a phone also the one that the stories run. */
async function bundles(platform: Platform) {
  if (platform !== 'web') await buildForNode(platform)
  await build(platform)
}

/** What everybody does: start, talk, speak, sign in, meet another role, make one, pay, read moments. */
const ROADS = ['start', 'conversation', 'touch', 'signIn', 'square', 'create', 'diamonds', 'moments']

await explained(async () => {
  const { positionals: names, values } = parseArgs({
    allowPositionals: true,
    options: { all: { type: 'boolean', default: false } },
  })
  const { all } = values
  const everything = { ALL_STORIES: 'yes' }
  const quick = names.length
    ? []
    : await Promise.all([
        step('format and lint', () => lint([])),
        step('types', types),
        step('unit tests', () => tests([], all ? everything : {})),
      ])
  const platforms: Platform[] = all ? ['web', 'android', 'ios'] : ['web']
  const built = await Promise.all([
    ...platforms.map(platform => step(`bundle: ${platform}`, () => tried(() => bundles(platform)))),
    // Last, because it stops this process while it installs one; the bundlers go on.
    step('browser', () => tried(async () => chromium())),
  ])
  const stories =
    built.every(Boolean) &&
    (await step('stories', () =>
      tests(['--config', 'e2e/vitest.config.mts', ...(names.length || all ? names : ROADS)], {
        APP: path.join(root, 'build/web'),
        CHROMIUM: chromium(),
        // Without `--all` their scripts would be missing or old.
        ...(all && { PHONES: path.join(root, 'build/node') }),
        ...(all && names.length && everything),
      }),
    ))
  console.log(`\n${count.passed} passed, ${count.failed} failed`)
  if (![...quick, ...built, stories].every(Boolean)) process.exit(1)
})
