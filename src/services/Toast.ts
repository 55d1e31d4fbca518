import { isRecord } from '../core/isRecord'
import { createLog } from '../core/log'
import { Scope } from '../core/Scope'
import { SECOND } from '../core/time'
import { FitStr } from '../i18n/SourceTextI18n'
import { unbroken } from '../i18n/unbroken'
import { StorageFullError } from '../native/files/StorageFullError'
import { HostTooOld } from '../native/host/tooOld'
import { network } from '../native/network'
import { nativeToast, type ToastOptions } from '../native/toast'
import { NoAnswer, RequestFailure } from './requests/ApiResponse'

const log = createLog('Toast')

/** Milliseconds without a line until people are told; a lift or the way out of the Wi-Fi takes less. */
const MAX_WAIT = 3 * SECOND

const SOMETHING_WENT_WRONG = '出错了，请稍后重试~'

/** Technical messages, and the source texts shown instead. */
const PLAIN_WORDS = new Map([['Network request failed', '请求失败，请稍后重试']])

/** Marks errors of native modules, whose messages are for developers. */
const IN_CODE = /\n→ Caused by: /

/** Returns the error that the user can solve, which may be a cause: a full storage, or a host app that is too old. */
export function solvable(error: unknown): Error | undefined {
  if (error instanceof StorageFullError || error instanceof HostTooOld) return error
  return error instanceof Error && error.cause ? solvable(error.cause) : undefined
}

const wordsFor = (text: string) => FitStr(PLAIN_WORDS.get(text) ?? text)

function show(text: string | undefined, duration: ToastOptions['duration']) {
  // Server records may lack the text or hold another type.
  if (typeof text !== 'string' || !text) return
  nativeToast.show({ message: unbroken(wordsFor(text)) || '未知数据', duration })
}

/** Shows a short message for two seconds. Source texts are translated. */
export const toast = (text: string | undefined): void => show(text, 'short')

/** Shows a short message for five seconds. */
export const toastLong = (text: string | undefined): void => show(text, 'long')

/** The server's message in replies that don't count as failures, but may lack what the app needs. */
const SUCCESS = 'success'

/**
 * Returns the server's or the error's own message, or that of a cause that the user can solve. Returns `fallback` if
 * there is none, or only one for developers.
 */
export function getErrorMsg(error: unknown, fallback: string = SOMETHING_WENT_WRONG): string {
  const told = solvable(error) ?? error
  const words = told instanceof Error || isRecord(told) ? told.message : told
  if (typeof words !== 'string' || !words || words === SUCCESS) return fallback
  return IN_CODE.test(words) ? fallback : words
}

/** Returns the translated message of an error, to show it outside a toast. */
export const errorText = (error: unknown, fallback?: string): string => wordsFor(getErrorMsg(error, fallback))

/** Whether a lost line is the reason, also of an error with words of its own. */
const isUnheard = (error: unknown): boolean =>
  error instanceof NoAnswer ? error.isNetworkError : error instanceof Error && isUnheard(error.cause)

/** When people last read the words of a failure. */
const shownAt = new Map<string, number>()

/** Milliseconds. Busy servers fail all requests of a screen. */
const ECHO = 5 * SECOND

/** The message about a lost line that waits: one for the whole app. */
let pendingToast: Scope | undefined

/** People were told that the line is lost. */
let wasOfflineShown = false

/** Called when a server has responded. */
export function resetOfflineToast(): void {
  wasOfflineShown = false
}

/** Called for each press: who has pressed something waits for it, and is told why it fails. */
export function resetShownErrors(): void {
  resetOfflineToast()
  shownAt.clear()
}

/** For what somebody has pressed: tells at once. */
export function toastError(error: unknown, fallback?: string): void {
  if (isUnheard(error)) {
    pendingToast?.end()
    wasOfflineShown = true
  }
  logError(error)
  const words = getErrorMsg(error, fallback)
  shownAt.set(words, Date.now())
  toast(words)
}

function logError(error: unknown) {
  // Failed requests are logged by the request layer, without their content: it may be personal.
  if (error instanceof Error && !(error instanceof RequestFailure)) log.warn('something failed', { error })
}

/**
 * For what a screen loads by itself, and loads again once the phone is back online. Without a response it waits for
 * three seconds, and tells nothing if the phone is back by then. Each loss is told once: on a train the phone may be
 * online many times before anything gets through. Other failures are told unless people have just read the same words,
 * and pressed nothing since. A loader that a button starts, too, takes `onError` from its caller.
 */
export function toastLoadError(error: unknown, fallback?: string): void {
  if (!isUnheard(error)) {
    // The phone's clock may have been put back since.
    const distance = Math.abs(Date.now() - (shownAt.get(getErrorMsg(error, fallback)) ?? 0))
    if (distance < ECHO) logError(error)
    else toastError(error, fallback)
    return
  }
  if (wasOfflineShown || (pendingToast && !pendingToast.isEnded)) return
  const waiting = new Scope()
  pendingToast = waiting
  waiting.after(MAX_WAIT, () => toastError(error, fallback))
  let wasOffline = false
  waiting.own(
    network.watch(({ isConnected }) => {
      if (isConnected && wasOffline) waiting.end()
      wasOffline = !isConnected
    }),
  )
}

/**
 * For what a screen loads again because the user has returned to the app: nobody has asked for it. While the screen
 * shows older values (`isKnown`), the failure is only logged.
 */
export const toastUnlessLoaded = (isKnown: boolean): typeof toastError =>
  isKnown ? logError : toastLoadError
