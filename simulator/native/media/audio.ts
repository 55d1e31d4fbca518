import { Scope } from '../../../src/core/Scope'
import { SECOND } from '../../../src/core/time'
import type { OpusPlayer } from '../../../src/native/media/audio'
import { isCalling, sound } from '../../phone/sound'

/** Sample rate in Hz; the browser's decoder always returns this one. */
const RATE = 48000
/** Seconds by which each sound is scheduled ahead: it can't start immediately. */
const LEAD = 0.005
/** Milliseconds. If the user first touches the page later than this, the sound that has been waiting is dropped. */
const STALE = 500
/** Length of a packet in milliseconds, for Node, where packets aren't decoded. */
const PACKET = 60

/** Decodes Opus packets and plays them without gaps. */
class BrowserPlayer implements OpusPlayer {
  #context?: AudioContext
  #decoder?: AudioDecoder
  #sounding = new Set<AudioBufferSourceNode>()
  /** End of the last scheduled sound, by the clock of `#context`. */
  #end = 0
  /** Number of packets that are being decoded. */
  #decoding = 0

  constructor() {
    // The browser's first search for audio devices blocks: done once the first screen is drawn, so that no touch has to
    // wait.
    new Scope().after(SECOND, () => navigator.mediaDevices?.enumerateDevices().catch(() => {}))
    // Opening the audio output is slow: done at the first touch, long before the first reply is spoken.
    for (const touch of ['pointerdown', 'keydown'])
      document.addEventListener(touch, () => void this.#open().resume(), { once: true, capture: true })
    sound.on('call', isRunning => isRunning && this.stopAudio())
  }

  /** The role is silent during a phone call. */
  enqueueOpusAudio = (packet: Uint8Array) => {
    if (isCalling()) return
    this.#open()
    this.#decoder ??= this.#createDecoder()
    this.#decoder.decode(new EncodedAudioChunk({ type: 'key', timestamp: 0, data: packet }))
    this.#decoding += 1
  }

  stopAudio = () => {
    if (this.#decoder?.state === 'configured') this.#decoder.close()
    this.#decoder = undefined
    for (const sound of this.#sounding) sound.stop()
    this.#sounding.clear()
    this.#end = 0
    this.#decoding = 0
  }

  /** Not needed: browsers manage the audio output. */
  resetPlaybackEngine() {}

  isAudioPlaying = async () =>
    this.#context?.state === 'running' && (this.#decoding > 0 || this.#end > this.#context.currentTime)

  #open(): AudioContext {
    if (this.#context) return this.#context
    const context = new AudioContext({ sampleRate: RATE, latencyHint: 'interactive' })
    const since = performance.now()
    context.addEventListener(
      'statechange',
      () => {
        if (performance.now() - since > STALE) this.stopAudio()
      },
      { once: true },
    )
    this.#context = context
    return context
  }

  #createDecoder() {
    const decoder = new AudioDecoder({
      output: sound => this.#schedule(sound),
      error: error => {
        console.error('[AudioManager] the decoder gave up', error)
        this.#decoder = undefined
        this.#decoding = 0
      },
    })
    decoder.configure({ codec: 'opus', sampleRate: RATE, numberOfChannels: 1 })
    return decoder
  }

  #schedule(sound: AudioData) {
    this.#decoding -= 1
    const context = this.#open()
    const buffer = context.createBuffer(1, sound.numberOfFrames, sound.sampleRate)
    sound.copyTo(buffer.getChannelData(0), { planeIndex: 0, format: 'f32-planar' })
    sound.close()
    const source = new AudioBufferSourceNode(context, { buffer })
    source.connect(context.destination)
    const start = Math.max(this.#end, context.currentTime + LEAD)
    source.start(start)
    this.#end = start + buffer.duration
    this.#sounding.add(source)
    source.onended = () => this.#sounding.delete(source)
  }
}

/** For Node: plays nothing, but takes as long as the real player. */
class SilentPlayer implements OpusPlayer {
  #end = 0

  enqueueOpusAudio = () => {
    this.#end = Math.max(this.#end, Date.now()) + PACKET
  }
  stopAudio = () => {
    this.#end = 0
  }
  resetPlaybackEngine() {}
  isAudioPlaying = async () => this.#end > Date.now()
}

export const AudioManager: OpusPlayer =
  typeof document === 'undefined' ? new SilentPlayer() : new BrowserPlayer()
