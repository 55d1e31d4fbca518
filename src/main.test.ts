import { AppRegistry } from 'react-native'
import { expect, test, vi } from 'vitest'
import { appEvents } from './core/AppEvents'
import { files } from './native/files/files'
import { storage } from './native/files/storage'
import { appStack } from './navigation/appStack'
import { UserCenter } from './services/account/UserCenter'

vi.mock('./screens', () => ({ screens: { ChatPage: () => () => null }, modals: {} }))

/** Milliseconds; loading the whole app's code takes a while on a busy machine. */
const MAX_WAIT = 60_000

test(
  'the app starts without network and with storage that fails',
  async () => {
    // The app is never ended, and would go on logging after the test.
    const silence = () => {}
    vi.stubGlobal('console', { ...console, info: silence, warn: silence, error: silence })
    const fetch = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
    for (const call of ['getItem', 'setItem', 'removeItem', 'multiSet', 'multiRemove'] as const)
      vi.spyOn(storage, call).mockRejectedValue(new Error('disk'))
    await import('./main')
    expect(AppRegistry.getAppKeys()).toEqual(['main'])
    appStack.events.emit('launched')
    await vi.waitFor(() => expect(appStack.screens.map(({ name }) => name)).toEqual(['ChatPage']))
    expect([UserCenter.isLogin(), UserCenter.getLanguageKey()]).toEqual([false, 'en-US'])
    expect(fetch).not.toHaveBeenCalled()

    // Everything that can wait starts after the first screen was drawn.
    appStack.atRest(appStack.screens[0]!.id)
    const newerTexts = expect.stringContaining('/i18n/getList')
    await vi.waitFor(() => expect(fetch).toHaveBeenCalledWith(newerTexts, expect.anything()))
    expect(storage.multiRemove).toHaveBeenCalledWith(expect.arrayContaining(['CACHE_DEVICES_DATA']))
    // What was paid before the app ended is credited.
    expect(storage.getItem).toHaveBeenCalledWith('key_global_apple_pending_reports_v1')
    UserCenter.didLogin({ userId: 7 }, 'token')
    expect(UserCenter.isLogin()).toBe(true)

    // The system may end the app as soon as it is left: what stands in an open form is stored by then.
    UserCenter.drafts.guard({ name: () => 'letter', read: () => 'Dear', write() {} })
    appEvents.emit('APP_STATE_CHANGE', 'background')
    const stored = expect.stringContaining('Dear')
    await vi.waitFor(() => expect(storage.setItem).toHaveBeenCalledWith('waiting_words_7', stored))
    // Back in the app they may be saved, and must not come again.
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await vi.waitFor(() => expect(storage.removeItem).toHaveBeenCalledWith('waiting_words_7'))
    UserCenter.logout()
    expect(await files.list(`${files.documents}/chat_logs`)).toHaveLength(1)
    // Code that loads only after the test fails, and is logged.
    await vi.dynamicImportSettled()
  },
  MAX_WAIT,
)
