/** One Opus packet on its way from the socket to the player. */
export interface VoicePacket {
  readonly bytes: Uint8Array
  /** Hz. */
  readonly rate: number
  /** Milliseconds; 0 if the packet doesn't tell. */
  readonly duration: number
}

/** Milliseconds per frame, indexed by the mode in the packet's first five bits (RFC 6716, 3.1). */
const SPEECH = [10, 20, 40, 60]
const HYBRID = [10, 20]
const MUSIC = [2.5, 5, 10, 20]
/** Milliseconds; the longest packet that Opus allows. */
const LONGEST = 120

/** Returns a packet's duration in milliseconds, read from its header; 0 if the header is invalid. */
export function packetDurationMs(bytes: Uint8Array): number {
  const [header = 0, second = 0] = bytes
  const mode = header >> 3
  const frame = (mode < 12 ? SPEECH[mode % 4] : mode < 16 ? HYBRID[mode % 2] : MUSIC[mode % 4]) ?? 0
  const frames = [1, 2, 2, second & 0x3f][header & 3] ?? 0
  const duration = bytes.length ? frame * frames : 0
  return duration <= LONGEST ? duration : 0
}
