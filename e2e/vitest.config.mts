import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    root: import.meta.dirname,
    include: ['**/*.story.ts'],
    // A simulated phone takes half a core, and more while it starts.
    maxWorkers: 6,
    // Generous, for machines under heavy load.
    testTimeout: 300_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 60_000 } },
    silent: 'passed-only',
  },
})
