import { beforeEach, describe, expect, test, vi } from 'vitest'
import { BaseConfig } from '../../config/BaseConfig'
import { t } from '../../i18n/KeyedI18n'
import type { TextKey } from '../../i18n/texts'
import type { Screens } from '../../navigation/Screens'
import type { PageOptions } from '../../navigation/toolkit/PageOptions'
import { WebPageVM } from './WebPageVM'

vi.mock('../../config/AppConfig', () => ({ AppConfig: { WhiteDomains: ['home.example'] } }))
const toasts = vi.hoisted(() => [] as string[])
vi.mock('../../native/toast', () => ({
  nativeToast: { show: ({ message }: { message: string }) => toasts.push(message) },
}))

beforeEach(() => void vi.useFakeTimers())

const HOME = 'https://home.example/order'

/** Opens a page in a fake host. Injected scripts run against a fake window that records posted messages. */
function open(props: Partial<Screens['WebPage']> = {}, { maySave = true, canSave = true } = {}) {
  const did: string[] = []
  const heard: unknown[] = []
  let topBar: PageOptions['topBar'] = {}
  const place = { isInSight: true }
  const vm = new WebPageVM(
    { url: HOME, ...props },
    {
      close: () => did.push('closed'),
      goHome: () => did.push('went home'),
      isInSight: () => place.isInSight,
      run: address => did.push(address),
      openElsewhere: async address => {
        if (address.startsWith('nothing:')) throw new Error('No Activity found')
        did.push(`system: ${address}`)
      },
      setTopBar: options => {
        topBar = { ...topBar, ...options }
      },
      maySave: async () => maySave,
      saveImage: async image => {
        if (!canSave) throw new Error('full')
        did.push(`saved ${image}`)
      },
    },
  )
  const page = {
    document: { querySelectorAll: () => [{ pause: () => did.push('paused') }] },
    location: { assign: (address: string) => did.push(address) },
    window: { postMessage: (message: string) => heard.push(JSON.parse(message)) },
  }
  vm.setWebViewRef({
    goBack: () => did.push('went back'),
    reload: () => did.push('reloaded'),
    injectJavaScript: script => new Function(...Object.keys(page), script)(...Object.values(page)),
  })
  const say = async (message: unknown, url = HOME) => {
    vm.onMessage({ data: typeof message === 'string' ? message : JSON.stringify(message), url })
    await vi.advanceTimersByTimeAsync(1000)
  }
  return {
    vm,
    did,
    heard,
    place,
    say,
    title: () => topBar?.title?.text,
    buttons: () => topBar?.leftButtons?.map(({ id }) => id),
  }
}

test.each<[string, object, string[]]>([
  ['closes itself', { action: 'goBackPage' }, ['closed', 'paused']],
  ['leads on', { action: 'goRoute', jumpUrl: 'app://web' }, ['paused', 'app://web']],
  ['leads nowhere', { action: 'goRoute' }, ['paused']],
  ['has a picture', { action: 'saveImage', image: 'AAAA' }, ['saved AAAA', 'paused']],
  ['has a picture that is none', { action: 'saveImage', image: { length: 3 } }, ['paused']],
  ['says something new', { action: 'closeApp' }, ['paused']],
])('a page of ours %s', async (_case, message, done) => {
  const { did, say } = open()
  await say(message)
  expect(did).toEqual(done)
})

describe('nothing moves', () => {
  test.each<[string, unknown, string?]>([
    ['for a page of others', { action: 'goBackPage' }, 'https://evil.example/?home.example'],
    ['for a page that hides its host', { action: 'goBackPage' }, 'https://evil.example\\.home.example/'],
    ['for broken words', '{"action":"goBackPage"'],
    ['for words without a meaning', '"goBackPage"'],
  ])('%s', async (_case, message, url) => {
    const { did, say, title } = open({ orderDetail: '{}' })
    await say(message, url)
    expect({ did, title: title() }).toEqual({ did: [], title: undefined })
  })
})

