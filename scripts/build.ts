import { createHash } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import { HOUR } from '../src/core/time'
import { bundle, bundleForNode, type Platform } from './bundle'
import { root } from './tools'

/** Files and folders that go into a bundle. The lock file stands for the packages. */
export const SOURCES = [
  'src',
  'simulator',
  'index.ts',
  'index.web.ts',
  'app.json',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
]

function* files(place: string): Generator<string> {
  const full = path.join(root, place)
  if (!fs.existsSync(full)) return
  if (fs.statSync(full).isFile()) return yield full
  for (const name of fs.readdirSync(full).sort()) yield* files(path.join(place, name))
}

/** Returns a hash of all sources and of the settings that are compiled in. */
function fingerprint(): string {
  const hash = createHash('sha256')
  for (const file of SOURCES.flatMap(place => [...files(place)]))
    hash.update(file).update(fs.readFileSync(file))
  for (const [name, value] of Object.entries(process.env))
    if (name.startsWith('EXPO_PUBLIC_')) hash.update(name + value)
  return hash.digest('hex')
}

/** Folders of unfinished bundles have names that begin with this. */
const WORK = 'building-'

/**
 * Builds a platform's bundle into a folder of `place`, unless nothing has changed since the last build. Returns its
 * folder.
 */
export async function build(platform: Platform, place = 'build', write = bundle): Promise<string> {
  const folder = path.join(root, place, platform)
  const stamp = path.join(folder, '.sources')
  const sources = fingerprint()
  if (fs.existsSync(stamp) && fs.readFileSync(stamp, 'utf8') === sources) return folder
  console.log(`Building the app (${platform}) …`)
  const at = (name: string) => path.join(root, place, name)
  fs.mkdirSync(at(''), { recursive: true })
  // Builds that failed or were interrupted leave their folders.
  for (const name of fs.readdirSync(at('')).filter(name => name.startsWith(WORK)))
    if (Date.now() - fs.statSync(at(name)).mtimeMs > HOUR)
      fs.rmSync(at(name), { recursive: true, force: true })
  // Another command may be building the same: each has a folder of its own until the bundle is complete.
  const own = fs.mkdtempSync(at(WORK))
  await write(platform, path.join(own, platform))
  fs.writeFileSync(path.join(own, platform, '.sources'), sources)
  // The folder comes last: its stamp says that the script and the map beside it are there.
  for (const name of fs.readdirSync(own).sort().reverse()) {
    fs.rmSync(at(name), { recursive: true, force: true })
    fs.renameSync(path.join(own, name), at(name))
  }
  fs.rmdirSync(own)
  return folder
}

/** Builds a phone's bundle for stories: they run in Node, which doesn't know Hermes bytecode. Returns its folder. */
export const buildForNode = (system: Platform) => build(system, 'build/node', bundleForNode)
