import { AsyncLock } from '../../../core/AsyncLock'
import { type Id, sameId } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { parseJson } from '../../../core/parseJson'
import { fileAddress, filePath } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { storage } from '../../../native/files/storage'
import type { StoredKey } from '../../../native/files/storedKeys'
import { mediaHost } from '../../../native/media/mediaHost'
import { CHAT_ASSET_DIR } from '../clips/AssetLoader'
import type { PlayableAnimation, PreparedCalmClip, PreparedCg } from '../clips/storyboardClips'
import { type HomeRole, isExpired, type Storyboard } from '../frames'

const log = createLog('SceneCache')

/** Characters of all stored scenes and role lists together; Android's storage holds six million for the whole app. */
const MOST = 2_000_000
const PREFIX = 'home_scene_push_v1:'

/** Scenes are stored separately for each market, server and user. */
export type SceneScope = readonly [market: string, host: string, user: string]

/** A scene whose media are all on the phone. */
export interface CompleteScene {
  /** The user it was shown to; a guest has a user on the server, too. */
  ownerId?: Id | null
  roles: readonly HomeRole[]
  storyboard: Storyboard
  /** Address of the picture; empty if the scene has none. */
  background: string
  calm?: PreparedCalmClip
  cg?: PreparedCg
}

/**
 * Stores the last scene of each role and the last scene overall, so that the next start or role switch shows one
 * without waiting. Only scenes whose media are all on the phone are stored and returned.
 */
export class SceneCache {
  readonly #writes = new AsyncLock()
  /** Size and age of the stored entries by key, so that each is read only once after it was written. */
  readonly #stored = new Map<string, ReturnType<typeof measure>>()

  /**
   * Returns the last scene of the role, or the last one overall. Only the latter's videos are checked for playability:
   * a role switch must not wait for that.
   */
  async read(scope: SceneScope, roleId?: Id): Promise<CompleteScene | undefined> {
    const miss = (reason: string) => void log.info('no stored scene', { reason, roleId })
    try {
      const ofRole = roleId && (await storage.getItem(roleSceneCacheKey(scope, roleId)))
      const text = ofRole || (await storage.getItem(sceneCacheKey(scope)))
      if (!text) return miss('empty')
      const entry = (parseJson(text) ?? {}) as SceneCacheEntry
      const { version, roles, storyboard } = entry
      const owner = storyboard?.data?.roleId
      if (version !== 1 || !owner || !Array.isArray(roles)) return miss('unreadable')
      if (roleId && !sameId(owner, roleId)) return miss('of another role')
      const role = roles.find(one => sameId(one.roleId, owner))
      if (!role || isExpired(role)) return miss('role gone or expired')
      const isStart = !roleId
      const [all, background, calm, cg] = await Promise.all([
        isStart ? this.#readRoles(scope) : [],
        addressOf(entry.background, false),
        addressOf(entry.calm?.file ?? '', isStart),
        addressOf(entry.cg?.file ?? '', isStart && entry.cg?.type !== 'image'),
      ])
      const isIncomplete = (entry.background && !background) || (entry.calm && !calm) || (entry.cg && !cg)
      if (isIncomplete || (!calm && !cg)) return miss('a file is missing')
      return {
        ownerId: entry.ownerId,
        roles: all.some(one => sameId(one.roleId, owner)) ? all : roles,
        storyboard,
        background: background ?? '',
        calm: entry.calm && calm ? { calmAnim: entry.calm.animation, localUrl: calm } : undefined,
        cg: entry.cg && cg ? { ...entry.cg, url: cg } : undefined,
      }
    } catch (error) {
      log.warn('no stored scene', { reason: 'unreadable', error })
    }
  }

