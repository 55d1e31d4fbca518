import fs from 'node:fs'
import path from 'node:path'
import { writeLanguages, writePages } from './pages'
import { root, tool } from './tools'

export type Platform = 'web' | 'android' | 'ios'

/** The bundler works without network and tells nobody what it does. */
export const QUIET = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_DOTENV: '1', CI: '1' }

async function expo(words: string[]) {
  const { ok, output } = await tool('expo/bin/cli', words, QUIET)
  if (!ok) throw new Error(`The bundle could not be built.\n${output}`)
}

/**
 * Builds one platform's bundle into a folder: Hermes bytecode with its pictures for phones, and beside the folder its
 * source map; for the browser a site to be served from an origin's root, whose `index.html` is the phone's frame and
 * `phone.html` the phone.
 */
export async function bundle(platform: Platform, folder: string) {
  const target = path.resolve(root, folder)
  const isPhone = platform !== 'web'
  // Without a map the bytecode itself would name each line of code: a fifth of what phones load.
  const map = isPhone ? ['--source-maps', 'external'] : []
  await expo(['export', '--platform', platform, '--output-dir', target, ...map])
  if (isPhone) return takeOutMap(path.join(target, '_expo/static/js', platform), `${target}.map`)
  sharpen(path.join(target, 'assets'))
  await finish(target)
}

/** All of a phone's folder is signed and uploaded. */
function takeOutMap(folder: string, file: string) {
  const map = fs.readdirSync(folder).find(name => name.endsWith('.map'))
  if (!map) throw new Error('The bundler has written no source map.')
  fs.renameSync(path.join(folder, map), file)
}

/** Expo gives a browser the coarsest of each picture's densities: here that one is drawn for sharp screens. */
function sharpen(folder: string) {
  for (const name of fs.readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const file = path.join(folder, name)
    if (name.endsWith('@2x.png')) fs.renameSync(file, file.replace('@2x', ''))
    if (name.endsWith('@3x.png')) fs.rmSync(file)
  }
}

/** Builds one script, with everything that it imports; for a phone, what its bytecode is made of. */
export const embed = (entry: string, file: string, platform: Platform = 'web') =>
  expo([
    ...['export:embed', '--platform', platform, '--entry-file', entry],
    ...['--dev', 'false', '--bundle-output', file],
    ...(platform === 'web' ? [] : ['--minify', 'false', '--unstable-transform-profile', 'hermes-stable']),
  ])

/** The scripts that the bundler's own page names. */
export const scriptsOf = (page: string) => page.match(/<script src=.*<\/script>/)?.[0] ?? ''

/** Where the bundler puts a site's scripts. */
const CODE = '_expo/static/js/web'

/** Puts the phone around the app, and the frame around the phone. */
async function finish(site: string) {
  const at = (name: string) => path.join(site, name)
  const phone = scriptsOf(fs.readFileSync(at('index.html'), 'utf8'))
  const further = fs
    .readdirSync(at(CODE))
    .filter(name => name.endsWith('.js') && !phone.includes(name))
    .map(name => `/${CODE}/${name}`)
  await embed('simulator/frame/index.ts', at('frame.js'))
  // In the page itself: the phone starts without waiting for another file.
  const frame = `<script>${fs.readFileSync(at('frame.js'), 'utf8')}</script>`
  fs.rmSync(at('frame.js'))
  writePages(site, { phone, frame, further, languages: writeLanguages(site) })
}
