// npm start [--port N] [--no-open]: the app in a phone on this machine, with everything that it talks to.
import { spawn } from 'node:child_process'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { type Sandbox, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { build } from './build'
import { explained } from './explained'
import { root } from './tools'

const PORT = 8080
const { values } = parseArgs({
  options: { port: { type: 'string' }, 'no-open': { type: 'boolean', default: false } },
})

/** The wanted port; another one if it is taken and nobody asked for it by number. */
async function open(folder: string): Promise<Sandbox> {
  const options = { world, folder, keep: path.join(root, 'build', 'sandbox') }
  if (values.port) return start({ ...options, port: Number(values.port) })
  try {
    return await start({ ...options, port: PORT })
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
    console.log(`Port ${PORT} is taken, so another one is used. (--port chooses one.)`)
    return start({ ...options, port: 0 })
  }
}

function show(address: string) {
  const [program, ...words] = { darwin: ['open'], win32: ['cmd', '/c', 'start'] }[
    process.platform as string
  ] ?? ['xdg-open']
  // Without a desktop there is nothing to open: the address stands above.
  spawn(program!, [...words, address], { stdio: 'ignore', detached: true })
    .on('error', () => {})
    .unref()
}

await explained(async () => {
  const sandbox = await open(await build('web'))
  console.log(`\n  Sorvik is running at ${sandbox.address}\n  Ctrl+C ends it.\n`)
  if (!values['no-open']) show(sandbox.address)
  const stop = async () => {
    await sandbox.stop()
    process.exit()
  }
  process.once('SIGINT', stop)
  process.once('SIGTERM', stop)
})
