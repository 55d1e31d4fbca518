import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  define: { __DEV__: 'true' },
  resolve: { alias: [{ find: /^react-native$/, replacement: at('simulator/node/react-native.ts') }] },
  test: { include: ['src/**/*.test.{ts,tsx}', 'simulator/**/*.test.{ts,tsx}', 'sandbox/**/*.test.ts'] },
})
