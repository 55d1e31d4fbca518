import fs from 'node:fs'
import path from 'node:path'
import { defineConfig, type Plugin } from 'vitest/config'

/** Vite's paths have slashes, on Windows as well. */
const at = (name: string, project = import.meta.dirname) => path.join(project, name).replaceAll('\\', '/')

/** Node gets the phone that the browser gets: a file of `src/native` is swapped for its twin. */
export const phone = (project?: string): Plugin => ({
  name: 'phone',
  enforce: 'pre',
  async resolveId(name, importer, options) {
    if (!importer || importer.startsWith(at('simulator', project))) return
    const found = await this.resolve(name, importer, { ...options, skipSelf: true })
    if (!found?.id.startsWith(at('src/native', project))) return
    const twin = found.id.replace(at('src/native', project), at('simulator/native', project))
    return fs.existsSync(twin) ? twin : found
  },
})

export default defineConfig({
  plugins: [phone()],
  define: { __DEV__: 'true' },
  resolve: { alias: [{ find: /^react-native$/, replacement: at('simulator/node/react-native.ts') }] },
  test: {
    // A test that passes has nothing to say.
    silent: 'passed-only',
    // Generous, for machines under heavy load.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 60_000 } },
    pool: 'threads',
    isolate: false,
    setupFiles: [at('simulator/node/startOver.ts'), at('simulator/node/computedValues.ts')],
    include: ['src/**/*.test.{ts,tsx}', 'simulator/**/*.test.{ts,tsx}', '{sandbox,scripts}/**/*.test.ts'],
  },
})
