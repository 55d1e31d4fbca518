import { FitStr } from '../i18n/SourceTextI18n'
import { nativeToast } from '../native/toast'

const SOMETHING_WENT_WRONG = '出错了，请稍后重试~'

const message = (error: unknown) =>
  typeof error === 'object' && error !== null && 'message' in error ? error.message : error

/** The words for people in a failure: the server's or the error's own, else the fallback. */
export function getErrorMsg(error: unknown, fallback: string = SOMETHING_WENT_WRONG): string {
  const words = message(error)
  return typeof words === 'string' && words ? words : fallback
}

/** One line in the middle of the screen, gone after two seconds. */
export function toast(text: string | undefined) {
  if (text) nativeToast.show({ message: FitStr(text), duration: 'short' })
}

/** The same for five seconds. */
export function toastLong(text: string | undefined) {
  if (text) nativeToast.show({ message: FitStr(text), duration: 'long' })
}

/** Tells of a failure. */
export function toastError(error: unknown, fallback?: string) {
  toast(getErrorMsg(error, fallback))
}
