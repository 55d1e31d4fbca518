import { createLog } from '../../../core/log'
import { fileAddress, filePath } from '../../../native/files/fileAddress'
import { files } from '../../../native/files/files'
import { withStorageFullError } from '../../../native/files/StorageFullError'
import { mediaHost } from '../../../native/media/mediaHost'
import { filesForgotten } from '../../../services/account/clearUserData'
import { logBasename } from '../../../services/saved/ChatLog'
import { CHAT_ASSET_FOLDER } from '../ChatConstants'
import { CircuitBreaker } from './CircuitBreaker'

const log = createLog('AssetLoader')

/** Folder of downloaded chat media. */
export const CHAT_ASSET_DIR = `${files.caches}/${CHAT_ASSET_FOLDER}`

/** Turns an MD5 into a file name: the server encodes it in Base64. */
export const encodeMd5 = (md5: string) => md5.replaceAll('/', '_').replaceAll('+', '-')

export const VIDEO = '.mp4'

/** Names of unfinished downloads. */
const UNFINISHED = /\.tmp\.\d+\./

interface AssetOptions {
  /** Extension of the local file: `VIDEO`, or empty for a picture. */
  cacheExt?: typeof VIDEO | ''
}

/** Returns the extension of an address: "….enc?x=1" gives ".enc". */
function extensionOf(url: string) {
  const path = url.split(/[?#]/, 1)[0]!
  return path.match(/\.[^./]+$/)?.[0].toLowerCase() ?? '.bin'
}

/**
 * Downloads each medium of a scene once and stores it under its MD5. Loading never rejects: without a file it resolves
 * with undefined, and the caller decides what to show instead.
 */
export class AssetLoader {
  #role = new AbortController()
  #downloads = 0
  readonly #running = new Map<string, Promise<string | undefined>>()
  #tidying?: Promise<unknown>
  /** Failed downloads by address: with a new signature the medium may be there. */
  readonly #missing = new CircuitBreaker()
  /** Media that can't be played, by path: they would be downloaded again at each turn of the clips. */
  readonly #damaged = new CircuitBreaker()

  /** Returns the local file's address. Simultaneous loads of one medium share a download. */
  async loadAssetToCache(
    url: string | undefined,
    md5: string | undefined,
    { cacheExt = '' }: AssetOptions = {},
  ): Promise<string | undefined> {
    if (!url || !md5) return
    const name = `${CHAT_ASSET_DIR}/${encodeMd5(md5)}`
    const path = `${name}${cacheExt}`
    const { signal } = this.#role
    await filesForgotten()
    if (await files.stat(path)) return fileAddress(path)
    this.#tidying ??= this.#tidy()
    await this.#tidying
    if (signal.aborted || this.#missing.isOpen(url) || this.#damaged.isOpen(path)) return
    const running = this.#running.get(path) ?? this.#download(url, name, path, signal)
    this.#running.set(path, running)
    try {
      return await running
    } finally {
      if (this.#running.get(path) === running) this.#running.delete(path)
    }
  }

  /** Aborts the downloads of a role that is left. They leave no files. */
  abortActiveDownloads = (): void => {
    this.#role.abort()
    this.#role = new AbortController()
    this.#running.clear()
  }

  /**
   * Deletes a damaged medium, so that it is downloaded again. Files outside of the media folder are never touched.
   * `mayBeSound`: the player has failed, which isn't always the file's fault. If the next file fails, too, it is kept.
   */
  safeUnlink = async (address: string, { mayBeSound = false } = {}): Promise<void> => {
    const path = filePath(address)
    if (!path.startsWith(`${CHAT_ASSET_DIR}/`)) return
    this.#damaged.add(path)
    if (!mayBeSound || !this.#damaged.isOpen(path)) await this.#remove(path)
  }

  /** Lets failed downloads be repeated at once: after a lost connection, and when the role can't be seen. */
  retryMissing() {
    this.#missing.forget()
  }

  async #remove(address: string) {
    await files
      .remove(address)
      .catch(error => log.warn('file not deleted', { file: logBasename(address), error }))
  }

  /** Deletes downloads that ended with the app. Runs before the first one, which could have the same name. */
  async #tidy() {
    const found = await files.list(CHAT_ASSET_DIR).catch(() => [])
    const unfinished = found.filter(({ name }) => UNFINISHED.test(name))
    await Promise.all(unfinished.map(({ name }) => this.#remove(`${CHAT_ASSET_DIR}/${name}`)))
  }

  /** `name` is the path without extension. */
  async #download(url: string, name: string, path: string, signal: AbortSignal): Promise<string | undefined> {
    const extension = extensionOf(url)
    const downloaded = `${name}.tmp.${++this.#downloads}${extension}`
    let ready = downloaded
    try {
      await files.download(url, downloaded, { signal })
      if (extension === '.enc') {
        if (!mediaHost.decryptEncFile) throw new Error('This host cannot decrypt media')
        ready = await withStorageFullError(() => mediaHost.decryptEncFile!(downloaded))
        if (!ready || !(await files.stat(ready))) throw new Error('The decrypted file is missing')
      }
      if (signal.aborted) return
      await files.move(ready, path)
      log.info('medium loaded', { file: logBasename(path) })
      return fileAddress(path)
    } catch (error) {
      if (signal.aborted) return
      this.#missing.add(url)
      log.warn('medium not loaded', { url: logBasename(url), file: logBasename(path), error })
    } finally {
      await this.#remove(downloaded)
      if (ready && ready !== downloaded) await files.remove(ready).catch(() => {})
    }
  }
}