test('an order reaches the page as it is, and as text', async () => {
  const order = { buyer: `O'Neill "the mill" \\ Co`, note: 'two\nlines\u2028</script>`${1}`' }
  const { heard, say } = open({ orderDetail: JSON.stringify(order), language: 'en-US' })
  await say({ action: 'initData' })
  expect(heard).toEqual([{ action: 'orderDetail', data: order, language: 'en-US' }])
})

test.each<[string, object, TextKey]>([
  ['the gallery takes it', {}, 'webPage.toast.tax_invoice_saved_to_album'],
  ['the gallery is full', { canSave: false }, 'webPage.toast.save_failed_please_re_download'],
])('people hear of a picture when %s', async (_case, phone, key) => {
  toasts.length = 0
  const { say } = open({}, phone)
  await say({ action: 'saveImage', image: 'AAAA' })
  expect(toasts).toEqual([t(key)])
})

test('the page is asked for its picture only if the gallery may have it', async () => {
  const [allowed, refused] = [open(), open({}, { maySave: false })]
  for (const { vm } of [allowed, refused]) vm.press('saveImage')
  await vi.advanceTimersByTimeAsync(0)
  expect([allowed.heard, refused.heard]).toEqual([[{ action: 'saveImage' }], []])
})

test('the title follows the page; a fixed one only what the page says of itself', async () => {
  const free = open()
  free.vm.onNavigationStateChange({ url: HOME, title: 'Order', canGoBack: false })
  free.vm.onNavigationStateChange({ url: HOME, title: 'https://home.example/next', canGoBack: true })
  expect(free.title()).toBe('Order')

  const fixed = open({ fixedTitle: '1' })
  fixed.vm.onNavigationStateChange({ url: HOME, title: 'Order', canGoBack: false })
  await fixed.say({ action: 'load', title: 7 })
  expect(fixed.title()).toBeUndefined()
  await fixed.say({ action: 'load', title: 'Invoice "7"' })
  expect(fixed.title()).toBe('Invoice "7"')
})

test.each<[string, Partial<Screens['WebPage']>, string, string | undefined]>([
  ['has one', { title: t('common.text.loading') }, 'Order', 'Order'],
  ['has none', { title: t('common.text.loading') }, '', 'home.example'],
  ['has none, but the screen that opened it knows one', { title: 'Rules' }, '', undefined],
])('a page is named once it is there: it %s', (_case, props, title, shown) => {
  const page = open(props)
  page.vm.onLoadEnd()
  page.vm.onNavigationStateChange({ url: HOME, title, canGoBack: false })
  expect(page.title()).toBe(shown)
})

test('with a cross, back goes back on the web before it closes the page', () => {
  const { vm, did, buttons } = open({ showCloseButton: '1', closeToRoot: '1' })
  vm.onNavigationStateChange({ url: HOME, title: 'Next', canGoBack: true })
  expect(buttons()).toEqual(['back', 'close'])
  vm.goBack()
  vm.onNavigationStateChange({ url: HOME, title: 'Order', canGoBack: false })
  expect(buttons()).toEqual(['close'])
  vm.goBack()
  vm.press('close')
  expect(did).toEqual(['went back', 'closed', 'went home'])
})

test('a page that calls links without end opens one, and people can leave it when they come back', async () => {
  const { vm, did, place } = open()
  const url = `${BaseConfig.scheme}://pushMultiPage?pageName=SquarePage`
  const call = async (times: number) => {
    for (let time = 0; time < times; time++) {
      expect(vm.onShouldStartLoadWithRequest({ url })).toBe(false)
      await vi.advanceTimersByTimeAsync(20)
    }
  }
  await call(40)
  expect(did).toEqual([url])
  place.isInSight = false
  await call(200)
  expect(did).toEqual([url])
  place.isInSight = true
  await call(200)
  expect(did).toEqual([url])
  await vi.advanceTimersByTimeAsync(1000)
  await call(1)
  expect(did).toEqual([url, url])

  // A whitelisted page may close itself and still open a screen.
  const ours = open()
  ours.vm.onMessage({ data: '{"action":"goBackPage"}', url: HOME })
  ours.place.isInSight = false
  ours.vm.onShouldStartLoadWithRequest({ url })
  expect(ours.did).toEqual(['closed', 'paused', url])
})

