import { debit } from '../Ledger'
import { prices } from '../prices'
import { nearestVoice, voiceValue } from '../works/clonedVoices'
import { pitchOf } from '../works/pitchOf'
import { due, isReady } from '../works/works'
import { SAMPLE, SPOKEN_LANGUAGES } from '../world/newcomers/newcomerVoices'
import { badRequest, type Call, fromReplica, priceChanged, type Routes } from './Call'

/** Pitch in Hz that separates men's voices from women's. */
const LOW = 165

const [DOING, DONE, FAILED] = [1, 2, 3]

/** Returns the URL of a voice's sample. */
export const sampleAddress = ({ sandbox, view }: Call, voice: string) =>
  `${sandbox.cast.address(`voices/newcomer-${voice}/${SAMPLE}.${view.language}.voice`, view)}.ogg`

const rows = (call: Call) =>
  (call.user.voices ?? []).toReversed().map(voice => {
    const status = !isReady(voice) ? DOING : voice.isFailed ? FAILED : DONE
    const { id, title, description, likeness } = voice
    return {
      id,
      title,
      description,
      status,
      ...(status === FAILED && {
        failedReason: call.view.read({ en: 'The sample can’t be used.', zh: '样音无法使用' }),
      }),
      ...(status === DONE && {
        ttsValue: voiceValue(voice),
        demoAudio: sampleAddress(call, likeness),
        supportedLanguages: SPOKEN_LANGUAGES,
      }),
    }
  })

/** Requests about voices that users clone from a recording. */
export const cloneVoices: Routes = {
  '/api/badge/cloneVoice/list': fromReplica(call =>
    rows(call).filter(({ status }) => (call.body.status ?? status) === status),
  ),
  '/api/badge/cloneVoice/diamondConfig': () => ({ diamondCount: prices.voice }),
  '/api/badge/cloneVoice/add': call => {
    const { user, sandbox } = call
    const sample = sandbox.storage.read(call.text('voicePath'))
    if (!sample) throw badRequest('voicePath names no uploaded file')
    const price = call.number('qualityType') === 1 ? prices.voice : 0
    if (call.number('diamondCount') !== price) throw priceChanged()
    const [title, description] = [call.text('name'), call.optional('description')]
    debit(user, price, {
      en: `Voice “${title}”`,
      zh: `音色「${title}」`,
      es: `Voz «${title}»`,
      ja: `ボイス「${title}」`,
      ko: `목소리 「${title}」`,
    })
    const words = `${title}. ${description}`
    const voice = {
      id: sandbox.records.nextId(),
      title,
      description,
      likeness: nearestVoice(words, (pitchOf(sample) ?? LOW) < LOW),
      readyAt: due(call, '').readyAt,
      // For demonstrations: fails if the name or description contains this.
      isFailed: words.includes('#unsafe'),
    }
    user.voices = [...(user.voices ?? []), voice]
    return { success: true, id: voice.id }
  },
  '/api/badge/cloneVoice/delete': call => {
    const gone = call.list('deleteIdList').map(String)
    call.user.voices = call.user.voices?.filter(({ id }) => !gone.includes(String(id)))
  },
}
