import {
  getPendingResultAsync,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
} from 'expo-image-picker'

/** A copy in the caches, with all that the camera wrote into it, the place too. iPhones mostly hand over HEIC. */
export interface HandedPicture {
  uri: string
  /** In pixels. */
  width: number
  height: number
}

/** The system's own camera and photo library. They give nothing when the user thought better of it. */
export interface SystemPicker {
  openCamera(): Promise<HandedPicture | undefined>
  openLibrary(): Promise<HandedPicture | undefined>
  /** Android: what was chosen while the system had ended the app. It is told once. */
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
