import { createHash } from 'node:crypto'
import fs from 'node:fs'
import path from 'node:path'
import { bundle, type Platform } from './bundle'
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

/**
 * Builds a platform's bundle into a folder of `place`, unless nothing has changed since the last build. Returns its
 * folder.
 */
export async function build(platform: Platform, place = 'build'): Promise<string> {
  const folder = path.join(root, place, platform)
  const stamp = path.join(folder, '.sources')
  const sources = fingerprint()
  if (fs.existsSync(stamp) && fs.readFileSync(stamp, 'utf8') === sources) return folder
  console.log(`Building the app (${platform}) …`)
  // Another command may be building the same: each has a folder of its own until the bundle is complete.
  fs.mkdirSync(path.dirname(folder), { recursive: true })
  const own = fs.mkdtempSync(`${folder}-`)
  await bundle(platform, path.join(own, platform))
  fs.writeFileSync(path.join(own, platform, '.sources'), sources)
  // The folder comes last: its stamp says that the script and the map beside it are there.
  for (const name of fs.readdirSync(own).sort().reverse()) {
    const target = path.join(root, place, name)
    fs.rmSync(target, { recursive: true, force: true })
    fs.renameSync(path.join(own, name), target)
  }
  fs.rmdirSync(own)
  return folder
}
