import { NativeModules } from 'react-native'
import { SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'

const decryption = NativeModules.KuvoFileDecryptModule as
  | { decryptEncFile?(path: string): Promise<string> }
  | undefined
const common = NativeModules.CommonRNModule as
  | { isLocalVideoPlayable?(path: string): Promise<boolean> }
  | undefined

/** A host that is silent for longer won't answer. */
const TEST_TIMEOUT = 5 * SECOND

/** The host's functions for downloaded media. Paths have no "file://". */
export const mediaHost = {
  /**
   * Decrypts a downloaded file whose address ends in ".enc", and resolves with the path of the result. Host and servers
   * agree on format and key. Undefined if the host can't decrypt.
   */
  decryptEncFile: decryption?.decryptEncFile?.bind(decryption),
  /** If the host can't tell, every file counts as playable: the player will report an error. */
  async isLocalVideoPlayable(path: string): Promise<boolean> {
    if (!common?.isLocalVideoPlayable) return true
    const test = common.isLocalVideoPlayable(path).catch(() => false)
    return withTimeout(test, TEST_TIMEOUT, () => new Error('The host doesn’t test clips')).catch(() => true)
  },
}
