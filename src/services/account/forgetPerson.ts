import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { files } from '../../native/files/files'
import { storage } from '../../native/files/storage'
import { leavesWith } from '../../native/files/storedKeys'
import { forgetPictureCopies } from '../../native/pictures/pictureCopies'
import { forgetWebCookies } from '../../native/webCookies'

const log = createLog('ForgetPerson')

/** Whose pictures are where. */
const FOLDERS = ['chat_assets', 'role_avatar_cache']
/** What was taken, recorded, bought or looked at, whatever its name. */
const MEDIA = /\.(png|jpe?g|gif|webp|heic|mp4|mov|wav|m4a|mp3|aac)$/i
const RECORDS = ['outfit-interaction-events.json']

/** Screens that close store what they know once more. */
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
/** A file that is found earlier may be gone the next moment: it belonged to somebody who has signed out. */
export const filesForgotten = () => leaving

/**
 * Whoever uses the phone next finds nothing of somebody who has signed out, but what money hangs on.
 * @param until pictures that are newer are somebody else's already
 */
export async function forgetPerson(userId: string, until = Date.now()): Promise<void> {
  forgetWebCookies()
  const isLeft = (error: unknown) => log.warn('something was left behind', { error })
  leaving = Promise.all([leaving, forgetFiles(until).catch(isLeft)])
  await Promise.all([forgetValues(userId).catch(isLeft), leaving])
  await new Scope().pause(LAST_WORDS)
  await forgetValues(userId).catch(isLeft)
}
