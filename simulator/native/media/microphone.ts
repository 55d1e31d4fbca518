import { Scope } from '../../../src/core/Scope'
import type { Microphone } from '../../../src/native/media/microphone'
import { isAndroid } from '../../phone/address'
import { isCalling, sound } from '../../phone/sound'
import AppState from '../../react-native/AppState'

const SAMPLE_RATE = 16_000
/** Number of samples in 60 ms, the packet length of the chat. */
const PIECE = 0.06 * SAMPLE_RATE

/** Runs in the audio thread and posts the recorded samples in pieces of that length. */
const LISTENER = `registerProcessor('listener', class extends AudioWorkletProcessor {
  heard = []
  process([[samples]]) {
    if (samples) this.heard.push(...samples)
    while (this.heard.length >= ${PIECE}) this.port.postMessage(new Float32Array(this.heard.splice(0, ${PIECE})))
    return true
  }
})`

export const openMicrophone = () =>
  navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1, echoCancellation: true } })

/**
 * Calls the listener with 960 samples (60 ms) at a time, from -1 to 1. Returns the function that closes the microphone.
 */
export async function recordSamples(
  listener: (samples: Float32Array<ArrayBuffer>) => void,
): Promise<() => void> {
  const scope = new Scope()
  try {
    const sound = await openMicrophone()
    for (const track of sound.getTracks()) scope.own(() => track.stop())
    const context = new AudioContext({ sampleRate: SAMPLE_RATE })
    scope.own(() => void context.close())
    const script = URL.createObjectURL(new Blob([LISTENER], { type: 'text/javascript' }))
    await context.audioWorklet.addModule(script)
    URL.revokeObjectURL(script)
    const node = new AudioWorkletNode(context, 'listener')
    node.port.onmessage = ({ data }: MessageEvent<Float32Array<ArrayBuffer>>) => {
      if (!scope.isEnded) listener(data)
    }
    context.createMediaStreamSource(sound).connect(node)
    return scope.end
  } catch (error) {
    scope.end()
    throw error
  }
}

/**
 * Simulates interruptions. On iOS the recording stops without an error when a call starts or ends, headphones are
 * plugged in or out, or the app goes into the background; it is also silent while a sound player is mounted. Android
 * records silence during a call and in the background.
 */
function microphoneOfPhones() {
  const scope = new Scope()
  let isDead = false
  const die = () => {
    isDead = true
  }
  if (!isAndroid) {
    scope.own(sound.on('call', die))
    scope.own(sound.on('headphones', die))
    scope.own(AppState.addEventListener('change', state => state === 'background' && die()))
  }
  return {
    scope,
    isDeaf: () => !isAndroid && (isDead || document.querySelector('[data-testid="sound"]') !== null),
    isSilenced: () => isAndroid && (isCalling() || AppState.currentState === 'background'),
  }
}

export const microphone: Microphone = {
  async listen(listener) {
    const { scope, isDeaf, isSilenced } = microphoneOfPhones()
    const loudness = (value: number) => (isSilenced() ? 0 : 32767 * Math.max(-1, Math.min(1, value)))
    try {
      scope.own(
        await recordSamples(samples => isDeaf() || listener(Int16Array.from(samples, loudness), SAMPLE_RATE)),
      )
      return scope.end
    } catch (error) {
      scope.end()
      throw error
    }
  },
}
