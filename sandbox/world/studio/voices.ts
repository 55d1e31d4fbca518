// Records the lines of the roles: voices.ts <role | all> [ids of lines …]. Needs festival, flite, espeak-ng and sox.
import { execFileSync } from 'node:child_process'
import fs from 'node:fs'
import os from 'node:os'
import path from 'node:path'
import type { Page } from 'playwright-core'
import { GESTURES } from '../gestures'
import { glanceAt, LOOKS } from '../glances'
import { newcomerSpeakers } from '../newcomers/newcomerVoices'
import { isAction, type Line, type Role, type Spoken, voiceFile } from '../types'
import { writeVoice } from '../voice'
import { world } from '../world'
import { openStudio } from './openStudio'
import { level } from './voice/level'
import { pinyin } from './voice/pinyin'
import { VOICES } from './voice/VOICES'

type Speaker = Pick<Role, 'folder' | 'name' | 'lines'>

/**
 * Without a role, nothing matches and nothing is recorded. Without ids, all lines of the role are.
 */
const [wanted = '', ...ids] = process.argv.slice(2)
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'voices-'))
/**
 * Every sentence overwrites this file. That works because `speak` runs its programs synchronously
 * and has read the file before it returns.
 */
const raw = path.join(folder, 'raw.wav')

/** Returns a sentence spoken by the role's synthesiser, as samples from -1 to 1. */
function speak(role: Speaker, text: string, language: Spoken): Float32Array {
  // The role's folder must have an entry in `VOICES`.
  const voice = VOICES[role.folder]!
  if (language === 'zh') {
    const { variant, pitch, pace, tones = '100%' } = voice.zh
    const how = ['-m', '-v', `cmn-latn-pinyin+${variant}`, '-p', `${pitch}`, '-s', `${pace}`, '-w', raw]
    // Without the closing tag: it would remove the rising tone of questions.
    const words = `<prosody range="${tones}">${pinyin(text)}`
    execFileSync('espeak-ng', [...how, words], { stdio: 'ignore' })
  } else {
    // The synthesisers only support plain apostrophes and few other marks.
    const plain = text.replaceAll('’', "'").replace(/[“”]/g, '').replaceAll('…', ', ')
    const { by, settings = {} } = voice.en
    // Each setting becomes two arguments, such as `--setf` and `duration_stretch=1.25`. Only flite
    // receives them.
    const how = Object.entries(settings).flatMap(([name, value]) => ['--setf', `${name}=${value}`])
    if (by === 'festival')
      execFileSync('text2wave', ['-eval', '(voice_cmu_us_slt_arctic_hts)', '-o', raw], { input: plain })
    else execFileSync('flite', ['-voice', by, ...how, '-t', plain, '-o', raw])
  }
  // Lowers the volume first, to leave headroom for effects that boost the sound; `level` restores
  // the loudness. Splitting at single spaces means that an effect can't contain a quoted argument
  // or a double space.
  const effects = `gain -8 ${voice[language].effects}`.split(' ')
  const sound = execFileSync(
    'sox',
    [raw, '-t', 'f32', '-c', '1', '-r', `${voice.rate}`, '-', ...effects, 'rate', '-v', `${voice.rate}`],
    { maxBuffer: 1 << 28 },
  )
  // Copies the bytes, because a Node buffer can be a view into a larger one at an offset that
  // doesn't suit 32-bit floats.
  return level(new Float32Array(new Uint8Array(sound).buffer), voice.rate)
}

/** Encodes sound as Opus packets of 60 ms. */
async function encode(page: Page, sound: Float32Array, sampleRate: number): Promise<Uint8Array[]> {
  // Runs in the browser, which provides `AudioEncoder`. The samples travel as base64 and the
  // packets return as plain number arrays, since typed arrays don't survive the transfer as such.
  // `sound` must fill its whole underlying buffer, as the result of `level` does.
  const packets = await page.evaluate(
    async ({ base64, sampleRate }) => {
      const bytes = Uint8Array.from(atob(base64), letter => letter.charCodeAt(0))
      const samples = new Float32Array(bytes.buffer)
      const packets: number[][] = []
      const encoder = new AudioEncoder({
        output(chunk) {
          const packet = new Uint8Array(chunk.byteLength)
          chunk.copyTo(packet)
          packets.push([...packet])
        },
        error: error => console.error(error.message),
      })
      // The frame duration is in microseconds; at 16 kHz, a packet of 60 ms holds 960 samples.
      encoder.configure({
        codec: 'opus',
        sampleRate,
        numberOfChannels: 1,
        bitrate: 24_000,
        opus: { frameDuration: 60_000, application: 'voip', signal: 'voice' },
      } as AudioEncoderConfig)
      const data = new AudioData({
        format: 'f32',
        sampleRate,
        numberOfFrames: samples.length,
        numberOfChannels: 1,
        timestamp: 0,
        data: samples,
      })
      encoder.encode(data)
      // Packets arrive through the callback, so the list is complete only after flushing.
      await encoder.flush()
      return packets
    },
    { base64: Buffer.from(sound.buffer).toString('base64'), sampleRate },
  )
  return packets.map(packet => Uint8Array.from(packet))
}

async function record(page: Page, role: Speaker, line: Line, language: Spoken) {
  const sampleRate = VOICES[role.folder]!.rate
  // One list of packets for each sentence, in the order of the text.
  const sentences: Uint8Array[][] = []
  // Gestures are recorded without their brackets, for users who have them read aloud.
  for (const sentence of line.text[language])
    sentences.push(
      await encode(
        page,
        speak(role, isAction(sentence) ? sentence.slice(1, -1) : sentence, language),
        sampleRate,
      ),
    )
  const target = path.join(world.media, voiceFile(role, line, language))
  fs.mkdirSync(path.dirname(target), { recursive: true })
  fs.writeFileSync(target, writeVoice({ sampleRate, sentences }))
}

const studio = await openStudio()
const page = await studio.page()
const speakers: Speaker[] = [...world.roles, ...newcomerSpeakers]
for (const role of speakers.filter(({ folder }) => wanted === 'all' || wanted === folder)) {
  // Gestures and glances are shared by all roles but recorded in each one's voice.
  const lines = [...GESTURES, ...LOOKS.map(glanceAt), ...role.lines].filter(
    ({ id }) => !ids.length || ids.includes(id),
  )
  // One recording at a time, since they share the raw file and the page.
  for (const line of lines)
    for (const language of ['en', 'zh'] as const) await record(page, role, line, language)
  console.log(`${role.name.en}: ${lines.length} lines in two languages`)
}
await studio.close()
fs.rmSync(folder, { recursive: true })
