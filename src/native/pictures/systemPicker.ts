import {
  getPendingResultAsync,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'

/** A copy in the cache folder with all metadata, including the place. On iPhones mostly HEIC. */
export interface HandedPicture {
  uri: string
  /** In pixels. */
  width: number
  height: number
}

/** The system's camera and photo library. Undefined means that the user cancelled. */
export interface SystemPicker {
  openCamera(): Promise<HandedPicture | undefined>
  openLibrary(): Promise<HandedPicture | undefined>
  /** Android: the picture that was chosen while the system had killed the app. Returns it once. */
  takeWaiting(): Promise<HandedPicture | undefined>
}

const OPTIONS: ImagePickerOptions = { mediaTypes: ['images'], quality: 1 }

export const systemPicker: SystemPicker = {
  openCamera: async () => (await launchCameraAsync(OPTIONS)).assets?.[0],
  openLibrary: async () => (await launchImageLibraryAsync(OPTIONS)).assets?.[0],
  async takeWaiting() {
    const waiting = await getPendingResultAsync()
    return waiting && 'assets' in waiting ? waiting.assets?.[0] : undefined
  },
}
