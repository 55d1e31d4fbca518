// A minimal client that plays a role's replies: a socket, a line of text and the browser's audio decoder.
import { Phone } from '../../sandbox/testing/Phone'

const context = new AudioContext({ sampleRate: 48000, latencyHint: 'interactive' })
const decoder = new AudioDecoder({
  output(sound) {
    const buffer = context.createBuffer(1, sound.numberOfFrames, sound.sampleRate)
    sound.copyTo(buffer.getChannelData(0), { planeIndex: 0, format: 'f32-planar' })
    const source = new AudioBufferSourceNode(context, { buffer })
    source.connect(context.destination)
    source.start()
  },
  error: console.error,
})
decoder.configure({ codec: 'opus', sampleRate: 48000, numberOfChannels: 1 })

const subtitle = document.createElement('p')
subtitle.dataset.testid = 'reply'
document.body.replaceChildren(subtitle)

const phone = new Phone({ address: location.origin, fetch: (...request) => fetch(...request), WebSocket })
phone.onFrame = frame => {
  if (frame.type === 'tts') subtitle.textContent = ''
  if (frame.type !== 'sound') return
  subtitle.textContent ||= window.probe.sentence.slice(0, 1)
  decoder.decode(new EncodedAudioChunk({ type: 'key', timestamp: 0, data: frame.bytes }))
}
Object.assign(window, { barePhone: phone, started: phone.start() })
