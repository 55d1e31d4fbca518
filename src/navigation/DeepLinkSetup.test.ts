import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { storage } from '../native/files/storage'
import { DeepLinkSetup } from './DeepLinkSetup'

const platform = vi.hoisted(() => ({ OS: 'ios', isAndroid: false, isIOS: true }))
vi.mock('../native/platform', () => platform)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

interface Beginning {
  /** What waited when the script was started again. */
  handedOver?: string
  /** What is tapped before the session is read, and before there is a screen. */
  early?: string
  late?: string
}

async function start(
  opening: string | null,
  isSignedIn: boolean,
  { handedOver, early, late }: Beginning = {},
) {
  const ran: string[] = []
  const phone = { isSignedIn: false, arrive: (_event: { url: string }) => {} }
  const links = new DeepLinkSetup({
    linking: {
      getInitialURL: async () => opening,
      addEventListener(_type, listener) {
        phone.arrive = listener
        return { remove() {} }
      },
    },
    host: { takeLaunchTime: async () => undefined },
    restart: { waitingLink: '', takeLink: async () => handedOver ?? null },
    isLogin: () => phone.isSignedIn,
    run: link => ran.push(link),
  })
  links.setupLinking()
  if (early) phone.arrive({ url: early })
  phone.isSignedIn = isSignedIn
  if (late) phone.arrive({ url: late })
  expect(ran).toEqual([])
  await links.rootIsSet()
  const signIn = () => {
    phone.isSignedIn = true
    appEvents.emit('login_success')
    vi.advanceTimersByTime(500)
  }
  return { ran, links, signIn, arrive: (url: string) => phone.arrive({ url }) }
}

test('a signed-in user’s links run at once, the opening one only once', async () => {
  const { ran, links, arrive } = await start('app://opening', true)
  arrive('app://later')
  await links.rootIsSet()
  expect(ran).toEqual(['app://opening', 'app://later'])
})

test('a guest’s newest link waits for the login, and runs once', async () => {
  const { ran, arrive, signIn } = await start('app://opening', false)
  arrive('app://newer')
  expect(ran).toEqual([])
  signIn()
  signIn()
  expect(ran).toEqual(['app://newer'])
})

test.each([
  ['before the session is read', { early: 'app://tapped' }],
  ['before there is a screen', { late: 'app://tapped' }],
])('a link that is tapped while the app starts is followed once: %s', async (_case, beginning) => {
  const { ran, links, signIn } = await start(null, true, beginning)
  expect(ran).toEqual(['app://tapped'])
  await links.rootIsSet()
  signIn()
  expect(ran).toEqual(['app://tapped'])
})

test.each([
  [
    'Android names the old link, until the app is opened without one',
    true,
    [['app://a'], [], [], ['app://a']],
  ],
  ['an iPhone names a link that was tapped', false, [['app://a'], ['app://a'], [], ['app://a']]],
])('an app that the phone had ended comes back: %s', async (_case, isAndroid, followed) => {
  platform.isAndroid = isAndroid
  await storage.removeItem('last_opening_link')
  const ran: string[][] = []
  for (const opening of ['app://a', 'app://a', null, 'app://a']) ran.push((await start(opening, true)).ran)
  platform.isAndroid = false
  expect(ran).toEqual(followed)
})

test('after a restart the opening link isn’t followed again; one that waited still is', async () => {
  expect((await start('app://opening', true, { handedOver: '' })).ran).toEqual([])
  const { ran, signIn } = await start('app://opening', false, { handedOver: 'app://waited' })
  signIn()
  expect(ran).toEqual(['app://waited'])
})

test.each(['pay://safepay/x', `${settings.webOrigin}/invite?code=1`, `${settings.webOrigin}/download`, ''])(
  '"%s" is not for the app',
  async link => {
    const { ran, arrive } = await start(null, true)
    arrive(link)
    expect(ran).toEqual([])
  },
)
