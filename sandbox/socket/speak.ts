import { HOUR } from '../../src/core/time'
import type { TtsFrame } from '../../src/page/chat/frames'
import { isAction } from '../world/types'
import type { Wording } from './wording'

/** Milliseconds of audio in a packet. */
const PACKET = 60
/** Milliseconds by which packets are sent early, so that the phone's buffer never runs empty. */
const AHEAD = 300
/** Milliseconds per character for sentences without audio, which the phone types out. */
const CHARACTER = 80

interface Speaker {
  /** Sends a frame; the ids of the reply are added. */
  sendFrame(frame: TtsFrame): void
  sendAudio(packet: Uint8Array): void
  /** Factor for all waiting times: 1 is natural speed, 0 doesn't wait. */
  readonly pace: number
  /** Ends each sentence before its last packet. */
  readonly isHasty?: boolean
  /** Sends everything at once instead of as fast as it is spoken. */
  readonly isEager?: boolean
  /** Resolves after this time; never if the reply was aborted. */
  pause(milliseconds: number): Promise<void>
}

/** Adds a space before a sentence in Latin script: the phone joins sentences without one. */
const following = (before: string | undefined, sentence: string) =>
  before && /[\x20-\x7e’”]$/.test(before) ? ` ${sentence}` : sentence

/** Sends a line sentence by sentence, in real time or as fast as `pace` says. */
export async function speak(
  speaker: Speaker,
  { sentences, sampleRate = 16000 }: Pick<Wording, 'sentences' | 'sampleRate'>,
): Promise<void> {
  const ahead = speaker.isEager ? HOUR : AHEAD * speaker.pace
  speaker.sendFrame({ type: 'tts', state: 'start', sampleRate })
  const end = () => speaker.sendFrame({ type: 'tts', state: 'sentence_end' })
  let due = Date.now() - ahead
  for (const [index, { text, packets }] of sentences.entries()) {
    speaker.sendFrame({
      type: 'tts',
      state: 'sentence_start',
      sampleRate,
      audioTextType: isAction(text) ? 'action' : 'text',
      bracketAudio: isAction(text) && packets.length > 0,
      text: following(sentences[index - 1]?.text, text),
    })
    const endsBefore = speaker.isHasty ? packets.at(-1) : undefined
    for (const packet of packets) {
      // Also with no time to wait: lets an abort take effect between two packets.
      await speaker.pause(Math.max(0, due - Date.now()))
      if (packet === endsBefore) end()
      speaker.sendAudio(packet)
      due += PACKET * speaker.pace
    }
    if (!packets.length) {
      due = Math.max(due, Date.now() - ahead) + CHARACTER * speaker.pace * [...text].length
      await speaker.pause(Math.max(0, due - Date.now()))
    }
    if (!endsBefore) end()
  }
  // With an empty text, the phone refreshes the number of remaining trial messages.
  speaker.sendFrame({ type: 'tts', state: 'stop', text: '' })
}
