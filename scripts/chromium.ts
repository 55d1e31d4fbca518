import { spawnSync } from 'node:child_process'
import fs from 'node:fs'
import path from 'node:path'
import { chromium as playwright } from 'playwright-core'
import { root } from './tools'

/** The first one draws pages and nothing around them: it starts in a third of the time. */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'msedge',
]
const ELSEWHERE = [
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
]

/** Where Playwright's own copy would be; it has none for some systems. */
function downloaded(): string[] {
  try {
    return [playwright.executablePath()]
  } catch {
    return []
  }
}

function find(): string | undefined {
  const { CHROMIUM } = process.env
  if (CHROMIUM) return CHROMIUM
  const onPath = (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap((folder: string) => NAMES.map(name => path.join(folder, name)))
  return [...onPath, ...ELSEWHERE, ...downloaded()].find(file => fs.existsSync(file))
}

const run = (program: string, ...words: string[]) =>
  spawnSync(program, words, {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  }).status === 0

/** The browser that stories run in; installed where that is possible without asking anybody. */
export function chromium(): string {
  const found = find()
  if (found) return found
  console.log('Installing Chromium …')
  // The system's own brings the libraries and fonts that it needs.
  const isInstalled =
    process.getuid?.() === 0 &&
    run('apt-get', 'update', '-qq') &&
    run('apt-get', 'install', '-y', '-qq', 'chromium-headless-shell', 'fonts-noto-cjk')
  if (!isInstalled)
    run(
      process.execPath,
      path.join(root, 'node_modules/playwright-core/cli.js'),
      'install',
      '--no-shell',
      'chromium',
    )
  const installed = find()
  if (installed) return installed
  throw new Error(
    'No Chromium found. Install Chromium or Chrome, or name its program in the variable CHROMIUM.',
  )
}

/** Software WebGL for machines without a graphics card, sound without a first touch. */
export const CHROMIUM_FLAGS = [
  '--use-gl=angle',
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--autoplay-policy=no-user-gesture-required',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
  '--no-first-run',
  // Who steers a browser is told where each message comes from. For the first one it would read all code twice, which
  // no person waits for.
  '--js-flags=--no-enable-lazy-source-positions',
]
