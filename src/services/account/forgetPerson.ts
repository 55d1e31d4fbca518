import { createLog } from '../../core/log'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { files } from '../../native/files/files'
import { storage } from '../../native/files/storage'
import { forgetPictureCopies } from '../../native/pictures/pictureCopies'
import { forgetWebCookies } from '../../native/webCookies'

const log = createLog('ForgetPerson')

/** What waits for its owner: money hangs on it, or it tells what they chose and were shown, and nothing else. */
const KEPT = [
  ...['ingot_convert_intent_v1_', 'key_global_apple_', 'tolvi_virtual_device_client_id'],
  ...['tolvi_enable_gyroscope_', 'chatModel:selected:', 'pending_app_language_key'],
  ...['checkin_auto_popup_', 'outfit-interaction/tutorial/', 'sorvik.discord.', 'moment_last_id_'],
  'tolvi_last_active_role_',
]

/** Personal, too, though the name doesn't say whose it is: words, searches, and how somebody looked at which role. */
const UNNAMED =
  /^(CHARACTER_SEARCH_HISTORY_KEY|SQUARE_CACHE_KEY_|tolvi_local_asr_hotwords_|chat_(cg|video)_gesture_|chat_photo_break|last_picture_purpose)/

/** Whose pictures are where. */
const FOLDERS = ['chat_assets', 'role_avatar_cache']
/** What was taken, recorded, bought or looked at, whatever its name. */
const MEDIA = /\.(png|jpe?g|gif|webp|heic|mp4|mov|wav|m4a|mp3|aac)$/i
const RECORDS = ['outfit-interaction-events.json']

/** Screens that close store what they know once more. */
const LAST_WORDS = SECOND

async function forgetValues(userId: string) {
  // The id as a whole, wherever it stands in a key; the 1 of "v1" is nobody.
  const isTheirs = new RegExp(`(^|[^a-z\\d])${userId}([^a-z\\d]|$)`, 'i')
  const keys = await storage.getAllKeys()
  await storage.multiRemove(
    keys.filter(
      key =>
        !KEPT.some(kept => key.startsWith(kept)) && (UNNAMED.test(key) || (userId && isTheirs.test(key))),
    ),
  )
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
