import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { moduleFailure } from '../../simulator/phone/moduleFailure'
import { FitStr, noTranslate, setupLanguage } from '../i18n/SourceTextI18n'
import { StorageFullError } from '../native/files/StorageFullError'
import { HostTooOld } from '../native/host/tooOld'
import { nativeToast } from '../native/toast'
import { NoAnswer, Refusal } from './requests/ApiResponse'
import { resetShownErrors, toast, toastError, toastLoadError } from './Toast'

const shown: string[] = []

beforeEach(() => {
  shown.length = 0
  vi.spyOn(nativeToast, 'show').mockImplementation(({ message }) => void shown.push(message))
  setupLanguage('en-US')
})
afterEach(() => setupLanguage('zh-CN'))

test.each<[string, unknown, string | undefined, string]>([
  ['the server’s words', new Refusal({ code: 5, message: 'Full' }), 'Other', 'Full'],
  ['no reply', new NoAnswer(), undefined, '请求失败，请稍后重试'],
  ['a refusal without words', new Refusal({ code: 5 }), 'Other', 'Other'],
  ['a refusal with a record for words', new Refusal({ code: 5, message: {} as never }), 'Other', 'Other'],
  ['a reply that lacks what is needed', { code: 0, message: 'success' }, 'Other', 'Other'],
  ['a text', 'Text', undefined, 'Text'],
  [
    'a module in its own way',
    moduleFailure('ExponentImagePicker', 'launchCameraAsync', 'No memory'),
    'Other',
    'Other',
  ],
  [
    'a full disk',
    new Error('Not saved', {
      cause: new StorageFullError(moduleFailure('FileSystemFile', 'write', 'Kein Platz')),
    }),
    'Other',
    '手机存储空间不足，请清理后重试',
  ],
  ['a host app that is too old', new HostTooOld('App版本过低,请升级'), 'Other', 'App版本过低,请升级'],
  ['nothing at all', null, undefined, '出错了，请稍后重试~'],
])('a failure is told by %s', (_case, error, fallback, words) => {
  toastError(error, fallback)
  expect(shown).toEqual([FitStr(words)])
})

test('Chinese texts of the code are translated, finished ones are not, and nothing shows nothing', () => {
  toast('男')
  toast(noTranslate('男'))
  toast('')
  toast(undefined)
  expect(shown).toEqual(['Male', '男'])
})

test('busy servers are told once for a screen, and again to who has pressed something since', () => {
  const busy = new NoAnswer({ code: 500, message: 'Busy' })
  for (const _request of [1, 2]) toastLoadError(busy)
  expect(shown).toEqual(['Busy'])
  resetShownErrors()
  for (const _request of [1, 2]) toastLoadError(busy)
  expect(shown).toEqual(['Busy', 'Busy'])
})
