import fs from 'node:fs'
import path from 'node:path'
import { root, tool } from './tools'

export type Platform = 'web' | 'android' | 'ios'

export interface BundleOptions {
  /** Readable code with warnings, for working on it. */
  dev?: boolean
}

/** The bundler works without network and tells nobody what it does. */
const QUIET = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_DOTENV: '1', CI: '1' }

async function expo(words: string[]) {
  const { ok, output } = await tool('expo/bin/cli', words, false, QUIET)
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
  if (platform === 'web') await frame(target, dev)
}

/** Puts the frame around the phone. */
async function frame(site: string, dev: boolean) {
  const source = path.join(root, 'simulator/frame')
  const scripts =
    fs.readFileSync(path.join(site, 'index.html'), 'utf8').match(/<script src=.*<\/script>/g) ?? []
  const page = (name: string) => fs.readFileSync(path.join(source, name), 'utf8')
  fs.writeFileSync(
    path.join(site, 'phone.html'),
    page('phone.html').replace('<!-- app -->', () => scripts.join('')),
  )
  fs.writeFileSync(path.join(site, 'index.html'), page('index.html'))
  await expo([
    ...['export:embed', '--platform', 'web', '--entry-file', 'simulator/frame/index.ts'],
    ...['--dev', String(dev), '--bundle-output', path.join(site, 'frame.js')],
  ])
}
