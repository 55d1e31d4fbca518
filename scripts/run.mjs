// Runs a command of this folder, or any script: `node scripts/run.mjs sandbox/talk.ts`. All npm scripts use it. It has
// to run on Node 20: it installs missing packages, then starts the command with the project's own Node.
import { spawn, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const at = file => path.join(root, file)
const [command, ...words] = process.argv.slice(2)

const fail = sentence => {
  console.error(sentence)
  process.exit(1)
}

if (Number.parseInt(process.versions.node, 10) < 20)
  fail(`This needs Node.js 20 or newer; this is ${process.versions.node}.`)

const own = at('node_modules/node/bin/node')
const isNew = Number.parseInt(process.versions.node, 10) >= 24
const findNode = () => (fs.existsSync(own) ? own : isNew ? process.execPath : undefined)

const stamp = at('node_modules/.installed')
const wanted = createHash('sha256')
  .update(fs.readFileSync(at('package-lock.json')))
  .digest('hex')
const isInstalled = () => findNode() && fs.existsSync(stamp) && fs.readFileSync(stamp, 'utf8') === wanted

/** Only one process may install at a time, since two would delete each other's files. Others wait for it. */
const lock = at('build/installing')
function lockOut() {
  fs.mkdirSync(at('build'), { recursive: true })
  try {
    fs.writeFileSync(lock, String(process.pid), { flag: 'wx' })
    return true
  } catch {
    try {
      process.kill(Number(fs.readFileSync(lock, 'utf8')), 0)
    } catch {
      // The process that held the lock has ended.
      fs.rmSync(lock, { force: true })
    }
    return false
  }
}
while (!isInstalled()) {
  if (!lockOut()) {
    Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 300)
    continue
  }
  try {
    if (!isInstalled()) install()
  } finally {
    fs.rmSync(lock, { force: true })
  }
}

function install() {
  console.log('Installing packages …')
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm'
  const { status } = spawnSync(npm, ['ci', '--loglevel=error'], { cwd: root, stdio: 'inherit' })
  const { bavail, bsize } = fs.statfsSync(root)
  if (bavail * bsize < 50e6) fail('The disk is full. Free some space and try again.')
  if (status !== 0) fail('The packages could not be installed. npm says above what is wrong.')
  if (!findNode())
    fail(
      `Node.js 24 could not be installed beside the packages, and this one is ${process.versions.node}. Install Node.js 24.`,
    )
  fs.writeFileSync(stamp, wanted)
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

const work = spawn(
  node,
  [
    '--disable-warning=ExperimentalWarning',
    '--disable-warning=MODULE_TYPELESS_PACKAGE_JSON',
    '--import',
    './scripts/resolve.mjs',
    at(command.endsWith('.ts') ? command : `scripts/${command}.ts`),
    ...words,
  ],
  {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, PATH: path.dirname(node) + path.delimiter + process.env.PATH },
  },
)
// Ctrl+C reaches both processes. Other signals, and the end of the npm that started this process, are passed on to the
// command.
process.on('SIGINT', () => {})
for (const signal of ['SIGTERM', 'SIGHUP']) process.on(signal, () => work.kill(signal))
const parent = process.ppid
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === parent || work.kill(), 500).unref()
work.on('exit', status => process.exit(status ?? 1))
