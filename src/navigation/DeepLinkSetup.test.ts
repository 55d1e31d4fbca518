import { observable, runInAction } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { settings } from '../config/settings'
import { appEvents } from '../core/AppEvents'
import { MINUTE, SECOND } from '../core/time'
import { DeepLinkSetup } from './DeepLinkSetup'

beforeEach(() => void vi.useFakeTimers())

interface Beginning {
  /** The link that waited while the script was restarted. */
  handedOver?: string
  /** A link that is tapped before the session is loaded and the first screen is shown. */
  early?: string
  late?: string
  /** The host's answer, for instance that the app was opened from the list of recent apps. */
  isBroughtBack?(): Promise<boolean>
}

async function start(
  opening: string | null,
  isSignedIn: boolean,
  { handedOver, early, late, isBroughtBack = async () => false }: Beginning = {},
) {
  const ran: string[] = []
  const phone = { isSignedIn: false, arrive: (_event: { url: string }) => {} }
  const cropper = observable.box(false)
  const links = new DeepLinkSetup({
    linking: {
      getInitialURL: async () => opening,
      addEventListener(_type, listener) {
        phone.arrive = listener
        return { remove() {} }
      },
    },
    host: { takeLaunchTime: async () => undefined, isBroughtBack },
    restart: { waitingLink: '', takeLink: async () => handedOver ?? null },
    isLogin: () => phone.isSignedIn,
    isCovered: () => cropper.get(),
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
  const expire = () => {
    phone.isSignedIn = false
    appEvents.emit('session_expired')
  }
  const crop = (isOpen: boolean) => runInAction(() => cropper.set(isOpen))
  return { ran, links, crop, signIn, expire, arrive: (url: string) => phone.arrive({ url }) }
}

test('a signed-in user’s links run at once, the opening one only once', async () => {
  const { ran, links, arrive } = await start('app://opening', true)
  arrive('app://later')
  await links.rootIsSet()
  expect(ran).toEqual(['app://opening', 'app://later'])
})

test('what is tapped while a picture is cropped opens afterwards, for the same person', async () => {
  const { ran, links, crop } = await start(null, true)
  crop(true)
  links.follow('app://older')
  links.follow('app://moments')
  expect(ran).toEqual([])
  crop(false)
  crop(true)
  links.follow('app://private')
  appEvents.emit('clear_user_data')
  crop(false)
  expect(ran).toEqual(['app://moments'])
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
  ['is followed when it is tapped again', true, async () => false, ['app://a']],
  ['is followed when the host can’t tell', true, async () => Promise.reject(new Error('no')), ['app://a']],
  ['isn’t followed when the phone brings the app back', true, async () => true, []],
  ['is, for a guest who signs in only now', false, async () => true, ['app://a']],
])('the link that once opened the app %s', async (_case, isSignedIn, isBroughtBack, followed) => {
  const { ran, signIn } = await start('app://a', isSignedIn, { isBroughtBack })
  signIn()
  expect(ran).toEqual(followed)
})

test('a link whose page finds the session expired is followed again after the login, an older one isn’t', async () => {
  const { ran, arrive, expire, signIn } = await start('app://opening', true)
  vi.advanceTimersByTime(MINUTE)
  expire()
  signIn()
  expect(ran).toEqual(['app://opening'])
  arrive('app://tapped')
  vi.advanceTimersByTime(SECOND)
  expire()
  signIn()
  signIn()
  expect(ran).toEqual(['app://opening', 'app://tapped', 'app://tapped'])
  arrive('app://of-one-person')
  expire()
  appEvents.emit('clear_user_data')
  // Somebody else.
  signIn()
  expect(ran.slice(3)).toEqual(['app://of-one-person'])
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
