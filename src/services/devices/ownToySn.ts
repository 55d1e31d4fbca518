import { when } from 'mobx'
import { SECOND } from '../../core/time'
import { network } from '../../native/network'
import { ApiClient } from '../requests/ApiClient'
import { NoAnswer } from '../requests/ApiResponse'
import { DeviceListService } from './DeviceListService'

const TIMEOUT = 15 * SECOND

/**
 * Serial number of the phone's own device, for requests that need it. Right after a start it waits until the session
 * has set the device. Rejects while the phone is offline, and if the server gives it none.
 *
 * @param message of the error if there is no device; by default that of a failed request
 */
export async function ownToySn(message?: string): Promise<string> {
  const { isPhoneKnown, getVirtualToySn } = DeviceListService
  if (isPhoneKnown()) return getVirtualToySn()
  const offline = new AbortController()
  const stop = network.watch(({ isConnected }) => isConnected || offline.abort())
  try {
    await when(isPhoneKnown, { timeout: TIMEOUT, signal: offline.signal })
    return getVirtualToySn()
  } catch {
    throw message && !offline.signal.aborted ? new NoAnswer({ message }) : ApiClient.networkError()
  } finally {
    stop()
  }
}
