import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { fileAddress, filePath } from '../../native/files/fileAddress'
import { files } from '../../native/files/files'
import { explainWriteError } from '../../native/files/StorageFullError'
import { type SoundFile, videoSound } from '../../native/media/videoSound'
import { photoPicker } from '../../native/pictures/photoPicker'

const log = createLog('AudioExtractor')

/** The host's error code for a video without sound. */
const SILENT = '-2'

export const AudioExtractor = {
  /** Lets the user choose a video, and resolves with its sound track; undefined if the user cancelled. */
  async chooseVideo(onPicked: () => void): Promise<SoundFile | undefined> {
    const video = await photoPicker.openVideos('voice')
    if (!video) return
    onPicked()
    try {
      return await AudioExtractor.extractAudio(video)
    } finally {
      // The picker made a copy, which may be large.
      background(files.remove(video), 'delete the copy of a video')
    }
  },

  /** Resolves once the whole file is written. */
  async extractAudio(video: string, target = `${files.documents}/extracted-audio.m4a`): Promise<SoundFile> {
    try {
      const sound = await videoSound.extractAudioFromVideo(filePath(video), target)
      return { ...sound, uri: fileAddress(sound.uri) }
    } catch (error) {
      log.info('no sound came out of the video', { error })
      const { code } = (error ?? {}) as { code?: unknown }
      throw String(code) === SILENT ? new Error('提取声音失败，视频未包含声音轨道') : explainWriteError(error)
    }
  },
}
