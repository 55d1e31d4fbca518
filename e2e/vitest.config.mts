import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    root: import.meta.dirname,
    include: ['**/*.story.ts'],
    // A phone takes half a core here, and more while it starts.
    maxWorkers: 6,
    // Only a machine that is busy with other things needs so long.
    testTimeout: 300_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 60_000 } },
    silent: 'passed-only',
  },
})
