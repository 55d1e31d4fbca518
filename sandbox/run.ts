// Runs the sandbox alone: node scripts/run.mjs sandbox/run.ts [--port 8080] [--folder build/web] [--keep build/sandbox]
// [--trials 60] [--phones]
import { parseArgs } from 'node:util'
import { explained } from '../scripts/explained'
import { start } from './Sandbox'
import { world } from './world/world'

/**
 * Options arrive as text, so `port` and `trials` are converted below.
 */
const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8080' },
    folder: { type: 'string' },
    keep: { type: 'string' },
    trials: { type: 'string' },
    phones: { type: 'boolean' },
  },
})

await explained(async () => {
  // Without `--trials` the value stays undefined, as `Number(undefined)` would pass NaN.
  const sandbox = await start({
    world,
    port: Number(values.port),
    folder: values.folder,
    keep: values.keep,
    isForPhones: values.phones,
    trials: values.trials === undefined ? undefined : Number(values.trials),
  })
  // The process exits only after `stop` has finished. `once` drops the handler after the first
  // signal of its kind.
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.once(signal, () => void sandbox.stop().then(() => process.exit()))
})
