import { createHash } from 'node:crypto'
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

/** Builds a single script with all its imports: readable for a phone, minified for the browser. */
export const embed = (entry: string, file: string, platform: Platform = 'web', words: string[] = []) =>
  expo([
    ...['export:embed', '--platform', platform, '--entry-file', entry, '--dev', 'false'],
    ...['--minify', String(platform === 'web'), '--bundle-output', file, ...words],
  ])

/** Names of the phones' scripts: host apps look for React Native's own. */
const SCRIPTS = { android: 'index.android.bundle', ios: 'main.jsbundle' }

/**
 * Builds a platform's bundle into a folder. For phones: Hermes bytecode and, beside it, the pictures where React Native
 * looks for them; the source map lies beside the folder, since the whole folder is signed and uploaded.
 * For the browser: a site that must be served from the root of an origin; `index.html` is the phone's frame, `phone.html`
 * the phone.
 */
export async function bundle(platform: Platform, folder: string) {
  const target = path.resolve(root, folder)
  if (platform !== 'web') {
    // Without a separate source map the bytecode contains the line numbers, a fifth of its size.
    const words = ['--bytecode', '--sourcemap-output', `${target}.map`, '--assets-dest', target]
    return embed('index.ts', path.join(target, SCRIPTS[platform]), platform, words)
  }
  await expo(['export', '--platform', 'web', '--output-dir', target])
  sharpen(path.join(target, 'assets'))
  await finish(target)
}

/** Like `bundle` for a phone, but with a script that Node can run: `index.js`. */
export const bundleForNode = (platform: Platform, folder: string) =>
  embed('index.ts', path.join(folder, 'index.js'), platform, ['--assets-dest', folder])

/** Replaces pictures by their double density. Expo's web export uses the lowest. */
function sharpen(folder: string) {
  for (const name of fs.readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const file = path.join(folder, name)
    if (name.endsWith('@2x.png')) fs.renameSync(file, file.replace('@2x', ''))
    if (name.endsWith('@3x.png')) fs.rmSync(file)
  }
}

/** Returns the script tags of the page that the bundler has written. */
export const scriptsOf = (page: string) => page.match(/<script src=.*<\/script>/)?.[0] ?? ''

/** Folder of the scripts in the exported site. */
const CODE = '_expo/static/js/web'

/**
 * Joins all scripts that the phone doesn't start with: the browser takes far longer for hundreds of requests than for
 * their code. Returns the new script's address.
 */
function joinFurther(site: string, phone: string): string {
  const folder = path.join(site, CODE)
  const files = fs.readdirSync(folder).filter(name => name.endsWith('.js') && !phone.includes(name))
  const code = files.map(name => fs.readFileSync(path.join(folder, name), 'utf8')).join('\n')
  for (const name of files) fs.rmSync(path.join(folder, name))
  const script = `further-${createHash('md5').update(code).digest('hex')}.js`
  fs.writeFileSync(path.join(folder, script), code)
  return `/${CODE}/${script}`
}

/** Writes the pages of the simulated phone and its frame. */
async function finish(site: string) {
  const at = (name: string) => path.join(site, name)
  const phone = scriptsOf(fs.readFileSync(at('index.html'), 'utf8'))
  await embed('simulator/frame/index.ts', at('frame.js'))
  // Inline, so that the phone starts without another request.
  const frame = `<script>${fs.readFileSync(at('frame.js'), 'utf8')}</script>`
  fs.rmSync(at('frame.js'))
  writePages(site, { phone, frame, further: joinFurther(site, phone), languages: writeLanguages(site) })
}
