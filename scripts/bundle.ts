import fs from 'node:fs'
import path from 'node:path'
import { writeLanguages, writePages } from './pages'
import { root, tool } from './tools'

export type Platform = 'web' | 'android' | 'ios'

/** Keeps the bundler offline and without telemetry. */
export const QUIET = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_DOTENV: '1', CI: '1' }

async function expo(words: string[]) {
  const { ok, output } = await tool('expo/bin/cli', words, QUIET)
  if (!ok) throw new Error(`The bundle could not be built.\n${output}`)
}

/**
 * Builds a platform's bundle into a folder. For phones: Hermes bytecode and pictures, with the source map beside the
 * folder. For the browser: a site that must be served from the root of an origin; `index.html` is the phone's frame,
 * `phone.html` the phone.
 */
export async function bundle(platform: Platform, folder: string) {
  const target = path.resolve(root, folder)
  const isPhone = platform !== 'web'
  // Without a separate source map the bytecode contains the line numbers, a fifth of its size.
  const map = isPhone ? ['--source-maps', 'external'] : []
  await expo(['export', '--platform', platform, '--output-dir', target, ...map])
  if (isPhone) return takeOutMap(path.join(target, '_expo/static/js', platform), `${target}.map`)
  sharpen(path.join(target, 'assets'))
  await finish(target)
}

/** Moves the source map out, since the whole folder is signed and uploaded. */
function takeOutMap(folder: string, file: string) {
  const map = fs.readdirSync(folder).find(name => name.endsWith('.map'))
  if (!map) throw new Error('The bundler has written no source map.')
  fs.renameSync(path.join(folder, map), file)
}

/** Replaces pictures by their double density. Expo's web export uses the lowest. */
function sharpen(folder: string) {
  for (const name of fs.readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const file = path.join(folder, name)
    if (name.endsWith('@2x.png')) fs.renameSync(file, file.replace('@2x', ''))
    if (name.endsWith('@3x.png')) fs.rmSync(file)
  }
}

/** Builds a single script with all its imports. For a phone it is plain JavaScript, not bytecode. */
export const embed = (entry: string, file: string, platform: Platform = 'web') =>
  expo([
    ...['export:embed', '--platform', platform, '--entry-file', entry],
    ...['--dev', 'false', '--bundle-output', file],
    ...(platform === 'web' ? [] : ['--minify', 'false', '--unstable-transform-profile', 'hermes-stable']),
  ])

/** Returns the script tags of the page that the bundler has written. */
export const scriptsOf = (page: string) => page.match(/<script src=.*<\/script>/)?.[0] ?? ''

/** Folder of the scripts in the exported site. */
const CODE = '_expo/static/js/web'

/** Writes the pages of the simulated phone and its frame. */
async function finish(site: string) {
  const at = (name: string) => path.join(site, name)
  const phone = scriptsOf(fs.readFileSync(at('index.html'), 'utf8'))
  const further = fs
    .readdirSync(at(CODE))
    .filter(name => name.endsWith('.js') && !phone.includes(name))
    .map(name => `/${CODE}/${name}`)
  await embed('simulator/frame/index.ts', at('frame.js'))
  // Inline, so that the phone starts without another request.
  const frame = `<script>${fs.readFileSync(at('frame.js'), 'utf8')}</script>`
  fs.rmSync(at('frame.js'))
  writePages(site, { phone, frame, further, languages: writeLanguages(site) })
}
