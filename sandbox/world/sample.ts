import { BufferTarget, EncodedAudioPacketSource, EncodedPacket, OggOutputFormat, Output } from 'mediabunny'
import { readVoice } from './voice'

/** Duration of a packet in seconds. */
const PACKET = 0.06

/** Returns the header of an Opus stream: one channel, 312 samples to skip, no gain. */
function opusHead(sampleRate: number): Uint8Array {
  const head = Buffer.alloc(19)
  head.write('OpusHead')
  head.set([1, 1], 8)
  head.writeUInt16LE(312, 10)
  head.writeUInt32LE(sampleRate, 12)
  return head
}

/** Converts a role's voice file to Ogg, which any player supports. */
export async function sampleOf(voice: Uint8Array): Promise<Uint8Array<ArrayBuffer>> {
  const { sampleRate, sentences } = readVoice(voice)
  const source = new EncodedAudioPacketSource('opus')
  const target = new BufferTarget()
  const output = new Output({ format: new OggOutputFormat(), target })
  output.addAudioTrack(source)
  await output.start()
  const decoderConfig = { codec: 'opus', numberOfChannels: 1, sampleRate, description: opusHead(sampleRate) }
  for (const [index, packet] of sentences.flat().entries())
    await source.add(new EncodedPacket(packet, 'key', index * PACKET, PACKET), { decoderConfig })
  await output.finalize()
  return new Uint8Array(target.buffer!)
}

/** Returns the duration in milliseconds. */
export const lengthOf = (voice: Uint8Array): number =>
  Math.round(readVoice(voice).sentences.flat().length * PACKET * 1000)
