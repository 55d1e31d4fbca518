import { useEffect } from 'react'
import { AppState } from 'react-native'
import { background } from '../../core/background'
import { createLog } from '../../core/log'
import { parseJson } from '../../core/parseJson'
import { MINUTE } from '../../core/time'
import { storage } from '../../native/files/storage'
import { AppRestart } from '../../services/AppRestart'

const log = createLog('SentCode')

const KEY = 'sent_code'
/** Milliseconds for which the server accepts a code. */
const VALID_FOR = 15 * MINUTE

/** Where a code was sent to sign in. The code itself is never stored. */
export interface SentCode {
  /** E-mail address, or phone number without the country's prefix. */
  account: string
  inviteCode: string
  sentAt: number
}

const forget = () => storage.removeItem(KEY)

/**
 * Stores where the code was sent while the user reads it in another app: the system may end this app meanwhile.
 * @param sent undefined unless the sheet waits for a code
 */
export function useSentCode(sent: SentCode | undefined) {
  useEffect(() => {
    if (!sent) return
    const stop = AppRestart.persistOnExit({
      persist: () =>
        storage
          .setItem(KEY, JSON.stringify(sent))
          .catch(error => log.warn('the sent code is not kept', { error })),
      resume: forget,
    })
    // The response may arrive after the user has left the app.
    AppRestart.updatePersisted()
    return () => {
      stop()
      // Android closes all screens while the app is in the background, and opens them anew: the code is still awaited.
      if (AppState.currentState === 'active') background(forget(), 'forget the sent code')
    }
  }, [sent])
}

/** Returns the code for which the sheet was waiting when the system ended the app, if it is still valid. */
export async function takeSentCode(): Promise<SentCode | undefined> {
  const sent = parseJson(await storage.getItem(KEY)) as SentCode | undefined
  if (!sent) return
  background(forget(), 'forget the sent code')
  return Date.now() - sent.sentAt < VALID_FOR ? sent : undefined
}
