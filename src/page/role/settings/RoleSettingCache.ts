import { appEvents } from '../../../core/AppEvents'
import { MINUTE } from '../../../core/time'
import { getLocale } from '../../../i18n/SourceTextI18n'
import type { CharacterDetail } from '../../../services/roles/CharacterDetail'
import type { IdentityCard } from '../identity/IdentityCardForm'
import type { LanguageSettings } from './DialogueLanguages'
import type { ReplySettingsRecord } from './ReplySettings'

type Id = number | string | null | undefined

/** What is known of somebody's settings with a role; a field is there once it was loaded or saved. */
export interface KnownSettings extends ReplySettingsRecord, LanguageSettings {
  likingDegree?: LikingDegree
  identityCard?: IdentityCard
  hotWords?: string[]
}

/** How close the two are: points of a level. */
export interface LikingDegree {
  likingDegreeValue?: number | string
  maxLikingDegree?: number | string
  currentLevel?: number | string
  levelLabel?: string
}

const ENTRIES = 50
const DETAIL_LASTS = 5 * MINUTE

/** A map of limited size: the entry that was written longest ago makes room. */
class BoundedMap<Value> {
  readonly #entries = new Map<string, Value>()

  get = (key: string) => this.#entries.get(key)

  put(key: string, value: Value) {
    this.#entries.delete(key)
    if (this.#entries.size >= ENTRIES) this.#entries.delete([...this.#entries.keys()][0]!)
    this.#entries.set(key, value)
  }

  remove(isWanted: (key: string) => boolean) {
    for (const key of [...this.#entries.keys()]) if (isWanted(key)) this.#entries.delete(key)
  }
}

/**
 * Lets the settings of a role open with what was known of them last, while newer word is on its way. It lasts as long
 * as the app runs. Nobody changes what lies here: new word takes the place of the old.
 */
class KnownRoles {
  readonly #details = new BoundedMap<{ detail: CharacterDetail; until: number }>()
  readonly #settings = new BoundedMap<KnownSettings>()

  /** Nothing is kept for nobody, or of no role. Texts of the server are in one language. */
  #key = (userId: Id, id: Id) => {
    const [user, role] = [userId, id].map(value => String(value ?? '').trim())
    return user && role ? `${user}:${getLocale()}:${role}` : ''
  }

  getDetail(userId: Id, characterNo: Id): CharacterDetail | undefined {
    const known = this.#details.get(this.#key(userId, characterNo))
    return known && known.until > Date.now() ? known.detail : undefined
  }

  setDetail(userId: Id, characterNo: Id, detail: CharacterDetail) {
    const key = this.#key(userId, characterNo)
    if (key) this.#details.put(key, { detail, until: Date.now() + DETAIL_LASTS })
  }

  getSettings(userId: Id, roleId: Id): KnownSettings | undefined {
    return this.#settings.get(this.#key(userId, roleId))
  }

  patchSettings(userId: Id, roleId: Id, patch: KnownSettings) {
    const key = this.#key(userId, roleId)
    if (key) this.#settings.put(key, { ...this.#settings.get(key), ...patch })
  }

  /** The role has begun anew, or is somewhere else: nobody's settings are known any more. */
  forgetSettings = (roleId: Id) => this.#settings.remove(key => key.endsWith(`:${roleId}`))

  clear = () => {
    this.#details.remove(() => true)
    this.#settings.remove(() => true)
  }
}

export const RoleSettingCache = new KnownRoles()
appEvents.on('logout_success', RoleSettingCache.clear)
appEvents.on('ROLE_BIND_STATE_CHANGED', RoleSettingCache.forgetSettings)
