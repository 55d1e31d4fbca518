import { NativeModules } from 'react-native'
import { fileAddress, filePath } from '../files/fileAddress'
import { tooOld } from '../host/tooOld'
import { isAndroid } from '../platform'
import { saved } from './saved'

/** The phone's gallery. Takes plain paths and "file://" addresses. Saving rejects if the gallery doesn't have the file. */
export interface Gallery {
  saveImage(path: string): Promise<unknown>
  saveVideo(path: string): Promise<unknown>
  /**
   * Saves a picture that the app has shown before. React Native's picture cache usually has it; otherwise the host
   * downloads it.
   */
  saveCachedImage(url: string): Promise<unknown>
  /** Resolves with a file of such a picture, whose address only the host's own share modules get. */
  getCachedImageFile(url: string): Promise<string>
}

const host = (NativeModules.CommonRNModule ?? {}) as Partial<Gallery>

/** Android's host takes "file://" addresses, iOS plain paths. */
const place = (path: string) => {
  const bare = filePath(path)
  return isAndroid && bare.startsWith('/') ? fileAddress(bare) : bare
}

export const gallery: Gallery = {
  saveImage: async path => saved((host.saveImage ?? tooOld)(place(path))),
  saveVideo: async path => saved((host.saveVideo ?? tooOld)(place(path))),
  saveCachedImage: async url => saved((host.saveCachedImage ?? tooOld)(url)),
  getCachedImageFile: host.getCachedImageFile ?? tooOld,
}