  async #readRoles(scope: SceneScope): Promise<HomeRole[]> {
    const roles = parseJson(await storage.getItem(rolesKey(scope)).catch(() => null))
    return Array.isArray(roles) ? roles : []
  }

  /** Resolves with true once the scene is stored; with false if it is incomplete or no longer wanted. */
  save(scope: SceneScope, scene: CompleteScene, isWanted: () => boolean): Promise<boolean> {
    const { ownerId, roles, storyboard, calm, cg } = scene
    const { roleId, backgroundDetail, cgDetails } = storyboard.data ?? {}
    const background = fileOf(scene.background)
    const calmFile = fileOf(calm?.localUrl)
    const cgFile = fileOf(cg?.url)
    const isComplete =
      (calmFile || cgFile) &&
      (background || !backgroundDetail?.background) &&
      (cgFile || !cgDetails?.[0]?.anim)
    if (!roleId || !roles.length || !isComplete) return Promise.resolve(false)
    const entry: SceneCacheEntry = {
      version: 1,
      savedAt: Date.now(),
      ownerId,
      roles: roles.filter(role => sameId(role.roleId, roleId)),
      storyboard: { ...storyboard, roleList: undefined },
      background,
      calm: calm && calmFile ? { file: calmFile, animation: calm.calmAnim } : null,
      cg:
        cg && cgFile
          ? { file: cgFile, type: cg.type, key: cg.key, segments: cg.segments, playStrategy: cg.playStrategy }
          : null,
    }
    const text = JSON.stringify(entry)
    const room = MOST - 2 * text.length
    if (room < 0) return Promise.resolve(false)
    const all = JSON.stringify(roles)
    // Without this list a start without a network shows only the scene's own role.
    const list = all.length > room ? '[]' : all
    return this.#write(async () => {
      if (!isWanted()) return false
      const present = await Promise.all([background, calmFile, cgFile].filter(Boolean).map(isThere))
      if (!isWanted() || present.includes(false)) return false
      const [ofRole, ofAll, ofRoles] = [
        roleSceneCacheKey(scope, roleId),
        sceneCacheKey(scope),
        rolesKey(scope),
      ]
      await this.#makeRoom([ofRole, ofAll, ofRoles], room - list.length)
      await storage.setItem(ofRole, text)
      if (!isWanted()) return false
      await storage.multiSet([
        [ofAll, text],
        [ofRoles, list],
      ])
      return isWanted()
    })
  }

  /** Deletes the oldest scenes until the others fit into `room`. `keys` are about to be overwritten and don't count. */
  async #makeRoom(keys: StoredKey[], room: number) {
    for (const key of keys) this.#stored.delete(key)
    const others = (await storage.getAllKeys()).filter(key => key.startsWith(PREFIX) && !keys.includes(key))
    for (const key of others)
      if (!this.#stored.has(key)) this.#stored.set(key, measure(await storage.getItem(key).catch(() => null)))
    const newestFirst = others.sort((a, b) => this.#stored.get(b)!.savedAt - this.#stored.get(a)!.savedAt)
    let left = room
    const surplus = newestFirst.filter(key => {
      left -= this.#stored.get(key)!.size
      return left < 0
    })
    if (surplus.length) await storage.multiRemove(surplus)
  }

  remove(scope: SceneScope, roleId?: Id): Promise<unknown> {
    return this.#write(async () => {
      const ofRole = roleId ? [roleSceneCacheKey(scope, roleId)] : []
      await storage.multiRemove([sceneCacheKey(scope), rolesKey(scope), ...ofRole])
      return true
    })
  }

  #write(step: () => Promise<boolean>): Promise<boolean> {
    return this.#writes.synchronized(step).catch(error => {
      log.warn('not written', { error })
      return false
    })
  }
}

/** A scene as it is stored: media are file names in the folder of chat media. */
interface SceneCacheEntry {
  version: 1
  /** Milliseconds since the epoch; missing in older entries. */
  savedAt?: number
  ownerId?: Id | null
  /** The scene's own role; in older entries all roles of the user. */
  roles: readonly HomeRole[]
  /** The scene as the server sent it, without its `roleList`. */
  storyboard: Storyboard
  background: string
  calm: { file: string; animation: PlayableAnimation } | null
  cg: (Omit<PreparedCg, 'url'> & { file: string }) | null
}

export const sceneCacheKey = (scope: SceneScope) => `${PREFIX}${JSON.stringify(scope)}` as const
export const roleSceneCacheKey = (scope: SceneScope, roleId: Id) =>
  `${sceneCacheKey(scope)}:role:${roleId}` as const
/** Key of the user's role list, stored together with the last scene. */
const rolesKey = (scope: SceneScope) => `${sceneCacheKey(scope)}:roles` as const

/** Returns the file name of a medium in the folder of chat media; empty for one that was shown from the network. */
function fileOf(address = '') {
  const path = filePath(address)
  const name = path.startsWith(`${CHAT_ASSET_DIR}/`) ? path.slice(CHAT_ASSET_DIR.length + 1) : ''
  return name.includes('/') || name.includes('..') ? '' : name
}

const isThere = async (file: string) => ((await files.stat(`${CHAT_ASSET_DIR}/${file}`))?.size ?? 0) > 0

/** Returns the file's address; undefined if it is missing or can't be played. */
async function addressOf(file: string, isVideoToTest: boolean): Promise<string | undefined> {
  if (!file || file.includes('/') || file.includes('..') || !(await isThere(file))) return
  const path = `${CHAT_ASSET_DIR}/${file}`
  if (isVideoToTest && !(await mediaHost.isLocalVideoPlayable(path))) {
    log.warn('a stored video cannot be played', { file })
    return
  }
  return fileAddress(path)
}

/** Size in characters, and age. Entries without a date count as the oldest. */
const measure = (text: string | null) => ({
  size: text?.length ?? MOST,
  savedAt: (parseJson(text) as Partial<SceneCacheEntry> | null | undefined)?.savedAt ?? 0,
})
