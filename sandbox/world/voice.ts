// A role's spoken line. The file starts with "VOX1" and the sample rate in kHz (one byte). Each packet follows with its
// length (two bytes, little-endian) and its data. A length of 0 ends a sentence.

export interface Voice {
  /** 16000 or 48000. */
  sampleRate: number
  /** Opus packets, mono, 60 ms each; a list for each sentence, empty for silent ones. */
  sentences: Uint8Array[][]
}

const MARK = 'VOX1'

export function writeVoice({ sampleRate, sentences }: Voice): Uint8Array {
  const bytes = [...new TextEncoder().encode(MARK), sampleRate / 1000]
  for (const packets of sentences) {
    for (const packet of packets) bytes.push(packet.length & 255, packet.length >> 8, ...packet)
    bytes.push(0, 0)
  }
  return Uint8Array.from(bytes)
}

export function readVoice(bytes: Uint8Array): Voice {
  if (new TextDecoder().decode(bytes.subarray(0, MARK.length)) !== MARK) throw new Error('Not a voice file')
  const sentences: Uint8Array[][] = []
  let packets: Uint8Array[] = []
  let at = MARK.length + 1
  while (at < bytes.length) {
    const length = bytes[at]! + (bytes[at + 1]! << 8)
    at += 2
    if (length) packets.push(bytes.subarray(at, at + length))
    else {
      sentences.push(packets)
      packets = []
    }
    at += length
  }
  return { sampleRate: bytes[MARK.length]! * 1000, sentences }
}
