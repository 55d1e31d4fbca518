import { NativeModules } from 'react-native'

/** Lets the user save a file to a folder of their choice, and resolves afterwards. Undefined on an older host. */
export const exportFile: ((path: string, name: string) => Promise<unknown>) | undefined =
  NativeModules.CommonRNModule?.exportFileToFiles
