import { background } from '../../core/background'
import { LatestTask, type Wait } from '../../core/LatestTask'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'
import { t } from '../../i18n/KeyedI18n'
import { UserCenter } from '../account/UserCenter'
import { retryOnReconnect } from '../onReconnect'
import { ApiClient } from '../requests/ApiClient'
import { type ApiResponse, NoAnswer, Refusal } from '../requests/ApiResponse'
import { DccDeviceApi } from './DccDeviceApi'
import { DeviceListService, tellChange } from './DeviceListService'

const INTERVAL = 2 * SECOND
/** Requests after which a binding without a result has failed. */
const MOST_REQUESTS = 8
/** Requests after which a device that stays offline is given up. */
const LONGEST_START = 10

/**
 * Polls until `ask` gives an answer, with at most `most` requests. A failed request counts as "not yet", except for the
 * last one, whose failure is thrown.
 */
async function poll<Answer>(ask: () => Promise<Answer | undefined>, most: number, wait: Wait) {
  const { pause } = new Scope()
  for (let count = 1; count < most; count++) {
    const answer = await wait(ask().catch(() => undefined))
    if (answer !== undefined) return answer
    await wait(pause(INTERVAL))
  }
  return wait(ask())
}

/** Waits until the server sees the device online; false if it stays offline. Rejects if the last request fails. */
export async function isComingOnline(toySn: string, wait: Wait): Promise<boolean> {
  const ask = async () => (await DccDeviceApi.isOnline(toySn)) || undefined
  return (await poll(ask, LONGEST_START, wait)) === true
}

/** Resolves once the server sees the device online. Rejects if it stays offline. */
export async function comeOnline(toySn: string, wait: Wait) {
  if (!(await isComingOnline(toySn, wait))) throw new Error('设备未在线')
}

/** Resolves with undefined while the device hasn't agreed yet. */
async function statusIn(reply: Promise<ApiResponse<{ bindStatus?: string }>>) {
  const { data } = await reply
  return data?.bindStatus === 'BINDING' ? undefined : (data?.bindStatus ?? '')
}

/** By serial number; a device that is scanned again replaces its own binding. */
const bindings = new Map<string, LatestTask>()

/**
 * Binds a device to the user and emits `EVENT_TOLVI_BIND`. Goes on after the screen that began it has closed: the device
 * may still agree, and the home screen would miss it until the next start. Rejects if the binding fails; resolves with
 * false if the user has signed out meanwhile, or has scanned the device again.
 *
 * @param isStarting first waits until the device is online
 */
export async function bindDevice(toySn: string, isStarting: boolean): Promise<boolean> {
  const binding = bindings.get(toySn) ?? new LatestTask()
  bindings.set(toySn, binding)
  const device = { toySn, params_encrypt: true }
  const ask = () => statusIn(ApiClient.query('/api/user/userToyDevice/queryBindResult', device))
  const isSameUser = UserCenter.sameUserCheck()
  const isListed = async () => (await DeviceListService.getDevices()).some(one => one.toySn === toySn)
  const announce = () => tellChange('EVENT_TOLVI_BIND', isListed, { toySn })
  const bound = binding.run(
    async (_signal, wait) => {
      if (isStarting) await comeOnline(toySn, wait)
      const begun = statusIn(ApiClient.mutate('/api/user/userToyDevice/asyncBind', device)).catch(error => {
        // After a lost answer the binding may have begun all the same.
        if (error instanceof Refusal) throw error
      })
      let status = await wait(begun)
      if (status === undefined) {
        await wait(new Scope().pause(INTERVAL))
        status = await poll(ask, MOST_REQUESTS, wait)
      }
      if (status === 'BOUND') return
      const isKnown = status === undefined || status === 'BIND_FAIL'
      throw new Error(isKnown ? t('scanModal.text.binding_failed') : '绑定状态异常')
    },
    announce,
    isSameUser,
  )
  try {
    return await bound
  } catch (error) {
    // The device may have agreed while the phone was offline, and then shows no code to scan again.
    const late = () => retryOnReconnect(async () => (isSameUser() ? ask() : undefined))
    const heard = (status?: string) => status === 'BOUND' && announce()
    if (error instanceof NoAnswer) background(binding.run(late, heard, isSameUser), 'ask for a binding')
    throw error
  }
}
