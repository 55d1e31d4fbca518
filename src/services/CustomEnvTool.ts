import { storage } from '../native/storage'

const KEY = 'CustomEnvCacheKey'

/** The servers that a debug build talks to, as a tester chose them. */
export const CustomEnvTool = {
  /** "PROD", "TEST" or "DEBUG". */
  isDebugProdEnv: async (): Promise<string> => (await storage.getItem(KEY)) ?? 'TEST',
}
