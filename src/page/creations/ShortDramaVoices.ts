import { makeAutoObservable } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import { Latest } from '../../core/Latest'
import { askForUser } from '../../services/account/askForUser'
import { UserCenter } from '../../services/account/UserCenter'
import { fetchRoleSettings } from '../../services/roles/CharacterDetail'
import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import { toastError } from '../../services/Toast'
import { askForAppVoices, askForOwnVoices, type CloneVoice, type TtsVoice } from '../../services/voices/Voice'
import type { CreationsHost } from './CreationsHost'

type Gender = 1 | 2

/** A voice that the user can lend to a drama. */
export interface VoiceRecord {
  /** Of a cloned voice. */
  id?: Id
  ttsValue?: string
  title?: string
  /** 1 male, 2 female. */
  gender?: string | number
  /** 1 comes with the app, 2 is the user's own. */
  shortDramaVoiceSource?: 1 | 2
}

/** A voice as an order names it. */
export interface VoiceReference {
  voiceSource?: number | string
  voiceId?: Id
  ttsValue?: string
}

function genderOf(value: unknown): Gender | undefined {
  const word = String(value)
  if (['1', 'male', '男'].includes(word)) return 1
  if (['2', 'female', '女'].includes(word)) return 2
}

const other = (gender: Gender | undefined): Gender | undefined => gender && (gender === 1 ? 2 : 1)

/** The same voice in lists that were loaded anew. */
function findShortDramaVoice(
  system: VoiceRecord[],
  cloned: VoiceRecord[],
  wanted: (VoiceRecord & VoiceReference) | null | undefined,
): VoiceRecord | undefined {
  if (!wanted) return
  const source = Number(wanted.shortDramaVoiceSource ?? wanted.voiceSource)
  const id = wanted.voiceId ?? wanted.id
  if (source === 2) return id ? cloned.find(voice => sameId(voice.id, id)) : undefined
  if (source === 1 && wanted.ttsValue) return system.find(({ ttsValue }) => ttsValue === wanted.ttsValue)
}

/** The voices that the user can lend to a drama: those of the app, and the user's own. */
export class ShortDramaVoices {
  readonly #model: CreationsHost['model']
  readonly #drama: { readonly shortDramaPerspective: string }
  readonly #loading = new Latest()
  shortDramaVoice: VoiceRecord | null = null
  /** The app's voices. */
  shortDramaSoundList: TtsVoice[] = []
  /** The user's own. */
  shortDramaCloneVoiceList: CloneVoice[] = []

  constructor(model: CreationsHost['model'], drama: { readonly shortDramaPerspective: string }) {
    this.#model = model
    this.#drama = drama
    makeAutoObservable(this, {}, { autoBind: true })
  }

  /** Keeps the chosen voice, else takes the one of the last drama, else one like the user's. */
  async loadShortDramaVoices(last?: VoiceReference): Promise<void> {
    if (this.#loading.isRunning) return
    const loaded = this.#loading.run(
      () =>
        Promise.all([
          askForAppVoices(),
          askForOwnVoices(VoiceStatus.Success),
          this.shortDramaVoice?.ttsValue ? undefined : this.#likelyGender(),
        ]),
      ([appVoices, ownVoices, gender]) => {
        const system = mark(appVoices, 1)
        const cloned = mark(ownVoices, 2)
        this.shortDramaSoundList = system
        this.shortDramaCloneVoiceList = cloned
        this.shortDramaVoice =
          findShortDramaVoice(system, cloned, this.shortDramaVoice) ??
          findShortDramaVoice(system, cloned, last) ??
          system.find(voice => gender && voice.ttsValue && genderOf(voice.gender) === gender) ??
          null
      },
    )
    await loaded.catch(error => {
      this.cancel()
      // The user's view needs no voice.
      if (this.#drama.shortDramaPerspective !== 'user_pov') toastError(error)
    })
  }

  /** The user's own gender; where nobody knows it, the one that the role isn't. */
  async #likelyGender(): Promise<Gender | undefined> {
    const known = genderOf(UserCenter.userInfo().audienceGender)
    if (known) return known
    const told = genderOf((await askForUser(true))?.audienceGender)
    if (told) return told
    const { gender, characterNo } = this.#model.currentRole ?? {}
    const opposite = other(genderOf(gender))
    if (opposite || !characterNo) return opposite
    // A guess may fail.
    const detail = await fetchRoleSettings(characterNo, { userId: UserCenter.userId() }).catch(
      () => undefined,
    )
    return other(genderOf(detail?.gender))
  }

  choose(voice: VoiceRecord | null) {
    this.shortDramaVoice = voice
  }

  cancel() {
    this.#loading.cancel()
  }

  /** Somebody else's voices are nobody's business. */
  clear() {
    this.cancel()
    this.shortDramaVoice = null
    this.shortDramaSoundList = []
    this.shortDramaCloneVoiceList = []
  }
}

const mark = <Voice extends object>(voices: Voice[] | undefined, source: 1 | 2) =>
  (Array.isArray(voices) ? voices : []).map(voice => ({ ...voice, shortDramaVoiceSource: source }))
