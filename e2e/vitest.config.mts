import os from 'node:os'
import { defineConfig } from 'vitest/config'

/** See `slowTime.ts`. */
const speed = Number(process.env.APP_TIME || 1)

/** Bytes for the browser and the sandbox of a story. Its simulated phone takes half a core, and more while it starts. */
const PER_PHONE = 1.5e9
const memory = Math.min(os.totalmem(), process.constrainedMemory() || Number.POSITIVE_INFINITY)

export default defineConfig({
  test: {
    root: import.meta.dirname,
    include: ['**/*.story.ts'],
    maxWorkers: Math.max(1, Math.floor(Math.min(0.75 * os.availableParallelism(), memory / PER_PHONE))),
    // Tests that are interrupted leave no browsers behind.
    execArgv: ['--import', new URL('../scripts/ending.mjs', import.meta.url).href],
    // Generous, for machines under heavy load.
    testTimeout: 300_000 / speed,
    hookTimeout: 180_000 / speed,
    expect: { poll: { timeout: 60_000 / speed } },
    silent: 'passed-only',
  },
})
