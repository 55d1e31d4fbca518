import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import { text } from 'node:stream/consumers'
import { pathToFileURL } from 'node:url'
import { afterEach, beforeEach, expect, test } from 'vitest'

/** Plays another system, and how Node refuses programs there. */
const MACHINE = `
import processes from 'node:child_process'
import { syncBuiltinESMExports } from 'node:module'
const { PLATFORM = process.platform } = process.env
Object.defineProperty(process, 'platform', { value: PLATFORM })
const { spawn } = processes
processes.spawn = (program, words, options) => {
  if (PLATFORM === 'win32' && program.startsWith('npm') && !options.shell) throw new Error('spawn EINVAL')
  return spawn(program, words, options)
}
syncBuiltinESMExports()`

/** An npm that does what a test wants. */
const NPM = `#!/usr/bin/env node
new Function('require', process.env.NPM)(require)`

const INSTALLS = `
console.log('npm', process.env.NODE_ENV)
setTimeout(() => require('fs').mkdirSync('node_modules', { recursive: true }), 500)`

let project: string
const write = (file: string, content: string) => {
  fs.mkdirSync(path.dirname(path.join(project, file)), { recursive: true })
  fs.writeFileSync(path.join(project, file), content)
}
const lock = 'build/installing'

beforeEach(() => {
  project = fs.mkdtempSync(path.join(os.tmpdir(), 'a folder '))
  for (const name of ['run.mjs', 'resolve.mjs', 'ending.mjs'])
    write(`scripts/${name}`, fs.readFileSync(path.join(import.meta.dirname, name), 'utf8'))
  write('scripts/hello.ts', `console.log('hello')`)
  write('package-lock.json', '{}')
  write('machine.mjs', MACHINE)
  write('bin/npm', NPM)
  write('bin/npm.cmd', '@node "%~dp0npm" %*')
  fs.chmodSync(path.join(project, 'bin/npm'), 0o755)
})
afterEach(() => fs.rmSync(project, { recursive: true }))

function start(env = {}) {
  const PATH = [path.join(project, 'bin'), path.dirname(process.execPath), process.env.PATH].join(
    path.delimiter,
  )
  return spawn(
    process.execPath,
    ['--import', pathToFileURL(path.join(project, 'machine.mjs')).href, 'scripts/run.mjs', 'hello'],
    { cwd: project, env: { ...process.env, PATH, NPM: INSTALLS, ...env }, stdio: ['ignore', 'pipe', 'pipe'] },
  )
}
/** Reads both at once: Node drops what nobody reads when the process ends. */
const said = async ({ stdout, stderr }: ChildProcess) =>
  (await Promise.all([text(stdout!), text(stderr!)])).join('')

const INSTALLED = 'Installing packages …\nnpm undefined\nhello\n'

test.each([
  ['anywhere', {}],
  ['on Windows', { PLATFORM: 'win32', comspec: process.env.comspec ?? '/bin/sh' }],
  ['where everything is for production', { NODE_ENV: 'production' }],
])('the first start installs all packages, later ones none: %s', async (_where, env) => {
  expect(await said(start(env))).toBe(INSTALLED)
  expect(await said(start(env))).toBe('hello\n')
})

test('packages that somebody adds with npm itself aren’t installed again, those of a colleague are', async () => {
  await said(start())
  write('package-lock.json', '{"of": "a colleague"}')
  expect(await said(start())).toBe(INSTALLED)
  write('package-lock.json', '{"of": "npm install"}')
  write('node_modules/.package-lock.json', '{}')
  expect(await said(start())).toBe('hello\n')
  // Back on the colleague's branch.
  write('package-lock.json', '{"of": "a colleague"}')
  expect(await said(start())).toBe(INSTALLED)
})

test.each([
  ['long ago', '2001-01-01'],
  ['before the clock was set back', '2101-01-01'],
])('an installation that was killed holds up nobody: %s', async (_when, day) => {
  write(lock, '')
  fs.utimesSync(path.join(project, lock), new Date(day), new Date(day))
  expect(await said(start())).toBe(INSTALLED)
})

test('of two starts at once, one installs and the other waits', async () => {
  expect((await Promise.all([said(start()), said(start())])).toSorted()).toEqual([INSTALLED, 'hello\n'])
})

test('a folder that can’t be written to is named', async () => {
  write('build', '')
  expect(await said(start())).toMatch(/^Packages can't be installed here\. .*build'\n$/)
})

test('after an installation that failed the next one can begin at once', async () => {
  await said(start({ NPM: 'process.exit(1)' }))
  expect(fs.existsSync(path.join(project, lock))).toBe(false)
})

const signals: NodeJS.Signals[] = ['SIGTERM', 'SIGKILL']
test.each(signals)('%s also ends the installation, with all that npm has started', async signal => {
  const started = start({
    NPM: `
process.on('SIGTERM', () => {})
setInterval(() => {}, 1000)
const script = 'setInterval(() => {}, 1000); console.log("installing")'
require('child_process').spawn(process.execPath, ['-e', script], { stdio: 'inherit' })`,
  })
  let output = ''
  started.stdout.on('data', part => (output += part))
  await expect.poll(() => output).toContain('installing')
  started.kill(signal)
  // Fires once nobody can write to the output any more.
  await once(started, 'close')
})
