import { isRecord } from '../core/isRecord'
import { createLog } from '../core/log'
import { FitStr } from '../i18n/SourceTextI18n'
import { unbroken } from '../i18n/unbroken'
import { nativeToast, type ToastOptions } from '../native/toast'
import { RequestFailure } from './requests/ApiResponse'

const log = createLog('Toast')

const SOMETHING_WENT_WRONG = '出错了，请稍后重试~'

const NO_ROOM = /No space left on device|out of space/

/** Words of the platform that people should not read, and what they read instead. */
const PLAIN_WORDS: [RegExp, string][] = [
  [/^Network request failed$/, '请求失败，请稍后重试'],
  [NO_ROOM, '手机存储空间不足，请清理后重试'],
]

/** How the phone's native modules put their failures: for developers. */
const IN_CODE = /\n→ Caused by: /

/** The phone is full: people can do something about it. */
export const isOutOfRoom = (error: unknown): boolean => error instanceof Error && NO_ROOM.test(error.message)

const plainWords = (text: string) => PLAIN_WORDS.find(([words]) => words.test(text))?.[1]

/** In the language of the screen. */
const wordsFor = (text: string) => FitStr(plainWords(text) ?? text)

function show(text: string | undefined, duration: ToastOptions['duration']) {
  // The server's records may lack the text, or hold something else.
  if (typeof text !== 'string' || !text) return
  nativeToast.show({ message: unbroken(wordsFor(text)) || '未知数据', duration })
}

/** One line in the middle of the screen, gone after two seconds. Chinese texts of the code are translated. */
export const toast = (text: string | undefined): void => show(text, 'short')

/** The same for five seconds. */
export const toastLong = (text: string | undefined): void => show(text, 'long')

/** The words for people in a failure: the server's or the error's own, else the fallback. */
export function getErrorMsg(error: unknown, fallback: string = SOMETHING_WENT_WRONG): string {
  const words = error instanceof Error || isRecord(error) ? error.message : error
  if (typeof words !== 'string' || !words) return fallback
  return IN_CODE.test(words) ? (plainWords(words) ?? fallback) : words
}

/** The same in the language of the screen, for a place of its own there. */
export const errorWords = (error: unknown, fallback?: string): string =>
  wordsFor(getErrorMsg(error, fallback))

/** Tells people that something failed. */
export function toastError(error: unknown, fallback?: string): void {
  // Failed requests are in the log already, and what they carry may be about people.
  if (error instanceof Error && !(error instanceof RequestFailure)) log.warn('a failure was told', { error })
  toast(getErrorMsg(error, fallback))
}
