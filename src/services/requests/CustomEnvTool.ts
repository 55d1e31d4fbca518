import { storage } from '../../native/files/storage'

const KEY = 'CustomEnvCacheKey'

export type DebugEnvType = 'DEBUG' | 'TEST' | 'PROD'

/** The servers that a debug build talks to, as a tester chose them. It reads them once, at its start. */
export const CustomEnvTool = {
  /** "PROD", "TEST" or "DEBUG". */
  isDebugProdEnv: async (): Promise<string> => (await storage.getItem(KEY)) ?? 'TEST',
  choose: (environment: DebugEnvType): Promise<void> => storage.setItem(KEY, environment),
}
