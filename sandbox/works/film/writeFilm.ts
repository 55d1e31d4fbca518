import { BufferTarget, EncodedPacket, EncodedVideoPacketSource, Mp4OutputFormat, Output } from 'mediabunny'
import { Scope } from '../../../src/core/Scope'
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

/**
 * Returns an MP4 with VP8 video. Needs no installed encoder: after the first frame of a shot, frames only contain
 * motion vectors. Takes a second or two, and yields to other work after each frame.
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
  let written = 0
  for (const { first, seconds, at } of shots) {
    const count = Math.round(seconds * FRAMES_A_SECOND)
    for (let i = 0; i < count; i++) {
      const data = i ? movedFrame(width, height, at(i / FRAMES_A_SECOND)) : first
      const packet = new EncodedPacket(
        data,
        i ? 'delta' : 'key',
        written / FRAMES_A_SECOND,
        1 / FRAMES_A_SECOND,
      )
      await source.add(packet, { decoderConfig })
      written++
      await new Scope().pause(0)
    }
  }
  await output.finalize()
  return new Uint8Array(target.buffer!)
}
