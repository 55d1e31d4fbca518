import { NativeModules } from 'react-native'
import { tooOld } from '../host/tooOld'

export interface SoundFile {
  /** Address of a local file. */
  uri: string
  name: string
  /** In bytes. */
  size: number
}

/** Extracts the sound of videos, from which voices are made. */
export interface VideoSound {
  /** Writes the sound track into a file. Rejects with the code "-2" if the video has none. */
  extractAudioFromVideo(video: string, target: string): Promise<SoundFile>
}

export const videoSound: VideoSound = {
  extractAudioFromVideo: (video, target) =>
    (NativeModules.RNVideoModule?.extractAudioFromVideo ?? tooOld)(video, target),
}
