import { NativeModules } from 'react-native'
import { fileAddress, filePath } from '../files/fileAddress'
import { tooOld } from '../host/tooOld'
import { isAndroid } from '../platform'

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

/** Android's host takes a file by its address, iOS by its path. */
const place = (path: string) => {
  const bare = filePath(path)
  return isAndroid && bare.startsWith('/') ? fileAddress(bare) : bare
}

export const gallery: Gallery = {
  saveImage: async path => (host.saveImage ?? tooOld)(place(path)),
  saveVideo: async path => (host.saveVideo ?? tooOld)(place(path)),
  saveCachedImage: host.saveCachedImage ?? tooOld,
  getCachedImageFile: host.getCachedImageFile ?? tooOld,
}
