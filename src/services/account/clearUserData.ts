import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { files } from '../../native/files/files'
import { storage } from '../../native/files/storage'
import { leavesWith } from '../../native/files/storedKeys'
import { forgetPictureCopies } from '../../native/pictures/pictureCopies'
import { forgetWebCookies } from '../../native/webCookies'

const log = createLog('clearUserData')

/** Cache folders that are deleted as a whole. */
const FOLDERS = ['chat_assets', 'picked-sounds', 'role_avatar_cache']
/** Photos, recordings, purchased pictures and downloads; they have no common name. */
const MEDIA = /\.(png|jpe?g|gif|webp|heic|mp4|mov|wav|m4a|mp3|aac)$/i
const RECORDS = ['outfit-interaction-events.json']

/** Closing screens may still store values; a second deletion after this delay catches them. */
const LAST_WORDS = SECOND

async function forgetValues(userId: string) {
  const keys = await storage.getAllKeys()
  await storage.multiRemove(keys.filter(key => leavesWith(userId, key)))
}

async function forgetFiles(until: number) {
  const { caches, documents } = files
  const loose = await Promise.all(
    [caches, documents].map(async folder =>
      (await files.list(folder)).flatMap(({ name, modifiedAt }) =>
        MEDIA.test(name) && modifiedAt <= until ? `${folder}/${name}` : [],
      ),
    ),
  )
  const named = [...FOLDERS, ...RECORDS].map(name => `${caches}/${name}`)
  const copies = forgetPictureCopies(Date.now() - until)
  await Promise.all([copies, ...[...named, ...loose.flat()].map(path => files.remove(path))])
}

let leaving: Promise<unknown> = Promise.resolve()
/**
 * Resolves once the files of signed-out users are deleted. A file found in a cache before that may be about to vanish.
 */
export const filesForgotten = () => leaving

/**
 * Deletes a signed-out user's data from the phone, except for settings and unfinished payments.
 * @param until newer media files stay: they belong to the next user
 */
export async function clearUserData(userId: string, until = Date.now()): Promise<void> {
  forgetWebCookies()
  const isLeft = (error: unknown) => log.warn('something was left behind', { error })
  leaving = Promise.all([leaving, forgetFiles(until).catch(isLeft)])
  await Promise.all([forgetValues(userId).catch(isLeft), leaving])
  await new Scope().pause(LAST_WORDS)
  await forgetValues(userId).catch(isLeft)
}
