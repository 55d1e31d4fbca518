import { NativeModules } from 'react-native'

/** The host's picture cache; iOS only. */
export const diskImages = {
  /** Downloads a picture into the cache, in the background. */
  keep: (uri: string): void => NativeModules.KuvoRNImageLoader?.pushDiskUrl?.(uri),
}
