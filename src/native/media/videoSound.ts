import { launchImageLibraryAsync } from 'expo-image-picker'
import { NativeModules } from 'react-native'

export interface SoundFile {
  /** An address of the phone's own. */
  uri: string
  name: string
  /** In bytes. */
  size: number
}

/** Videos, as far as a voice can be taken out of them. */
export interface VideoSound {
  /** One out of the phone's library, by its address; nothing when the user thought better of it. */
  pickVideo(): Promise<string | undefined>
  /** Writes the sound track into a file. It fails with the code "-2" when the video has none. */
  extractAudioFromVideo(video: string, target: string): Promise<SoundFile>
}

export const videoSound: VideoSound = {
  async pickVideo() {
    const { assets } = await launchImageLibraryAsync({ mediaTypes: ['videos'] })
    return assets?.[0]?.uri
  },
  extractAudioFromVideo: (video, target) => NativeModules.RNVideoModule.extractAudioFromVideo(video, target),
}
