import { spawn } from 'node:child_process'
import fs from 'node:fs'
import net, { type AddressInfo } from 'node:net'
import path from 'node:path'
import { createInterface } from 'node:readline'
import type { Readable } from 'node:stream'
import { setTimeout as pause } from 'node:timers/promises'
import { Bundler } from '../sandbox/Bundler'
import { QUIET, scriptsOf } from './bundle'
import { writePages } from './pages'
import { ENDING } from './tools'

/**
 * Makes the bundler watch the sources and put all code into one script, and keeps it from changing the project's
 * configuration.
 */
const FOLLOWING = {
  CI: '0',
  EXPO_NO_METRO_LAZY: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
  EXPO_UNSTABLE_HEADLESS: '1',
}

const freePort = () =>
  new Promise<number>(resolve => {
    const server = net.createServer().listen(0, () => {
      const { port } = server.address() as AddressInfo
      server.close(() => resolve(port))
    })
  })

/** Prints only errors in the code, without the bundler's own stack. The app's log is in the browser's console. */
function tellFaults(stdout: Readable) {
  let isFault = false
  createInterface(stdout).on('line', line => {
    isFault = line.startsWith(' ERROR') || (isFault && /^($|[ >])/.test(line))
    if (isFault && !line.startsWith('    at ')) console.error(line)
  })
}

/** Starts a bundler that rebuilds the app whenever a source changes. Returns what the sandbox needs to serve it. */
export async function followSources(project: string) {
  const port = await freePort()
  const cli = path.join(project, 'node_modules/expo/bin/cli')
  const words = [...ENDING, cli, 'start', '--localhost', '--port', String(port)]
  const bundler = spawn(process.execPath, words, {
    cwd: project,
    env: { ...process.env, ...QUIET, ...FOLLOWING },
    stdio: ['ignore', 'pipe', 'ignore'],
  })
  tellFaults(bundler.stdout!)
  while (bundler.exitCode === null) {
    const page = await fetch(`http://localhost:${port}`).catch(() => pause(100))
    if (!page) continue
    const phone = scriptsOf(await page.text())
    const folder = path.join(project, 'build', 'dev')
    fs.mkdirSync(folder, { recursive: true })
    writePages(folder, { phone, frame: phone.replace('index.web.ts', 'simulator/frame/index.ts') })
    return { folder, bundler: new Bundler(port) }
  }
  throw new Error('The bundler could not be started.')
}
