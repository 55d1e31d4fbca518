import {
  getPendingResultAsync,
  type ImagePickerOptions,
  type ImagePickerResult,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'
import { withStorageFullError } from '../files/StorageFullError'

/** A copy in the cache folder with all metadata, including the place. On iPhones pictures are mostly HEIC. */
export interface HandedFile {
  uri: string
  /** In pixels. */
  width: number
  height: number
}

/** The system's camera and photo library. Undefined means that the user cancelled. */
export interface SystemPicker {
  openCamera(): Promise<HandedFile | undefined>
  openLibrary(): Promise<HandedFile | undefined>
  openVideos(): Promise<HandedFile | undefined>
  /** Android: the picture or video that was chosen while the system had killed the app. Returns it once. */
  takeWaiting(): Promise<HandedFile | undefined>
}

const OPTIONS: ImagePickerOptions = { mediaTypes: ['images'], quality: 1 }

/** The chosen file is copied, which a full phone refuses. */
const firstOf = async (pick: () => Promise<ImagePickerResult>) =>
  (await withStorageFullError(pick)).assets?.[0]

export const systemPicker: SystemPicker = {
  openCamera: () => firstOf(() => launchCameraAsync(OPTIONS)),
  openLibrary: () => firstOf(() => launchImageLibraryAsync(OPTIONS)),
  openVideos: () => firstOf(() => launchImageLibraryAsync({ mediaTypes: ['videos'] })),
  async takeWaiting() {
    const waiting = await getPendingResultAsync()
    return waiting && 'assets' in waiting ? waiting.assets?.[0] : undefined
  },
}
