// Runs a command of this folder, or any script: `node scripts/run.mjs sandbox/talk.ts`. All npm scripts use it. It has
// to run on Node 20: it installs missing packages, then starts the command with the project's own Node.
import { spawn, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const at = file => path.join(root, file)
const [command, ...words] = process.argv.slice(2)

const fail = sentence => {
  console.error(sentence)
  process.exit(1)
}
const FULL = 'The disk is full. Free some space and try again.'

if (Number.parseInt(process.versions.node, 10) < 20)
  fail(`This needs Node.js 20 or newer; this is ${process.versions.node}.`)

// Tests and builds need all packages.
delete process.env.NODE_ENV

/** npm starts this process in a shell, which ends without passing on signals. */
const parent = process.ppid

/** Runs a program until its end, and returns its exit code. It is ended with this process, by Ctrl+C or any signal. */
function run(program, words, options) {
  const child = spawn(program, words, { cwd: root, stdio: 'inherit', ...options })
  let isEnded = false
  // A group's number may belong to others once its program has ended.
  const kill = signal =>
    options.detached && child.kill(0) ? process.kill(-child.pid, signal) : child.kill(signal)
  const end = signal => {
    isEnded = true
    kill(signal)
    // npm would install on for a minute.
    setTimeout(kill, 3000, 'SIGKILL')
  }
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, end)
  if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === parent || end(), 500).unref()
  return new Promise(resolve =>
    child.on('exit', status => (isEnded ? process.exit(status ?? 1) : resolve(status ?? 1))),
  )
}

/** The packages' own Node can't run on every system: not on Alpine Linux. */
const own = at('node_modules/node/bin/node')
const isNew = Number.parseInt(process.versions.node, 10) >= 24
const findNode = () =>
  spawnSync(own, ['--version']).status === 0 ? own : isNew ? process.execPath : undefined

/** Names the system, because a container that shares the folder needs other packages. */
const stamp = at(`node_modules/.installed-${process.platform}-${process.arch}`)
const wanted = createHash('sha256')
  .update(fs.readFileSync(at('package-lock.json')))
  .digest('hex')
const time = file => fs.statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0
/** npm writes this list last. */
const listed = () => time(at('node_modules/.package-lock.json'))
/** Whether somebody has installed packages with npm itself since then. */
const isNpms = () => [stamp, at('package-lock.json')].every(file => time(file) <= listed())
/** Where there is no stamp, the packages' own Node tells whether they are for this system: it only runs there. */
const isInstalled = () =>
  fs.existsSync(stamp)
    ? ((fs.readFileSync(stamp, 'utf8') === wanted && time(stamp) >= listed()) || isNpms()) && findNode()
    : isNpms() && findNode() === own

/**
 * Only one process may install at a time, since two would delete each other's files. It touches this file each second;
 * after five seconds without that it has ended.
 */
const lock = at('build/installing')
function lockOut() {
  fs.mkdirSync(at('build'), { recursive: true })
  try {
    fs.writeFileSync(lock, '', { flag: 'wx' })
    return true
  } catch (error) {
    if (error.code !== 'EEXIST') throw error
    // Its time lies ahead if the clock was set back.
    const touched = fs.statSync(lock, { throwIfNoEntry: false })?.mtimeMs
    if (Math.abs(Date.now() - touched) > 5000) fs.rmSync(lock, { force: true })
    return false
  }
}

function isFull() {
  const { bavail, bsize } = fs.statfsSync(root)
  return bavail * bsize < 50e6
}

async function install() {
  console.log('Installing packages …')
  const watch = setInterval(() => {
    fs.utimes(lock, new Date(), new Date(), () => {})
    if (!isFull()) return
    // npm would go on for minutes.
    clearInterval(watch)
    console.error(FULL)
    process.kill(process.pid, 'SIGTERM')
  }, 1000)
  // Windows runs npm only in a shell. Elsewhere a shell would keep signals to itself, so npm takes its place.
  const isWindows = process.platform === 'win32'
  const npm = `${isWindows ? '' : 'exec '}npm ci --no-audit --loglevel=error`
  const status = await run(npm, [], {
    shell: true,
    // In a group of its own, so that signals also end what npm has started.
    detached: !isWindows,
    // SIGKILL can't be passed on: npm notices by itself.
    env: {
      ...process.env,
      NODE_OPTIONS: `${process.env.NODE_OPTIONS ?? ''} --import ${new URL('ending.mjs', import.meta.url)}`,
    },
  })
  clearInterval(watch)
  if (isFull()) fail(FULL)
  if (status !== 0) fail('The packages could not be installed. npm says above what is wrong.')
  if (!findNode())
    fail(
      `Node.js 24 could not be installed beside the packages, and this one is ${process.versions.node}. Install Node.js 24.`,
    )
  fs.writeFileSync(stamp, wanted)
}

try {
  for (let waits = 0; !isInstalled(); ) {
    if (!lockOut()) {
      if (++waits === 20) console.log('Another command is installing the packages …')
      await pause(300)
      continue
    }
    const unlock = () => fs.rmSync(lock, { force: true })
    process.on('exit', unlock)
    if (!isInstalled()) await install()
    process.off('exit', unlock)
    unlock()
  }
} catch ({ code, message }) {
  fail(code === 'ENOSPC' ? FULL : `Packages can't be installed here. Make the folder writable: ${message}`)
}
const node = findNode()

// Bundles for release get the addresses and keys of a deployment: from the environment, or from a file that isn't in
// the repository. Everything else uses the sandbox.
const deployment = at('settings.local.json')
if (command !== 'bundles') delete process.env.EXPO_PUBLIC_SETTINGS
else if (fs.existsSync(deployment)) {
  if (process.env.EXPO_PUBLIC_SETTINGS)
    console.log('The settings are those of the variable EXPO_PUBLIC_SETTINGS, not of settings.local.json.')
  process.env.EXPO_PUBLIC_SETTINGS ??= fs.readFileSync(deployment, 'utf8')
}

const status = await run(
  node,
  [
    '--disable-warning=ExperimentalWarning',
    '--disable-warning=MODULE_TYPELESS_PACKAGE_JSON',
    ...['--import', './scripts/resolve.mjs', '--import', './scripts/ending.mjs'],
    at(command.endsWith('.ts') ? command : `scripts/${command}.ts`),
    ...words,
  ],
  { env: { ...process.env, PATH: path.dirname(node) + path.delimiter + process.env.PATH } },
)
process.exit(status)
