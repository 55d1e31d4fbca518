/*
 * Repeats the encoded packets of a film without decoding them, and writes them to a new MP4 in
 * memory. Picture and sound are read and filled separately, each with its own clock, so their
 * loops may differ in length. Tracks have to be added before the output starts, and the buffer is
 * only read once it is finalized.
 */
import {
  BufferSource,
  BufferTarget,
  EncodedAudioPacketSource,
  type EncodedPacket,
  EncodedPacketSink,
  EncodedVideoPacketSource,
  Input,
  MP4,
  Mp4OutputFormat,
  Output,
} from 'mediabunny'

const open = (film: Uint8Array) => new Input({ source: new BufferSource(film), formats: [MP4] })

/**
 * Repeats a film until it has this duration, with its own sound or that of another film. Each repetition starts at
 * another scene, if there are several.
 */
export async function lengthened(film: Uint8Array, seconds: number, heard = film): Promise<Uint8Array> {
  const target = new BufferTarget()
  const output = new Output({ format: new Mp4OutputFormat({ fastStart: 'in-memory' }), target })
  const [picture, sound] = await Promise.all([
    open(film).getPrimaryVideoTrack(),
    open(heard).getPrimaryAudioTrack(),
  ])
  // A picture track is required, whereas a film without sound just gets no audio track.
  const pictures = new EncodedVideoPacketSource((await picture!.getCodec())!)
  output.addVideoTrack(pictures)
  const sounds = sound && new EncodedAudioPacketSource((await sound.getCodec())!)
  if (sounds) output.addAudioTrack(sounds)
  await output.start()

  const read = async (track: NonNullable<typeof picture | typeof sound>) => {
    const packets: EncodedPacket[] = []
    for await (const packet of new EncodedPacketSink(track).packets()) packets.push(packet)
    return packets
  }
  const fill = async (packets: EncodedPacket[], add: (packet: EncodedPacket) => Promise<void>) => {
    // Positions of the key packets, the only ones at which decoding can begin.
    const starts = packets.flatMap(({ type }, at) => (type === 'key' ? at : []))
    // The tolerance keeps rounding errors in the summed durations from adding one more packet.
    for (let time = 0, turn = 0; time < seconds - 0.01; turn++) {
      // All audio packets are key packets, so sound always starts at its beginning.
      const first = starts.length < packets.length ? starts[(5 * turn) % starts.length]! : 0
      // Plays from the chosen key packet to the end, then from the beginning up to it. With starts
      // 0, 60 and 120, the turns begin at 0, 120 and 60.
      for (const packet of [...packets.slice(first), ...packets.slice(0, first)]) {
        if (time >= seconds - 0.01) break
        // Original timestamps would jump back at each repetition, so the running sum of durations
        // replaces them.
        await add(packet.clone({ timestamp: time }))
        time += packet.duration
      }
    }
  }
  const config = { decoderConfig: (await picture!.getDecoderConfig())! }
  await fill(await read(picture!), packet => pictures.add(packet, config))
  if (sounds) {
    const config = { decoderConfig: (await sound.getDecoderConfig())! }
    await fill(await read(sound), packet => sounds.add(packet, config))
  }
  await output.finalize()
  return new Uint8Array(target.buffer!)
}
