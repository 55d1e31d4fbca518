// npm test: format, lint, types, unit tests, and the stories that walk the main roads. `--all` adds the other stories and
// the phones' bundles: all that must pass before a change is merged. A file of stories in which something failed runs once
// more, and its second result counts. With names, as in `npm test -- square`, only the stories of these files run, and only
// once. The last line counts the tests.
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { build, buildForNode } from './build'
import type { Platform } from './bundle'
import { chromium } from './chromium'
import { explained } from './explained'
import type { FileReport } from './TestReport'
import { lint, type Outcome, root, tool, types } from './tools'

/** By file; a second run replaces the first. */
const reports = new Map<string, FileReport>()

async function step(what: string, work: () => Promise<Outcome>) {
  const start = performance.now()
  const { ok, output } = await work()
  console.log(`${ok ? '✓' : '✗'} ${what} (${((performance.now() - start) / 1000).toFixed(1)} s)`)
  if (!ok) console.log(output)
  return ok
}

/** Runs a set of tests and adds them to `reports`. */
async function tests(words: string[], env = {}): Promise<Outcome> {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'sorvik-'))
  const report = path.join(folder, 'report.json')
  const reporters = ['--reporter=dot', '--reporter=./scripts/TestReport.ts']
  const outcome = await tool('vitest/vitest.mjs', ['run', ...words, ...reporters], { ...env, REPORT: report })
  if (!fs.existsSync(report)) return { ...outcome, ok: false }
  const files: FileReport[] = JSON.parse(fs.readFileSync(report, 'utf8'))
  fs.rmSync(folder, { recursive: true })
  for (const told of files) reports.set(told.file, told)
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
  const run = (what: string, files: string[]) =>
    step(what, () =>
      tests(['--config', 'e2e/vitest.config.mts', ...files], {
        APP: path.join(root, 'build/web'),
        CHROMIUM: chromium(),
        // Without `--all` their scripts would be missing or old.
        ...(all && { PHONES: path.join(root, 'build/node') }),
        ...(all && names.length && everything),
      }),
    )
  let stories = built.every(Boolean) && (await run('stories', names.length || all ? names : ROADS))
  const failed = [...reports.values()]
    .filter(({ file, isFine }) => file.endsWith('.story.ts') && !isFine)
    .map(({ file }) => file)
  // On a machine that is busy with many stories, a press may miss a button that moves.
  if (!stories && failed.length && !names.length)
    stories = await run(`once more: ${failed.map(file => path.basename(file)).join(', ')}`, failed)
  const states = [...reports.values()].flatMap(({ tests }) => tests)
  const count = (wanted: string) => states.filter(state => state === wanted).length
  console.log(`\n${count('passed')} passed, ${count('failed')} failed`)
  if (![...quick, ...built, stories].every(Boolean)) process.exit(1)
})
