import { expect, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { LanguageKey } from '../../i18n/texts'
import { storage } from '../../native/files/storage'
import { ApmReporter } from '../../native/host/crashReporter'
import { locale } from '../../native/locale'
import { ServiceRegion } from '../requests/ServiceManager'
import { UserSession } from './UserCenter'

const ALL = Object.values(LanguageKey)

/** Starts the app on a phone that keeps what earlier starts have stored. */
async function start({ supported = ALL as readonly string[], speaks = ['en-GB'], isOffline = false } = {}) {
  const region = new ServiceRegion({ isGlobal: true, isDebug: false })
  await region.init()
  const sent: string[] = []
  const session = new UserSession({
    region,
    supportedLanguages: supported,
    systemLanguages: () => speaks,
    api: {
      setHeaderInfoProvider() {},
      mutate: async (_url, params) => {
        if (isOffline) throw new Error('offline')
        sent.push(String(params?.appLanguage))
        return { code: 0 }
      },
    },
  })
  await session.setup()
  await settled()
  return { session, sent }
}

/** Waits until background work has finished. */
const settled = () => new Promise(resolve => setTimeout(resolve, 5))

test('a login survives a restart, a logout too, and newer facts keep the user’s id', async () => {
  const first = await start()
  first.session.didLogin({ userId: 7, name: 'Mia' }, 'token-1')
  first.session.updateUserInfo({ name: 'Mia Two' })
  await settled()
  const second = await start()
  expect(second.session.userInfo()).toEqual({ userId: 7, name: 'Mia Two' })
  expect([second.session.userId(), second.session.authToken()]).toEqual(['7', 'token-1'])

  const named = vi.spyOn(ApmReporter, 'setUserID')
  second.session.logout()
  expect(named).toHaveBeenLastCalledWith('')
  await settled()
  const third = await start()
  expect([third.session.isLogin(), third.session.userId(), third.session.userInfo()]).toEqual([false, '', {}])
})

test.each([
  ['the same person', 7, '["Hi"]'],
  ['somebody else', 8, null],
])('the server ended the session, the app was restarted, and %s signs in', async (_case, userId, left) => {
  const hers = 'chat_reply_suggestions_v1:["7","1001"]'
  const first = await start()
  first.session.didLogin({ userId: 7, mobile: '138' }, 'token-1')
  await storage.setItem(hers, '["Hi"]')
  first.session.logout({ isExpired: true })
  await settled()
  expect(await storage.getItem('user_info_cache_key3')).not.toMatch(/token-1|138/)
  const { session } = await start()
  expect([session.isLogin(), session.userId()]).toEqual([false, ''])
  session.didLogin({ userId }, 'token-2')
  await settled()
  expect(await storage.getItem(hers)).toBe(left)
})

test('still the same user: after an expired session only once they have signed in again', async () => {
  const { session } = await start()
  const isGuest = session.sameUserCheck()
  session.didLogin({ userId: 7 }, 'token-1')
  const isAnn = session.sameUserCheck()
  expect([isGuest(), isAnn()]).toEqual([false, true])
  session.logout({ isExpired: true })
  expect([isGuest(), isAnn()]).toEqual([true, false])
  session.didLogin({ userId: '7' }, 'token-2')
  expect([isGuest(), isAnn()]).toEqual([false, true])
  session.didLogin({ userId: 8 }, 'token-3')
  expect([isGuest(), isAnn()]).toEqual([false, false])
})

test.each<[string, () => Promise<unknown> | unknown]>([
  ['storage that fails', () => vi.spyOn(storage, 'getItem').mockRejectedValue(new Error('disk'))],
  ['a cut-off record', () => storage.setItem('user_info_cache_key3', '{"token":"tok')],
  ['a record of another shape', () => storage.setItem('user_info_cache_key3', '{"token":7,"user":[]}')],
])('%s gives a guest, and the app starts', async (_case, break_) => {
  await break_()
  const { session } = await start()
  expect([session.isLogin(), session.getLanguageKey()]).toEqual([false, 'en-US'])
})

test.each([
  ['the first language that the app speaks', ALL, ['xx-XX', 'ja-JP', 'ko-KR'], null, 'ja-JP'],
  ['English when it speaks none of them', ALL, ['xx-XX'], null, 'en-US'],
  ['the only one that the market has', ['zh-CN'], ['en-US'], null, 'zh-CN'],
  ['the stored choice', ALL, ['en-US'], 'es-ES', 'es-ES'],
  ['a choice that the market gave up', ['zh-CN'], ['en-US'], 'zh-TW', 'zh-CN'],
])('the language: %s', async (_case, supported, speaks, stored, expected) => {
  if (stored) await storage.setItem('app_language_key', stored)
  const { session } = await start({ supported, speaks })
  expect(session.getLanguageKey()).toBe(expected)
})

test('the server learns the language after a login, at the latest with the next start', async () => {
  const offline = await start({ isOffline: true })
  offline.session.didLogin({ userId: 7 }, 'token-1')
  await settled()
  expect((await start()).sent).toEqual(['en-US'])
  const later = await start()
  expect(later.sent).toEqual([])

  await later.session.changeAppLanguage('ja-JP')
  expect((await start()).sent).toEqual(['ja-JP'])
})

test('a new time zone counts at once and is told once', async () => {
  const { session } = await start()
  const heard = vi.fn()
  const stop = appEvents.on('TIMEZONE_CHANGED', heard)
  await session.setTimezone('Asia/Almaty')
  await session.setTimezone('Asia/Almaty')
  stop()
  expect(heard.mock.calls).toEqual([[{ timezone: 'Asia/Almaty' }]])
  expect((await start()).session.getTimezone()).toBe('Asia/Almaty')
})

test('who flies elsewhere lives by the clock there, unless they have chosen another', async () => {
  const { session } = await start()
  const heard = vi.fn()
  const stop = appEvents.on('TIMEZONE_CHANGED', heard)
  const fly = (zone: string) => {
    vi.spyOn(locale, 'timeZone').mockReturnValue(zone)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    return session.getTimezone()
  }
  fly('Asia/Tokyo')
  heard.mockClear()
  expect([fly('Europe/Paris'), fly('Europe/Paris')]).toEqual(['Europe/Paris', 'Europe/Paris'])
  expect(heard.mock.calls).toEqual([[{ timezone: 'Europe/Paris' }]])
  await session.setTimezone('Asia/Almaty')
  expect(fly('Asia/Tokyo')).toBe('Asia/Almaty')
  stop()
})
