import { makeAutoObservable } from 'mobx'
import { type Id, sameId } from '../../core/ids'
import { LatestTask } from '../../core/LatestTask'
import { SECOND } from '../../core/time'
import { withTimeout } from '../../core/withTimeout'
import { fetchUser } from '../../services/account/fetchUser'
import { UserCenter } from '../../services/account/UserCenter'
import { fetchRoleSettings } from '../../services/roles/CharacterDetail'
import { VoiceStatus } from '../../services/roles/RoleCreateEnums'
import { toastError } from '../../services/Toast'
import { type CloneVoice, fetchAppVoices, fetchOwnVoices, type TtsVoice } from '../../services/voices/Voice'
import type { HomeState } from '../chat/ChatScreenModel'

type Gender = 1 | 2

/** Milliseconds. All voices wait for the user's record, which only suggests one of them. */
const USER_TIMEOUT = 3 * SECOND

/** A voice for the user's part in a drama. */
export interface VoiceRecord {
  /** Cloned voices only. */
  id?: Id
  ttsValue?: string
  title?: string
  /** 1 is male, 2 female. */
  gender?: string | number
  /** 1 for the app's voices, 2 for the user's own. */
  shortDramaVoiceSource?: 1 | 2
}

/** The fields by which an order names a voice. */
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

/** Finds a known voice in reloaded lists. */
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

/** The voices for the user's part in a drama: the app's and the user's own. */
export class ShortDramaVoices {
  readonly #model: HomeState
  readonly #drama: { readonly shortDramaPerspective: string }
  readonly #loading = new LatestTask()
  shortDramaVoice: VoiceRecord | null = null
  /** The app's voices. */
  shortDramaSoundList: TtsVoice[] = []
  /** The user's cloned voices. */
  shortDramaCloneVoiceList: CloneVoice[] = []

  constructor(model: HomeState, drama: { readonly shortDramaPerspective: string }) {
    this.#model = model
    this.#drama = drama
    makeAutoObservable(this, {}, { autoBind: true })
  }

  get isLoading() {
    return this.#loading.isRunning
  }

  /**
   * Loads both lists. Keeps the chosen voice, else takes that of the last drama, else one of the user's likely gender.
   */
  async loadShortDramaVoices(last?: VoiceReference, onError = toastError): Promise<void> {
    if (this.#loading.isRunning) return
    const loaded = this.#loading.run(
      () =>
        Promise.all([
          fetchAppVoices(),
          fetchOwnVoices(VoiceStatus.Success),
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
      // A voice isn't needed in first person.
      if (this.#drama.shortDramaPerspective !== 'user_pov') onError(error)
    })
  }

  /** Returns the user's gender or, if unknown, the opposite of the role's. */
  async #likelyGender(): Promise<Gender | undefined> {
    // The session's record is from the sign-in: the user may have changed it since.
    const user = withTimeout(fetchUser(), USER_TIMEOUT, () => new Error('late'))
    const { audienceGender } = await user.catch(UserCenter.userInfo)
    const known = genderOf(audienceGender)
    if (known) return known
    const { gender, characterNo } = this.#model.currentRole ?? {}
    const opposite = other(genderOf(gender))
    if (opposite || !characterNo) return opposite
    // A failure is ignored: the voice is only a suggestion.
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
}

const mark = <Voice extends object>(voices: Voice[] | undefined, source: 1 | 2) =>
  (Array.isArray(voices) ? voices : []).map(voice => ({ ...voice, shortDramaVoiceSource: source }))
