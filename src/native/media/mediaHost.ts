import { NativeModules } from 'react-native'

const decryption = NativeModules.KuvoFileDecryptModule as
  | { decryptEncFile?(path: string): Promise<string> }
  | undefined
const common = NativeModules.CommonRNModule as
  | { isLocalVideoPlayable?(path: string): Promise<boolean> }
  | undefined

/** What the host knows of downloaded media. Paths go without "file://". */
export const mediaHost = {
  /** Gives the path of the readable file. Missing on a host that can't decrypt. */
  decryptEncFile: decryption?.decryptEncFile?.bind(decryption),
  /** A host that can't tell calls every file playable: the player finds out. */
  async isLocalVideoPlayable(path: string): Promise<boolean> {
    if (!common?.isLocalVideoPlayable) return true
    return common.isLocalVideoPlayable(path).catch(() => false)
  },
}
