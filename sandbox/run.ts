// The sandbox by itself: node --import ./scripts/resolve.mjs sandbox/run.ts [--port 8080] [--folder build/web]
// [--keep build/sandbox] [--trials 60]
import fs from 'node:fs'
import path from 'node:path'
import { parseArgs } from 'node:util'
import { start } from './Sandbox'
import { tinyWorld } from './testing/tinyWorld'
import type { World } from './world/types'

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '8080' },
    folder: { type: 'string' },
    keep: { type: 'string' },
    trials: { type: 'string' },
  },
})

const drawn = path.join(import.meta.dirname, 'world/world.ts')
const world: World = fs.existsSync(drawn) ? (await import(drawn)).world : tinyWorld

const sandbox = await start({
  world,
  port: Number(values.port),
  folder: values.folder,
  keep: values.keep,
  trials: values.trials === undefined ? undefined : Number(values.trials),
})

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, () => void sandbox.stop().then(() => process.exit()))