test('back goes back on the web from a page without a title, too, and a swipe mustn’t close its form', () => {
  const [form, page] = [open({ showCloseButton: '1' }), open()]
  expect(form.vm.isInSteps).toBe(false)
  for (const { vm } of [form, page]) {
    vm.onNavigationStateChange({ url: `${HOME}/2`, title: '', canGoBack: true })
    vm.goBack()
  }
  expect([form.vm.isInSteps, page.vm.isInSteps]).toEqual([true, false])
  expect([form.did, page.did]).toEqual([['went back'], ['closed']])
})

test('links of other apps go to the system, and people hear if there is no app for one', async () => {
  const { vm, did } = open()
  toasts.length = 0
  const links = ['mailto:help@home.example', 'weixin://wap/pay?id=1', 'nothing://here', 'about:blank', HOME]
  const isLoaded: boolean[] = []
  for (const url of links) {
    isLoaded.push(vm.onShouldStartLoadWithRequest({ url }))
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(isLoaded).toEqual([false, false, false, true, true])
  expect(did).toEqual([`system: ${links[0]}`, `system: ${links[1]}`])
  expect(toasts).toEqual(['没有可以打开此链接的应用'])
})

test.each([
  ['the app', 'intent://pay?id=1#Intent;scheme=bank;package=com.bank;end', ['system: bank://pay?id=1']],
  [
    'the page for phones without the app',
    'intent:7#Intent;scheme=nothing;S.browser_fallback_url=https%3A%2F%2Fbank.example%2F%3Fid%3D1%26a;end',
    ['https://bank.example/?id=1&a'],
  ],
  [
    'no record of the phone',
    'intent://contacts/1#Intent;scheme=content;end',
    ['system: intent://contacts/1#Intent;scheme=content;end'],
  ],
  ['a screen of ours', `intent://web#Intent;scheme=${BaseConfig.scheme};end`, [`${BaseConfig.scheme}://web`]],
])('a link in the form of Android’s browsers opens %s', async (_case, url, opened) => {
  const { vm, did } = open()
  expect(vm.onShouldStartLoadWithRequest({ url })).toBe(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(did).toEqual(opened)
})

test('a page that says twice where to go opens one screen', async () => {
  const { did, vm } = open()
  const data = JSON.stringify({ action: 'goRoute', jumpUrl: 'app://web' })
  for (let count = 0; count < 2; count++) vm.onMessage({ data, url: HOME })
  await vi.advanceTimersByTimeAsync(1000)
  expect(did.filter(what => what !== 'paused')).toEqual(['app://web'])
})

test('a page that crashes again, or is empty, waits for “Reload”', async () => {
  const { vm, did } = open({ showCloseButton: '1' })
  vm.onNavigationStateChange({ url: `${HOME}/2`, title: 'Next', canGoBack: true })
  vm.onGone()
  await vi.advanceTimersByTimeAsync(60_000)
  vm.onGone()
  expect([did, vm.hasFailed]).toEqual([['reloaded', 'reloaded'], false])
  await vi.advanceTimersByTimeAsync(5000)
  vm.onGone()
  expect([did.length, vm.hasFailed]).toEqual([2, true])
  vm.goBack()
  expect(did.pop()).toBe('closed')
  vm.willReloadWebView()
  expect([did.length, vm.hasFailed]).toEqual([3, false])
  vm.onMessage({ data: '{"action":"empty"}', url: 'https://elsewhere.example' })
  vm.onNavigationStateChange({ url: `${HOME}/2`, title: '', canGoBack: true })
  expect(vm.hasFailed).toBe(true)
  // It leads on by itself.
  vm.onNavigationStateChange({ url: `${HOME}/3`, title: '', canGoBack: true })
  expect(vm.hasFailed).toBe(false)
})
