import { appEvents } from '../../../core/AppEvents'
import { MINUTE } from '../../../core/time'
import { getLocale } from '../../../i18n/SourceTextI18n'
import type { CharacterDetail } from '../../../services/roles/CharacterDetail'
import type { IdentityCard } from '../identity/IdentityCardForm'
import type { LanguageSettings } from './DialogueLanguages'
import type { ReplySettingsRecord } from './ReplySettings'

type Id = number | string | null | undefined

/** Cached settings of a user and role. A field is absent until it was loaded or saved. */
export interface KnownSettings extends ReplySettingsRecord, LanguageSettings {
  likingDegree?: LikingDegree
  identityCard?: IdentityCard
  hotWords?: string[]
}

/** Intimacy between user and role: points within the current level. */
export interface LikingDegree {
  likingDegreeValue?: number | string
  maxLikingDegree?: number | string
  currentLevel?: number | string
  levelLabel?: string
}

const ENTRIES = 50
const DETAIL_LASTS = 5 * MINUTE

/** Map of at most `ENTRIES`; drops the entry that was written longest ago. */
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
 * In-memory cache: role settings open with the last known values while the server is asked. Values are replaced, never
 * mutated.
 */
class KnownRoles {
  readonly #details = new BoundedMap<{ detail: CharacterDetail; until: number }>()
  readonly #settings = new BoundedMap<KnownSettings>()

  /**
   * Empty, so that nothing is cached, without a user or role. Includes the language, as the server's texts depend on
   * it.
   */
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

  /** Called after a reset or a move to another device, for all users. */
  forgetSettings = (roleId: Id) => this.#settings.remove(key => key.endsWith(`:${roleId}`))

  clear = () => {
    this.#details.remove(() => true)
    this.#settings.remove(() => true)
  }
}

export const RoleSettingCache = new KnownRoles()
appEvents.on('logout_success', RoleSettingCache.clear)
appEvents.on('ROLE_BIND_STATE_CHANGED', RoleSettingCache.forgetSettings)
