import fs from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults, RunOptions } from 'axe-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Person } from '../sandbox/Records'
import { Viewpoint } from '../sandbox/Viewpoint'
import { MINUTE, SECOND } from '../src/core/time'
import type { ScreenName } from '../src/navigation/Screens'
import { screens } from '../src/screens'
import { openScreen, type Phone, Stage } from './browser'

/** Data for the screens' parameters. */
interface World {
  person: Person
  /** A badge that belongs to the user. */
  badge: { toySn: string; userToyId: string; macId: string }
  /** Web addresses. */
  portrait: string
  film: string
  help: string
}

interface Visit {
  /** Parameters with which the screen opens. */
  props?: (world: World) => Record<string, string | number>
  /** The market that has this screen; the global one by default. */
  market?: 'china'
  /** The screen has no text. */
  isPicture?: true
  /** The back key doesn't close this screen: the user has to make a choice. */
  isGate?: true
}

const role = { roleId: 1001, characterNo: 'C1001' }
const ofRole: Visit = { props: () => role }
const inChina: Visit = { market: 'china' }
const ofBadge: Visit = { market: 'china', props: ({ badge }) => badge }

type VisitedScreen = Exclude<ScreenName, 'ChatPage'>

/** All screens with their parameters. The type requires an entry for each new screen. */
const VISITS: Record<VisitedScreen, Visit> = {
  WebPage: { props: ({ help }) => ({ url: help }) },
  ChatHistoryPage: { props: ({ person }) => ({ ...role, userId: person.id, roleName: 'Ember' }) },
  MediaFullScreenPage: {
    props: ({ portrait }) => ({ mediaType: 'image', mediaUri: portrait }),
    isPicture: true,
  },

  TolviManagerPage: inChina,
  TolviDetailManagerPage: ofBadge,
  TolviDeviceRenamePage: ofBadge,
  TolviHardwareBuyPage: inChina,
  TolviOrderResultPage: { market: 'china', props: () => ({ orderNo: '1', payType: 'alipay' }) },
  AddressFormPage: inChina,
  DeviceConnectPage: { market: 'china', props: ({ badge }) => ({ serialNumber: badge.macId }) },
  BluetoothSearchPage: inChina,
  BluetoothProvisionPage: inChina,
  NetworkSettingPage: ofBadge,
  NetworkInputPage: {
    market: 'china',
    props: ({ badge }) => ({ serialNumber: badge.toySn, wifiName: 'Lantern' }),
  },
  OpenClawListPage: inChina,
  OpenClawDetailPage: { market: 'china', props: ({ badge }) => ({ ...badge, deviceName: 'Lantern' }) },

  MyWorkPage: {},
  RoleCreatePage: {},
  RoleDetailPage: ofRole,
  CustomTopicPage: { props: () => ({ title: 'Hobbies' }) },

  RoleDetailNewPage: ofRole,
  IdsPage: ofRole,
  RoleHistoryPage: {},
  RoleSettingNewPage: ofRole,
  RoleSettingPage: ofRole,

  CostumeCreatePage: ofRole,
  CostumePreviewPage: { props: ({ portrait }) => ({ ...role, imageUrl: portrait }) },
  MyVoicePage: {},
  VoiceCreatePage: {},

  RoleMomentPage: { props: ({ badge }) => ({ ...role, ...badge, roleName: 'Ember' }) },
  MomentSettingPage: ofRole,
  RoleStatePage: ofRole,
  ShortDramaPlayerPage: { props: ({ film }) => ({ url: film, momentText: 'Rain' }) },

  MyDiamondPage: {},
  DiamondRecordsPage: {},
  DiamondResultPage: { props: () => ({ orderNo: '1', payType: 'alipay' }) },
  MyPropsPage: {},
  PropStorePage: {},

  CreatorCenterPage: {},
  MyYuanbaoPage: {},
  YuanbaoWithdrawPage: {},
  WithdrawMethodPage: {},
  WithdrawDetailPage: { props: () => ({ withdrawNo: '1' }) },
  IngotConvertPage: {},
  IngotConvertDetailPage: { props: () => ({ orderNo: '1' }) },
  IdentifyPage: {},

  ServiceInit: {},
  AccountInfoPage: {},
  AffirmPage: {},
  EmailAccountPage: {},
  VerifyPage: { props: () => ({ sendType: 'changeMobile' }) },
  LoginMethodsPage: {},
  IdentitySelectPage: {},
  SystemSettingPage: {},
  CountryPage: {},
  LanguagePage: {},
  TimezoneSettingPage: {},
  HomeStyleSettingPage: {},
  NotificationSettingPage: {},
  PermissionSettingPage: {},
  PrivacySettingPage: {},

  SquarePage: {},
  CharacterSearchPage: {},
  InvitationPage: {},
  NewCustomerGiftPage: { isGate: true },

  DebugPage: {},
  BatchRoleCreatePage: {},
}

