import { Scope } from '../../../src/core/Scope'
import type { Microphone } from '../../../src/native/media/microphone'

const SAMPLE_RATE = 16_000
/** Samples in 60 ms, the length of the packets that the chat sends. */
const PIECE = 0.06 * SAMPLE_RATE

/** Runs beside the page and hands over what the microphone hears, a piece at a time. */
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

/** Gets samples from -1 to 1, 960 at a time, 16000 in a second. Returns what closes the microphone. */
export async function hear(listener: (samples: Float32Array<ArrayBuffer>) => void): Promise<() => void> {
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

export const microphone: Microphone = {
  listen: listener =>
    hear(samples =>
      listener(
        Int16Array.from(samples, value => 32767 * Math.max(-1, Math.min(1, value))),
        SAMPLE_RATE,
      ),
    ),
}
