import { appEvents } from '../../../core/AppEvents'
import type { Id } from '../../../core/ids'
import { createLog } from '../../../core/log'
import { fileAddress, filePath } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { filesForgotten } from '../../../services/account/forgetPerson'
import { ImageUrlUtil } from '../../../services/values/ImageUrlUtil'
import { withoutSignature } from '../../../services/values/signedAnew'
import type { HomeRole } from '../frames'
import { avatarKey } from './avatarKey'

const log = createLog('RoleAvatarCache')

const FOLDER = `${files.caches}/role_avatar_cache`
const MOST_FILES = 50
/** In design units; the same wherever the panel shows one, so that all ask for one picture. */
const AVATAR_WIDTH = 100

type Listener = (file: string, signature: string) => void

interface Download {
  url: string
  /** Empty when it failed. */
  file: Promise<string>
}

/** The picture of a role in the panel, as large as it is shown. */
export const avatarUrl = ({ avatarImageUrl }: HomeRole) =>
  avatarImageUrl ? ImageUrlUtil.compressImage(avatarImageUrl, { w: AVATAR_WIDTH }) : ''

/**
 * Keeps the panel's pictures on the phone: they show in the first frame, and without a network. It never fails;
 * without a file it gives empty text, and the caller shows the picture from afar.
 */
export class AvatarCache {
  /** When each file was used last. */
  #used = new Map<string, number>()
  readonly #downloads = new Map<string, Download>()
  readonly #listeners = new Map<string, Set<Listener>>()
  #reading?: Promise<void>
  #temporary = 0

  /** Tells of files that come for a role. Returns the function that stops it. */
  subscribe(roleId: Id, listener: Listener): () => void {
    const role = String(roleId)
    const listeners = this.#listeners.get(role) ?? new Set()
    this.#listeners.set(role, listeners.add(listener))
    return () => {
      listeners.delete(listener)
      if (!listeners.size) this.#listeners.delete(role)
    }
  }

  /** At once, for the first frame. */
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

  /** The file; it is downloaded if need be, once for all who ask. */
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
      // Another signature of the same picture may have expired: then this one is tried.
      if (file || running.url === url) return file
    }
  }

  /** A file that can't be shown is deleted. Tells whether it was the picture's file. */
  async invalidateCachedFile(url: string, file: string): Promise<boolean> {
    await this.#read()
    const name = filePath(file).slice(FOLDER.length + 1)
    const isOurs = filePath(file) === `${FOLDER}/${name}` && /^avatar_[\w.]+$/.test(name)
    if (!isOurs || (avatarKey(url) || name) !== name) return false
    const wasKnown = this.#used.delete(name)
    await this.#remove(name)
    return wasKnown
  }

  /** Gets the pictures of a list ready, as many as are kept: those of the others would take their place. */
  async prefetchRoles(roles: readonly HomeRole[]): Promise<void> {
    await this.#read()
    const first = roles.slice(0, MOST_FILES)
    const missing = first.filter(role => !this.#used.has(avatarKey(avatarUrl(role))))
    await Promise.all(missing.map(role => this.ensureCached(role.roleId, avatarUrl(role))))
  }

  /** Whoever signed out took the files along. */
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

  /** The pictures that were used last stay. */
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
