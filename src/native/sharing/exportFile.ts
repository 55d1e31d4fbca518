import { NativeModules } from 'react-native'

/** Lets people save a file where they want; it ends when they have. An older host can't. */
export const exportFile: ((path: string, name: string) => Promise<unknown>) | undefined =
  NativeModules.CommonRNModule?.exportFileToFiles
