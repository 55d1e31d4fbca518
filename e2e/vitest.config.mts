import { defineConfig } from 'vitest/config'

/** See `slowTime.ts`. */
const speed = Number(process.env.APP_TIME || 1)

export default defineConfig({
  test: {
    root: import.meta.dirname,
    include: ['**/*.story.ts'],
    // A simulated phone takes half a core, and more while it starts.
    maxWorkers: 6,
    // Generous, for machines under heavy load.
    testTimeout: 300_000 / speed,
    hookTimeout: 180_000 / speed,
    expect: { poll: { timeout: 60_000 / speed } },
    silent: 'passed-only',
  },
})
