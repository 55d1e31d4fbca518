import { storage } from '../../native/files/storage'

const KEY = 'CustomEnvCacheKey'

export type DebugEnvType = 'DEBUG' | 'TEST' | 'PROD'

/** The server environment that a tester chose in a debug build. Takes effect when the app restarts. */
export const CustomEnvTool = {
  /** Resolves with "PROD", "TEST" or "DEBUG". */
  isDebugProdEnv: async (): Promise<string> => (await storage.getItem(KEY)) ?? 'TEST',
  choose: (environment: DebugEnvType): Promise<void> => storage.setItem(KEY, environment),
}
