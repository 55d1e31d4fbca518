import { storage } from '../native/storage'

export type DebugEnvironment = 'DEBUG' | 'TEST' | 'PROD'

const KEY = 'CustomEnvCacheKey'

/** The servers that a debug build talks to, as chosen on the debug page. */
export const CustomEnvTool = {
  isDebugProdEnv: async () => ((await storage.getItem(KEY)) ?? 'TEST') as DebugEnvironment,
  store: (environment: DebugEnvironment) => storage.setItem(KEY, environment),
}
