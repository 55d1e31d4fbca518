import { appEvents } from '../../../core/AppEvents'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { fileAddress, filePath } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { filesForgotten } from '../../../services/account/clearUserData'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { withoutSignature } from '../../../services/values/signedUrls'
import type { HomeRole } from '../frames'
import { avatarKey } from './avatarKey'

const log = createLog('RoleAvatarCache')

const FOLDER = `${files.caches}/role_avatar_cache`
const MOST_FILES = 50
/** Design units; the same everywhere in the panel, so that each picture is downloaded once. */
const AVATAR_WIDTH = 100

type Listener = (file: string, signature: string) => void

interface Download {
  url: string
  /** Empty if the download failed. */
  file: Promise<string>
}

/** Address of a role's picture in the size of the panel. */
export const avatarUrl = ({ avatarImageUrl }: HomeRole) =>
  avatarImageUrl ? ImageUrlUtil.compressImage(avatarImageUrl, { w: AVATAR_WIDTH }) : ''

/**
 * Caches the panel's pictures on the phone, for the first frame and for use without a network. Never rejects: without a
 * file it returns an empty text, and the caller shows the picture from the network.
 */
export class AvatarCache {
  /** File names, with the time of their last use. */
  #used = new Map<string, number>()
  readonly #downloads = new Map<string, Download>()
  readonly #listeners = new Map<string, Set<Listener>>()
  #reading?: Promise<void>
  #temporary = 0

  /** Calls `listener` when a new file for the role was downloaded. Returns the function that unsubscribes. */
  subscribe(roleId: Id, listener: Listener): () => void {
    const role = String(roleId)
    const listeners = this.#listeners.get(role) ?? new Set()
    this.#listeners.set(role, listeners.add(listener))
    return () => {
      listeners.delete(listener)
      if (!listeners.size) this.#listeners.delete(role)
    }
  }

  /** Returns the file's address without waiting, for the first frame; empty if there is none. */
  getCachedUriSync(url: string): string {
    const key = avatarKey(url)
    return this.#used.has(key) ? this.#use(key) : ''
  }

  async getCachedUri(url: string): Promise<string> {
    const key = avatarKey(url)
    await filesForgotten()
    await this.#read()
    if (!this.#used.has(key)) return ''
    if (await files.stat(`${FOLDER}/${key}`)) return this.#use(key)
    this.#used.delete(key)
    return ''
  }

  /** Returns the file's address, after a download if necessary. Concurrent calls share one download. */
  async ensureCached(roleId: Id, url: string): Promise<string> {
    if (url.startsWith('file://')) return url
    const key = avatarKey(url)
    if (!key) return ''
    for (;;) {
      const kept = await this.getCachedUri(url)
      if (kept) return kept
      const running = this.#downloads.get(key)
      if (!running) return this.#download(String(roleId), url, key)
      const file = await running.file
      // The shared download's address may have had an expired signature: retries with this one.
      if (file || running.url === url) return file
    }
  }

  /** Deletes a file that can't be displayed. Resolves with whether it was the picture's file. */
  async invalidateCachedFile(url: string, file: string): Promise<boolean> {
    await this.#read()
    const name = filePath(file).slice(FOLDER.length + 1)
    const isOurs = filePath(file) === `${FOLDER}/${name}` && /^avatar_[\w.]+$/.test(name)
    if (!isOurs || (avatarKey(url) || name) !== name) return false
    const wasKnown = this.#used.delete(name)
    await this.#remove(name)
    return wasKnown
  }

  /** Downloads the first pictures of a list, up to the cache's limit: more would push each other out. */
  async prefetchRoles(roles: readonly HomeRole[]): Promise<void> {
    await this.#read()
    const first = roles.slice(0, MOST_FILES)
    const missing = first.filter(role => !this.#used.has(avatarKey(avatarUrl(role))))
    await Promise.all(missing.map(role => this.ensureCached(role.roleId, avatarUrl(role))))
  }

  /** The files themselves are deleted by the sign-out. */
  forget = (): void => this.#used.clear()

  #use(key: string) {
    this.#used.set(key, Date.now())
    return fileAddress(`${FOLDER}/${key}`)
  }

  #read(): Promise<void> {
    this.#reading ??= this.#readFolder().catch(error => log.warn('folder not read', { error }))
    return this.#reading
  }

  async #readFolder() {
    const found = await files.list(FOLDER)
    for (const { name, size, modifiedAt } of found)
      if (size > 0 && !name.endsWith('.tmp')) this.#used.set(name, modifiedAt)
      else await this.#remove(name)
    await this.#trim()
  }

  #download(role: string, url: string, key: string): Promise<string> {
    const file = this.#fetch(url, key).finally(() => this.#downloads.delete(key))
    this.#downloads.set(key, { url, file })
    return file.then(async address => {
      if (!address) return ''
      for (const listener of [...(this.#listeners.get(role) ?? [])]) listener(address, withoutSignature(url))
      await this.#trim(key)
      return address
    })
  }

  async #fetch(url: string, key: string) {
    const temporary = `${FOLDER}/${key}.${++this.#temporary}.tmp`
    try {
      await files.download(url, temporary)
      await files.move(temporary, `${FOLDER}/${key}`)
      return this.#use(key)
    } catch (error) {
      log.warn('picture not loaded', { key, error })
      return ''
    }
  }

  /** Deletes the least recently used files above the limit. */
  async #trim(spared?: string) {
    const oldestFirst = [...this.#used]
      .filter(([key]) => key !== spared && !this.#downloads.has(key))
      .sort(([, one], [, other]) => one - other)
    const surplus = oldestFirst.slice(0, Math.max(0, this.#used.size - MOST_FILES))
    for (const [key] of surplus) this.#used.delete(key)
    await Promise.all(surplus.map(([key]) => this.#remove(key)))
  }

  #remove(name: string) {
    return files.remove(`${FOLDER}/${name}`).catch(error => log.warn('file not deleted', { name, error }))
  }
}

export const RoleAvatarCache = new AvatarCache()
appEvents.on('logout_success', RoleAvatarCache.forget)
