import { spawnSync } from 'node:child_process'
import fs from 'node:fs'
import path from 'node:path'
import { chromium as playwright } from 'playwright-core'
import { root } from './tools'

/** Program names in order of preference: the headless shell starts in a third of the time. */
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

/** Returns the path of Playwright's own browser. Playwright throws on systems that it doesn't support. */
function downloaded(): string[] {
  try {
    return [playwright.executablePath()]
  } catch {
    return []
  }
}

/** Returns where Chrome and Edge are on Windows, which has Edge in any case. */
const onWindows = () =>
  ['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA']
    .flatMap(name => process.env[name] ?? [])
    .flatMap(folder => [
      path.join(folder, 'Google/Chrome/Application/chrome.exe'),
      path.join(folder, 'Microsoft/Edge/Application/msedge.exe'),
    ])

function find(): string | undefined {
  const { CHROMIUM } = process.env
  if (CHROMIUM) return CHROMIUM
  const onPath = (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap((folder: string) => NAMES.map(name => path.join(folder, name)))
  return [...onPath, ...onWindows(), ...ELSEWHERE, ...downloaded()].find(file => fs.existsSync(file))
}

const run = (program: string, ...words: string[]) =>
  spawnSync(program, words, {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  }).status === 0

/** Returns the browser for the tests. Installs one if that is possible without a question to the user. */
export function chromium(): string {
  const found = find()
  if (found) return found
  console.log('Installing Chromium …')
  // The system's package is preferred: it installs the libraries and fonts that the browser needs.
  const isInstalled =
    process.getuid?.() === 0 &&
    // `flock`: apt fails if another command installs the browser right now.
    run('flock', '/', 'apt-get', 'update', '-qq') &&
    run('flock', '/', 'apt-get', 'install', '-yqq', 'chromium-headless-shell', 'fonts-noto-cjk')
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

/** WebGL without a GPU, and sound without a user gesture. */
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
  // With remote control Chromium records the source position of each console message, for which it parses all code a
  // second time.
  '--js-flags=--no-enable-lazy-source-positions',
]
