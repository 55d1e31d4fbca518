import fs from 'node:fs'
import path from 'node:path'
import { root, tool } from './tools'

export type Platform = 'web' | 'android' | 'ios'

interface BundleOptions {
  /** Readable code with warnings, for working on it. */
  dev?: boolean
}

/** The bundler works without network and tells nobody what it does. */
const QUIET = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_DOTENV: '1', CI: '1' }

async function expo(words: string[]) {
  const { ok, output } = await tool('expo/bin/cli', words, QUIET)
  if (!ok) throw new Error(`The bundle could not be built.\n${output}`)
}

/**
 * Builds one platform's bundle into a folder: Hermes bytecode with its pictures for phones; for the browser a
 * site to be served from an origin's root, whose `index.html` is the phone's frame and `phone.html` the phone.
 */
export async function bundle(platform: Platform, folder: string, { dev = false }: BundleOptions = {}) {
  const target = path.resolve(root, folder)
  await expo([
    ...['export', '--platform', platform, '--output-dir', target],
    ...(dev ? ['--dev', '--no-minify', '--source-maps', 'inline'] : []),
  ])
  if (platform !== 'web') return
  sharpen(path.join(target, 'assets'))
  await frame(target, dev)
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
export const embed = (entry: string, file: string, platform: Platform = 'web', dev = false) =>
  expo([
    ...['export:embed', '--platform', platform, '--entry-file', entry],
    ...['--dev', String(dev), '--bundle-output', file],
    ...(platform === 'web' ? [] : ['--minify', 'false', '--unstable-transform-profile', 'hermes-stable']),
  ])

/** Where Expo puts a site's scripts. */
const CODE = '_expo/static/js/web'
const ICON = /<use href="phosphor:([\w-]+)"\/>/g
const icon = (name: string) =>
  fs
    .readFileSync(path.join(root, `node_modules/@phosphor-icons/core/assets/regular/${name}.svg`), 'utf8')
    .replace(/<\/?svg[^>]*>/g, '')

/** Puts the frame around the phone. */
async function frame(site: string, dev: boolean) {
  const at = (name: string) => path.join(site, name)
  const page = (name: string) =>
    fs
      .readFileSync(path.join(root, 'simulator', name, 'index.html'), 'utf8')
      .replace(ICON, (_, name) => icon(name))
  const scripts = fs.readFileSync(at('index.html'), 'utf8').match(/<script src=.*<\/script>/)?.[0] ?? ''
  const further = fs
    .readdirSync(at(CODE))
    .filter(name => name.endsWith('.js') && !scripts.includes(name))
    .map(name => `'/${CODE}/${name}'`)
  fs.writeFileSync(
    at('phone.html'),
    page('phone')
      .replace('<!-- app -->', () => scripts)
      .replace('/* further code */', () => further.join(', ')),
  )
  await embed('simulator/frame/index.ts', at('frame.js'), 'web', dev)
  // In the page itself: the phone starts without waiting for another file.
  const script = fs.readFileSync(at('frame.js'), 'utf8')
  fs.writeFileSync(
    at('index.html'),
    page('frame').replace('<!-- frame -->', () => `<script>${script}</script>`),
  )
  fs.rmSync(at('frame.js'))
}
