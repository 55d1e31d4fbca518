import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    root: import.meta.dirname,
    include: ['**/*.story.ts'],
    // A phone takes half a core here, and more while it starts.
    maxWorkers: 6,
    testTimeout: 120_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    silent: 'passed-only',
  },
})
