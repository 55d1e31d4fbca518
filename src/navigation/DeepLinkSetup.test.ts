import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { DeepLinkSetup } from './DeepLinkSetup'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

async function start(opening: string | null, isSignedIn: boolean) {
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
    isLogin: () => phone.isSignedIn,
    run: link => ran.push(link),
  })
  links.setupLinking()
  await vi.advanceTimersByTimeAsync(0)
  links.rootIsSet()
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
  links.rootIsSet()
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

test.each(['pay://safepay/x', `${settings.webOrigin}/invite?code=1`, `${settings.webOrigin}/download`, ''])(
  '"%s" is not for the app',
  async link => {
    const { ran, arrive } = await start(null, true)
    arrive(link)
    expect(ran).toEqual([])
  },
)
