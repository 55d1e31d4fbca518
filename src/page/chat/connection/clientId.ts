import { createLog } from '../../../core/log'
import { SECOND } from '../../../core/time'
import { storage } from '../../../native/files/storage'
import { deviceIdentity } from '../../../native/host/deviceIdentity'
import { isAndroid, isIOS } from '../../../native/platform'

const log = createLog('clientId')

export const CLIENT_ID_KEY = 'tolvi_virtual_device_client_id_11'
/** The server's limit, in characters. */
const LONGEST = 20

/** For example "app:k3:9x:02:fq:7d". */
function generateClientId(): string {
  const seconds = Math.floor(Date.now() / SECOND).toString(36)
  const pair = () => Math.random().toString(36).slice(2, 4).padEnd(2, '0')
  return ['app', seconds.slice(-2), pair(), pair(), pair(), pair()].join(':')
}

/** Older versions kept the id in the plain storage, which iOS deletes together with the app. */
async function fromKeychain(): Promise<string | null> {
  const kept = await deviceIdentity.getKeychainValue(CLIENT_ID_KEY)
  if (kept) return kept
  const older = await storage.getItem(CLIENT_ID_KEY)
  if (!older) return null
  await deviceIdentity.saveKeychainValue(CLIENT_ID_KEY, older)
  await storage.removeItem(CLIENT_ID_KEY).catch(error => log.warn('the older id stays', { error }))
  return older
}

/** Returns the id of this installation. Never rejects: if the storage fails, the id is a new one each time. */
export async function getOrCreateClientId(): Promise<string> {
  try {
    const androidId = isAndroid && (await deviceIdentity.getSystemId()).trim()
    if (androidId) return `app:${androidId}`.slice(0, LONGEST)
    const known = isIOS ? await fromKeychain() : await storage.getItem(CLIENT_ID_KEY)
    if (known) return known
    const id = generateClientId()
    await (isIOS ? deviceIdentity.saveKeychainValue(CLIENT_ID_KEY, id) : storage.setItem(CLIENT_ID_KEY, id))
    return id
  } catch (error) {
    log.error('no place for the client id', { error })
    return generateClientId()
  }
}
