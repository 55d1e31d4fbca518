import type { TtsFrame } from '../../src/page/chat/frames'
import { isAction } from '../world/types'
import type { Wording } from './wording'

/** A packet holds so much sound. */
const PACKET = 60
/** Packets leave a little before they are due, so that the phone never runs dry. */
const AHEAD = 300
/** The phone types so fast where there is nothing to hear. */
const CHARACTER = 80

interface Speaker {
  /** Sends a frame of this reply; its ids are added. */
  tell(frame: TtsFrame): void
  sound(packet: Uint8Array): void
  /** 1 speaks as fast as people do, 0 waits for nothing. */
  readonly pace: number
  /** Resolves after a time; never, once the reply has been cut short. */
  pause(milliseconds: number): Promise<void>
}

/** The phone puts sentences one behind the other as they come: Latin script needs a blank between them. */
const following = (before: string | undefined, sentence: string) =>
  before && /[\x20-\x7e’”]$/.test(before) ? ` ${sentence}` : sentence

/** Speaks a line sentence by sentence, as fast as it sounds or as the pace says. */
export async function speak(
  speaker: Speaker,
  { sentences, sampleRate = 16000 }: Pick<Wording, 'sentences' | 'sampleRate'>,
): Promise<void> {
  const ahead = AHEAD * speaker.pace
  speaker.tell({ type: 'tts', state: 'start', sampleRate })
  let due = Date.now() - ahead
  for (const [index, { text, packets }] of sentences.entries()) {
    speaker.tell({
      type: 'tts',
      state: 'sentence_start',
      sampleRate,
      audioTextType: isAction(text) ? 'action' : 'text',
      bracketAudio: isAction(text) && packets.length > 0,
      text: following(sentences[index - 1]?.text, text),
    })
    for (const packet of packets) {
      // Also where nothing is to be waited for: the phone may break in between any two packets.
      await speaker.pause(Math.max(0, due - Date.now()))
      speaker.sound(packet)
      due += PACKET * speaker.pace
    }
    if (!packets.length) {
      due = Math.max(due, Date.now() - ahead) + CHARACTER * speaker.pace * [...text].length
      await speaker.pause(Math.max(0, due - Date.now()))
    }
    speaker.tell({ type: 'tts', state: 'sentence_end' })
  }
  // The empty text tells the phone to ask how many trial messages are left.
  speaker.tell({ type: 'tts', state: 'stop', text: '' })
}
