import { NativeModules } from 'react-native'

/** The host's picture loader; only iOS has one that can be told what to keep. */
export const diskImages = {
  /** Fetches a picture into the disk cache; nobody waits for it. */
  keep: (uri: string): void => NativeModules.KuvoRNImageLoader?.pushDiskUrl?.(uri),
}
