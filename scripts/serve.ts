import { spawn } from 'node:child_process'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { networkAddresses } from '../sandbox/listen'
import { type Sandbox, type SandboxOptions, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { root } from './tools'

const PORT = 8080

type App = Pick<SandboxOptions, 'folder' | 'bundler'>

/** Starts the sandbox on the given port. Without one it uses the default port, or any free one if that is taken. */
async function open(app: App, port: string | undefined, isForPhones: boolean): Promise<Sandbox> {
  const options = { world, ...app, keep: path.join(root, 'build', 'sandbox'), isForPhones }
  if (port) return start({ ...options, port: Number(port) })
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
  const tellMissing = () => console.log('No browser could be opened from here: open the address yourself.')
  spawn(program!, [...words, address], { stdio: 'ignore', detached: true })
    .on('error', tellMissing)
    .on('exit', code => code && tellMissing())
    .unref()
}

const HELP = `
  --port N   takes this port
  --no-open  opens no browser
  --phones   lets real phones in the same network in
`

/**
 * Serves the app in a simulated phone, with all its servers, until Ctrl+C. `make` builds it, after the options were
 * checked.
 */
export async function serve(make: () => Promise<App>) {
  const { values } = parseArgs({
    options: {
      port: { type: 'string' },
      'no-open': { type: 'boolean', default: false },
      phones: { type: 'boolean', default: false },
      help: { type: 'boolean', default: false },
    },
  })
  if (values.help) return console.log(HELP)
  const sandbox = await open(await make(), values.port, values.phones)
  const { port } = new URL(sandbox.address)
  console.log(`\n  Sorvik is running at ${sandbox.address}`)
  if (values.phones)
    for (const host of networkAddresses()) console.log(`  Phones find it at http://${host}:${port}`)
  console.log('  Ctrl+C ends it.\n')
  if (!values['no-open']) show(sandbox.address)
  // Ctrl+C comes twice: from the terminal, and from the process that started this one.
  let stopping: Promise<void> | undefined
  const stop = () => (stopping ??= sandbox.stop().then(() => process.exit()))
  process.on('SIGINT', stop)
  process.on('SIGTERM', stop)
}
