import { BufferTarget, EncodedPacket, EncodedVideoPacketSource, Mp4OutputFormat, Output } from 'mediabunny'
import { movedFrame, type Shift } from './movedFrame'

const FRAMES_A_SECOND = 25

/** A picture and its movement. */
export interface Shot {
  /** The picture as a VP8 key frame. */
  first: Uint8Array
  seconds: number
  /** Returns the shift of all pixels at a time in seconds. */
  at(seconds: number): Shift
}

/** Yields to other work after each frame, without a timer: on a busy computer each one would wait for its turn. */
async function framesOf({ first, seconds, at }: Shot, width: number, height: number) {
  const frames = [first]
  while (frames.length < Math.round(seconds * FRAMES_A_SECOND)) {
    frames.push(movedFrame(width, height, at(frames.length / FRAMES_A_SECOND)))
    await new Promise(resolve => setImmediate(resolve))
  }
  return frames
}

/**
 * Returns an MP4 with VP8 video. Needs no installed encoder: after the first frame of a shot, frames only contain
 * motion vectors. Takes a second or two; a shot that appears several times is made once.
 */
export async function writeFilm(width: number, height: number, shots: Shot[]): Promise<Uint8Array> {
  const source = new EncodedVideoPacketSource('vp8')
  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat({ fastStart: 'in-memory' }), target })
  output.addVideoTrack(source, { frameRate: FRAMES_A_SECOND })
  await output.start()
  const colours = {
    matrix: 'smpte170m',
    primaries: 'smpte170m',
    transfer: 'smpte170m',
    fullRange: false,
  } as const
  const decoderConfig = { codec: 'vp8', codedWidth: width, codedHeight: height, colorSpace: colours }
  const made = new Map<Shot, Uint8Array[]>()
  let written = 0
  for (const shot of shots) {
    const frames = made.get(shot) ?? (await framesOf(shot, width, height))
    made.set(shot, frames)
    for (const [i, data] of frames.entries()) {
      const time = written++ / FRAMES_A_SECOND
      const packet = new EncodedPacket(data, i ? 'delta' : 'key', time, 1 / FRAMES_A_SECOND)
      await source.add(packet, { decoderConfig })
    }
  }
  await output.finalize()
  return new Uint8Array(target.buffer!)
}
