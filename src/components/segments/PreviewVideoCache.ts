import { createLog } from '../../core/log'
import { t } from '../../i18n/KeyedI18n'
import { filePath, isRemote } from '../../native/files/fileAddress'
import { files } from '../../native/files/files'

const log = createLog('PreviewVideoCache')

/** A short name for an address: djb2, as 32 bits. */
function hash(text: string) {
  let value = 5381
  for (let index = 0; index < text.length; index++) value = (value * 33 + text.charCodeAt(index)) | 0
  return Math.abs(value).toString(36)
}

export function getCachedPreviewVideoPath(address: string): string {
  const extension = address.split(/[?#]/, 1)[0]!.match(/\.([a-z\d]+)$/i)?.[1] ?? 'mp4'
  return `${files.caches}/preview_video_${hash(address)}.${extension.toLowerCase()}`
}

/** By address: whoever asks for a video that is on its way gets the same one. */
const transfers = new Map<string, Promise<string>>()
const deletions = new Map<string, Promise<void>>()

async function find(address: string): Promise<string | undefined> {
  await deletions.get(address)
  const path = getCachedPreviewVideoPath(address)
  const found = await files.stat(path).catch(() => undefined)
  return found?.size ? path : undefined
}

/** The video becomes visible under its name only once it is whole. */
async function transfer(address: string): Promise<string> {
  const known = await find(address)
  if (known) return known
  const path = getCachedPreviewVideoPath(address)
  const part = `${path}.part${path.slice(path.lastIndexOf('.'))}`
  let announced = 0
  try {
    const size = await files.download(address, part, {
      onProgress: (_written, total) => {
        announced = total
      },
    })
    if (announced > 0 && announced !== size) throw new Error('The download is not whole')
    await files.move(part, path)
    return path
  } catch (cause) {
    log.warn('video not loaded', { cause })
    await files.remove(part).catch(() => {})
    throw new Error(t('cachedPreviewVideo.text.download_failed'), { cause })
  }
}

/** The local copy of a video. It is fetched once; a local path comes back plain. Fails with words for people. */
export async function ensureCachedPreviewVideoFile(address: string): Promise<string> {
  if (!address) throw new Error(t('common.text.file_does_not_exist'))
  if (!isRemote(address)) return filePath(address)
  const running = transfers.get(address) ?? transfer(address).finally(() => transfers.delete(address))
  transfers.set(address, running)
  return running
}

/** Deletes a copy that turned out to be damaged. */
export async function invalidateCachedPreviewVideoFile(address: string): Promise<void> {
  if (!isRemote(address)) return
  const running =
    deletions.get(address) ??
    files
      .remove(getCachedPreviewVideoPath(address))
      .catch(error => log.warn('video not deleted', { error }))
      .finally(() => deletions.delete(address))
  deletions.set(address, running)
  return running
}