let stage: Stage
let axe: string
beforeAll(async () => {
  axe = fs.readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')
  stage = await Stage.open()
})
afterAll(() => stage.close())

/** Opens a screen, checks its text and accessibility, and closes it with the back key. */
async function visit(phone: Phone, name: VisitedScreen, world: World) {
  const { app } = phone
  const { props, isPicture, isGate } = VISITS[name]
  await openScreen(phone, name, props?.(world))
  const view = app.getByTestId(name)
  if (!isPicture) await view.filter({ hasText: /\S/ }).waitFor()
  const faults = () =>
    view.evaluate(async element => {
      const { axe } = window as unknown as { axe: { run(on: Element, how: RunOptions): Promise<AxeResults> } }
      const { violations } = await axe.run(element, { runOnly: ['wcag2a', 'wcag2aa'] })
      return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
    })
  // Retries for some seconds, because text has too little contrast while it fades in.
  let found = await faults()
  for (const until = Date.now() + 5 * SECOND; found.length && Date.now() < until; ) found = await faults()
  if (found.length) throw new Error(found.join('\n'))
  if (isGate) return
  // The first presses may close a keyboard or dialog above the screen.
  for (let key = 0; key < 3 && (await view.count()); key++) {
    await app.evaluate(() => window.phone?.back())
    await view.waitFor({ state: 'detached', timeout: 5 * SECOND }).catch(() => {})
  }
  if (await view.count()) throw new Error('the back key doesn’t leave it')
}

test.concurrent.each([
  { os: 'ios', market: 'global' },
  { os: 'android', market: 'global' },
  { os: 'ios', market: 'china' },
  { os: 'android', market: 'china' },
] as const)(
  'every screen opens, can be read, and is left by the back key: $os, $market',
  async ({ os, market }) => {
    const { sandbox } = stage
    const phone = await stage.phoneOf({ diamonds: 200 }, { os, market })
    const { page, app, person } = phone
    await app.getByTestId('scene').waitFor()
    await app.evaluate(axe)

    const badge = sandbox.badges.make()
    Object.assign(badge, { owner: person.id, isBound: true, name: 'Lantern' })
    const { toySn, userToyId, macId } = badge
    const [fox] = sandbox.cast.homeRoles(person, new Viewpoint(sandbox.address, 'en-US'))
    const world: World = {
      person,
      badge: { toySn, userToyId, macId },
      portrait: fox!.appImageUrl ?? '',
      film: `${sandbox.address}/media/fox/film-1.mp4`,
      help: `${sandbox.address}/share`,
    }

    const faults: string[] = []
    let seen = ''
    page.on('pageerror', ({ message }) => faults.push(`${seen}: ${message}`))
    for (const name of Object.keys(screens) as ScreenName[]) {
      if (name === 'ChatPage') continue
      if ((VISITS[name].market ?? 'global') !== market) continue
      seen = name
      try {
        await visit(phone, name, world)
      } catch (error) {
        faults.push(`${name}: ${error instanceof Error ? error.message : error}`)
      }
      // Returns to the home screen, even after a failure.
      await openScreen(phone, 'ChatPage')
      await app.getByTestId(name).waitFor({ state: 'detached' })
    }
    expect(faults).toEqual([])
    await page.context().close()
  },
  10 * MINUTE,
)
