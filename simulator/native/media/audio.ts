import { Scope } from '../../../src/core/Scope'
import { SECOND } from '../../../src/core/time'
import type { OpusPlayer } from '../../../src/native/media/audio'
import { isCalling, sound } from '../../phone/sound'

/** The browser's decoder gives this whatever the packet was made for. In Hz. */
const RATE = 48000
/** A sound can't begin at this very moment, only just after it. In seconds. */
const LEAD = 0.005
/** Who first touches the page later than this hears the next words, not the missed ones. In milliseconds. */
const STALE = 500
/** Packets are this long where nobody decodes them. In milliseconds. */
const PACKET = 60

/** Decodes packet by packet, and starts each sound where the one before it ends. */
class BrowserPlayer implements OpusPlayer {
  #context?: AudioContext
  #decoder?: AudioDecoder
  #sounding = new Set<AudioBufferSourceNode>()
  /** By the context's clock, when everything that was scheduled has sounded. */
  #end = 0
  /** Packets that the decoder still has. */
  #decoding = 0

  constructor() {
    // A browser looks for its loudspeakers when it is first asked: once the first screen stands, or a touch would wait.
    new Scope().after(SECOND, () => navigator.mediaDevices?.enumerateDevices().catch(() => {}))
    // Opening the loudspeaker takes longer than decoding a word: the first touch does it, long before the first word.
    for (const touch of ['pointerdown', 'keydown'])
      document.addEventListener(touch, () => void this.#open().resume(), { once: true, capture: true })
    sound.on('call', isRunning => isRunning && this.stopAudio())
  }

  /** Whoever is on the phone hears the caller, not the role. */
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

  /** In a browser everybody has the sound. */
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

/** In Node nobody listens, but the voice takes its time. */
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
