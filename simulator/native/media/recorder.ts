/*
 * Records the microphone as Opus packets and handles its permission. Samples arrive from
 * `recordSamples`, pass through the encoder of the current `Recording` and leave as `packet`
 * events. All recordings share one emitter, so listeners stay subscribed from one to the next.
 * `stopRecord` reaches only the latest recording: stop each before starting another.
 */
import { Emitter } from '../../../src/core/Emitter'
import { Scope } from '../../../src/core/Scope'
import type { Recorder } from '../../../src/native/media/recorder'
import { openMicrophone, recordSamples } from './microphone'

const SAMPLE_RATE = 16_000

const events = new Emitter<{ packet: [Uint8Array] }>()

/** A recording with its microphone and encoder. */
class Recording {
  readonly #scope = new Scope()
  #encoder?: AudioEncoder

  async start() {
    const encoder = new AudioEncoder({
      output(chunk) {
        const packet = new Uint8Array(chunk.byteLength)
        chunk.copyTo(packet)
        events.emit('packet', packet)
      },
      error: error => console.error('[recorder] a packet was lost', error),
    })
    this.#encoder = encoder
    encoder.configure({
      codec: 'opus',
      sampleRate: SAMPLE_RATE,
      numberOfChannels: 1,
      bitrate: 24_000,
      opus: { frameDuration: 60_000, application: 'voip' },
    } as AudioEncoderConfig)
    // In microseconds: 960 samples at 16,000 Hz last 60 ms, so the pieces are stamped 0, 60000,
    // 120000.
    let time = 0
    const close = await recordSamples(data => {
      if (this.#scope.isEnded) return
      const sound = { format: 'f32', sampleRate: SAMPLE_RATE, numberOfChannels: 1, timestamp: time } as const
      time += 60_000
      encoder.encode(new AudioData({ ...sound, numberOfFrames: data.length, data }))
    })
    this.#scope.own(close)
  }

  async stop() {
    // The order matters: first no new samples come in, then `flush` delivers the packets still
    // being encoded. Closing at once would discard them.
    this.#scope.end()
    // An encoder that failed has closed itself, and flushing it would throw.
    if (this.#encoder?.state !== 'configured') return
    await this.#encoder.flush()
    this.#encoder.close()
  }
}

let recording: Recording | undefined

/** Some browsers still report "prompt" after the user has allowed the microphone. */
let isAllowed = false

export const RecordBridge: Recorder = {
  hasRecordModule: true,
  addRecordListener: listener => events.on('packet', listener),
  startRecord() {
    recording = new Recording()
    return recording.start()
  },
  async stopRecord() {
    const stopped = recording
    // Cleared before the wait, so that a recording started meanwhile isn't forgotten.
    recording = undefined
    await stopped?.stop()
  },
  releaseResource: () => void RecordBridge.stopRecord(),
  async checkPermission() {
    // Browsers offer no microphone over plain HTTP.
    if (!globalThis.navigator?.mediaDevices) return 'refused'
    if (isAllowed) return 'granted'
    const { state } = await navigator.permissions.query({ name: 'microphone' })
    return state === 'granted' ? 'granted' : state === 'prompt' ? 'undecided' : 'refused'
  },
  async requestPermission() {
    try {
      // Opened only to make the browser ask; stopping the tracks releases the microphone again.
      for (const track of (await openMicrophone()).getTracks()) track.stop()
      isAllowed = true
    } catch {
      isAllowed = false
    }
    return isAllowed
  },
}
