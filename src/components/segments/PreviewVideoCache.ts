import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { filePath, isRemote } from '../../native/files/fileAddress'
import { files } from '../../native/files/files'
import { tooOld } from '../../native/host/tooOld'
import { hasLocalVideo } from '../../native/media/LocalVideo'
import { NoAnswer } from '../../services/requests/ApiResponse'
import { serverNow } from '../../services/requests/serverNow'
import { withoutSignature } from '../../services/values/signedUrls'

const log = createLog('PreviewVideoCache')

const PREFIX = 'preview_video_'
/** Size of the cache in bytes: about fifty films of half a minute. */
const MOST_ROOM = 300_000_000

/** Shortens an address to a file name: djb2 with 32 bits. */
function hash(text: string) {
  let value = 5381
  for (let index = 0; index < text.length; index++) value = (value * 33 + text.charCodeAt(index)) | 0
  return Math.abs(value).toString(36)
}

/** Addresses of films that a link has brought. */
const linked = new Set<string>()

/**
 * Keeps the copy of a link's film apart from all others. Their names are short: somebody could find an address with the
 * name of a role's film, and have theirs shown in its place.
 */
export const keepLinkedVideoApart = (address: string) => void linked.add(withoutSignature(address))

/** Returns the same path for a video however its address is signed. */
export function getCachedPreviewVideoPath(address: string): string {
  const known = withoutSignature(address)
  const extension = address.split(/[?#]/, 1)[0]!.match(/\.([a-z\d]+)$/i)?.[1] ?? 'mp4'
  const name = `${linked.has(known) ? 'link_' : ''}${hash(known)}.${extension.toLowerCase()}`
  return `${files.caches}/${PREFIX}${name}`
}

/** Downloads in flight, by path: later requests for the same video join them. */
const transfers = new Map<string, Promise<string>>()
const deletions = new Map<string, Promise<void>>()
/** Time of the last request in this run, by path. For files from earlier runs their modification time counts. */
const asked = new Map<string, number>()

/** Deletes the least recently used copies until the cache fits its size. */
async function makeRoom() {
  const copies = (await files.list(files.caches))
    .filter(({ name }) => name.startsWith(PREFIX))
    .map(({ name, size, modifiedAt }) => {
      const path = `${files.caches}/${name}`
      return { path, size, at: asked.get(path) ?? modifiedAt }
    })
    .sort((one, other) => other.at - one.at)
  let room = MOST_ROOM
  for (const [index, { path, size }] of copies.entries()) {
    room -= size
    if (room < 0 && index > 0) await files.remove(path)
  }
}

/** Downloads to a temporary name: the final one appears only with the complete file. */
async function transfer(address: string, path: string): Promise<string> {
  await deletions.get(path)
  const known = await files.stat(path).catch(() => undefined)
  if (known?.size) return path
  const part = `${path}.part${path.slice(path.lastIndexOf('.'))}`
  let announced = 0
  // A link may lead to an endless stream.
  const tooLong = new AbortController()
  try {
    const size = await files.download(address, part, {
      signal: tooLong.signal,
      onProgress: (written, total) => {
        announced = total
        if (written > MOST_ROOM) tooLong.abort()
      },
    })
    if (announced > 0 && announced !== size) throw new Error('The download is not whole')
    await files.move(part, path)
    background(makeRoom(), 'delete old videos')
    return path
  } catch (cause) {
    log.warn('video not loaded', { cause })
    await files.remove(part).catch(() => {})
    throw new NoAnswer({ message: t('cachedPreviewVideo.text.download_failed') }, { cause })
  }
}

/**
 * Returns the local copy of a video, and downloads it if missing. Local paths are returned without their scheme.
 * Rejects with a text that can be shown.
 */
export async function ensureCachedPreviewVideoFile(address: string): Promise<string> {
  if (!address) throw new Error(t('common.text.file_does_not_exist'))
  if (!isRemote(address)) return filePath(address)
  const path = getCachedPreviewVideoPath(address)
  asked.set(path, Date.now())
  const running = transfers.get(path) ?? transfer(address, path).finally(() => transfers.delete(path))
  transfers.set(path, running)
  return running
}

/** Like `ensureCachedPreviewVideoFile`, for a video that is about to be played. */
export const fileToPlay = (address: string): Promise<string> =>
  hasLocalVideo ? ensureCachedPreviewVideoFile(address) : tooOld()

async function deleteCopy(path: string, madeAt: number) {
  const { modifiedAt = 0 } = (await files.stat(path)) ?? {}
  if (modifiedAt - Date.now() < madeAt - serverNow()) await files.remove(path)
}

/**
 * Deletes a copy that is damaged, or that belongs to an earlier film under the same address.
 * @param madeAt server time in milliseconds at which the present film was finished; newer copies stay
 */
export async function invalidateCachedPreviewVideoFile(
  address: string,
  madeAt = Number.POSITIVE_INFINITY,
): Promise<void> {
  if (!isRemote(address)) return
  const path = getCachedPreviewVideoPath(address)
  const running = Promise.all([deletions.get(path), deleteCopy(path, madeAt)])
    .then(() => {})
    .catch(error => log.warn('video not deleted', { error }))
    .finally(() => {
      if (deletions.get(path) === running) deletions.delete(path)
    })
  deletions.set(path, running)
  return running
}
