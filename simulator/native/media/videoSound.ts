/*
 * Converts the sound in memory with mediabunny, dropping the picture and reducing the sound to one
 * channel at 16,000 Hz, then writes it through `files`.
 */
import type { VideoSound } from '../../../src/native/media/videoSound'
import { addressOf, files } from '../files/files'

/** The native module's error code for a video without sound. */
const NO_SOUND = '-2'

/** Extracts a video's sound track as a WAV file. */
export const videoSound: VideoSound = {
  async extractAudioFromVideo(video, target) {
    const { ALL_FORMATS, BlobSource, BufferTarget, Conversion, Input, Output, WavOutputFormat } =
      await import('mediabunny')
    const source = new BlobSource(await (await fetch(await addressOf(video))).blob())
    const input = new Input({ source, formats: ALL_FORMATS })
    if (!(await input.getPrimaryAudioTrack()))
      throw Object.assign(new Error('The video has no sound'), { code: NO_SOUND })
    const output = new Output({ format: new WavOutputFormat(), target: new BufferTarget() })
    const conversion = await Conversion.init({
      input,
      output,
      video: { discard: true },
      audio: { numberOfChannels: 1, sampleRate: 16_000 },
    })
    await conversion.execute()
    // The result is always WAV, so `clips/a.mp4` becomes `clips/a.wav`, with the name `a.wav`. A
    // target without an extension stays as it is.
    const uri = target.replace(/\.\w+$/, '.wav')
    // The buffer is filled only once the conversion has finished.
    const sound = new Uint8Array(output.target.buffer!)
    await files.write(uri, sound)
    return { uri, name: uri.slice(uri.lastIndexOf('/') + 1), size: sound.length }
  },
}
