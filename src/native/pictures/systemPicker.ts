import {
  getPendingResultAsync,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'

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

export const systemPicker: SystemPicker = {
  openCamera: async () => (await launchCameraAsync(OPTIONS)).assets?.[0],
  openLibrary: async () => (await launchImageLibraryAsync(OPTIONS)).assets?.[0],
  openVideos: async () => (await launchImageLibraryAsync({ mediaTypes: ['videos'] })).assets?.[0],
  async takeWaiting() {
    const waiting = await getPendingResultAsync()
    return waiting && 'assets' in waiting ? waiting.assets?.[0] : undefined
  },
}
