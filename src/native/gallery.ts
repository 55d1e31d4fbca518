import { NativeModules } from 'react-native'

/** The phone's gallery. Paths may carry "file://" in front or not. */
export interface Gallery {
  saveImage(path: string): Promise<unknown>
  saveVideo(path: string): Promise<unknown>
  /** A picture that the app has shown: it comes from the cache, not from the network. */
  saveCachedImage(url: string): Promise<unknown>
  /** The same picture as a file. */
  getCachedImageFile(url: string): Promise<string>
}

const host = (NativeModules.CommonRNModule ?? {}) as Partial<Gallery>

/** An older host can't; the words are for people. */
const tooOld = async (): Promise<never> => {
  throw new Error('App版本过低,请升级')
}

export const gallery: Gallery = {
  saveImage: host.saveImage ?? tooOld,
  saveVideo: host.saveVideo ?? tooOld,
  saveCachedImage: host.saveCachedImage ?? tooOld,
  getCachedImageFile: host.getCachedImageFile ?? tooOld,
}
