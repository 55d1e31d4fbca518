import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { DeepLinkSetup } from './DeepLinkSetup'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** `handedOver` is what waited when the script was started again. */
async function start(opening: string | null, isSignedIn: boolean, handedOver: string | null = null) {
  const ran: string[] = []
  const phone = { isSignedIn, arrive: (_event: { url: string }) => {} }
  const links = new DeepLinkSetup({
    linking: {
      getInitialURL: async () => opening,
      addEventListener(_type, listener) {
        phone.arrive = listener
        return { remove() {} }
      },
    },
    host: { takeLaunchTime: async () => undefined },
    restart: { waitingLink: '', takeLink: async () => handedOver },
    isLogin: () => phone.isSignedIn,
    run: link => ran.push(link),
  })
  links.setupLinking()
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

test('after a restart the opening link isn’t followed again; one that waited still is', async () => {
  expect((await start('app://opening', true, '')).ran).toEqual([])
  const { ran, signIn } = await start('app://opening', false, 'app://waited')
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
