import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { openDevices } from '../../simulator/badge/testing/openDevices'
import { SidePanelVM } from '../components/sidePanel/SidePanelVM'
import { appEvents } from '../core/AppEvents'
import { HOUR, MINUTE, SECOND } from '../core/time'
import { DeviceListService } from '../services/devices/DeviceListService'
import type { PagedList } from '../services/lists/PagedList'
import { onReconnect } from '../services/onReconnect'
import { Account } from './account/Account'
import { AffirmVM } from './account/deletion/AffirmVM'
import { deletionProof } from './account/deletion/deletionProof'
import { EmailAccountVM } from './account/email/EmailAccountVM'
import { IdentifyVM } from './account/identify/IdentifyVM'
import { IdentitySelectVM } from './account/identity/IdentitySelectVM'
import { LoginMethodsVM } from './account/linked/LoginMethodsVM'
import { VerifyVM } from './account/mobile/VerifyVM'
import { AgentSetup } from './badge/aiMode/AgentSetup'
import { DeviceListVM } from './badge/devices/DeviceListVM'
import { NetworkInput } from './badge/network/NetworkInput'
import { NetworkSettings } from './badge/network/NetworkSettings'
import { BadgeSettings } from './badge/settings/BadgeSettings'
import { BadgeShop } from './badge/shop/BadgeShop'
import { ChatHistoryVM } from './chatHistory/ChatHistoryVM'
import { MyWorkVM } from './create/works/MyWorkVM'
import { DiamondRecordsVM } from './diamonds/DiamondRecordsVM'
import { MyDiamondVM } from './diamonds/MyDiamondVM'
import { CreatorCenterVM } from './income/CreatorCenterVM'
import { IngotConvertVM } from './income/convert/IngotConvertVM'
import { MyIngotsVM } from './income/MyIngotsVM'
import { IngotWithdrawVM } from './income/withdraw/IngotWithdrawVM'
import { WithdrawMethodVM } from './income/withdraw/WithdrawMethodVM'
import { InvitationVM } from './invitation/InvitationVM'
import { RoleMomentVM } from './moments/feed/RoleMomentVM'
import { MomentSettingVM } from './moments/settings/MomentSettingVM'
import { NewCustomerGiftVM } from './newCustomerGift/NewCustomerGiftVM'
import { MyPropsVM } from './props/MyPropsVM'
import { PropStoreVM } from './props/PropStoreVM'
import { RoleDetailNewVM } from './role/detail/RoleDetailNewVM'
import { RoleHistoryVM } from './role/history/RoleHistoryVM'
import { IdsVM } from './role/identity/IdsVM'
import { RoleSettingNewVM } from './role/settings/RoleSettingNewVM'
import { RoleSettingVM } from './role/settings/RoleSettingVM'
import { HomeStyleSettingVM } from './settings/HomeStyleSettingVM'
import { PermissionSettingVM } from './settings/PermissionSettingVM'
import { SquareVM } from './square/SquareVM'
import { CharacterSearchVM } from './square/search/CharacterSearchVM'
import { VoiceCreateVM } from './voices/create/VoiceCreateVM'
import { MyVoiceVM } from './voices/MyVoiceVM'

const EMAIL = 'ada@home.example'
const HOME = { ssid: 'Home', password: 'sunflower' }

interface Store {
  start(): () => void
}

type Rows = Pick<PagedList<never>, 'page' | 'pause' | 'loadMore'>

/** Like the rows on the screen, repeats a failed request once the phone is online. */
const show = (lists: () => Iterable<Rows>) =>
  onTestFinished(
    onReconnect(() => {
      for (const list of lists()) if (list.pause === 'failed') void list.loadMore()
    }),
  )

/** Returns whether a page has loaded. */
const isShown = (list: Rows) => {
  show(() => [list])
  return () => list.page > 0
}

/** Creates a store, reads from it what only the server knows, and presses "retry". */
const stores: Record<string, (toySn: string) => [Store, () => unknown, (() => unknown)?]> = {
  account() {
    const account = new Account()
    return [account, () => account.isKnown]
  },
  'the address to verify'() {
    const form = new EmailAccountVM({ mode: 'delUser' }, { leave() {}, deleteAccount() {} })
    return [form, () => form.email]
  },
  'the number to verify'() {
    const form = new VerifyVM({ sendType: 'delUser' }, () => {})
    return [form, () => form.account]
  },
  'the reasons for a deletion'() {
    deletionProof.grant()
    const deletion = new AffirmVM()
    return [deletion, () => deletion.reasonList.length]
  },
  'linked accounts'() {
    const methods = new LoginMethodsVM()
    return [methods, () => methods.email]
  },
  identity() {
    const choice = new IdentitySelectVM()
    return [choice, () => choice.selected]
  },
  'the home’s style'() {
    const style = new HomeStyleSettingVM()
    return [style, () => style.overview.value]
  },
  notifications() {
    const permissions = new PermissionSettingVM()
    return [permissions, () => permissions.moments.isOn]
  },
  'a badge'(toySn) {
    const settings = new BadgeSettings({ toySn, close() {} })
    return [settings, () => settings.badge.serialNumber]
  },
  'a badge’s network'(toySn) {
    const settings = new NetworkSettings({ toySn })
    return [settings, () => settings.known.ssids, settings.retry]
  },
  'a Wi-Fi’s password'(serialNumber) {
    const input = new NetworkInput({ serialNumber, wifiName: HOME.ssid, hasPsd: true }, () => {})
    return [input, () => input.wifiPsd]
  },
  'a badge’s agent'(toySn) {
    const setup = new AgentSetup({ toySn })
    return [setup, () => setup.command('mac')]
  },
  diamonds() {
    const shop = new MyDiamondVM({})
    return [shop, () => shop.model.packagesList.length, shop.packages.retry]
  },
  'the conversion of ingots'() {
    const conversion = new IngotConvertVM()
    void conversion.refresh()
    return [conversion, () => conversion.isReady]
  },
  'a role’s page'() {
    const role = new RoleDetailNewVM({ characterNo: 'C101', roleId: 101 }, () => {})
    return [role, () => role.schedule]
  },
  'a role’s settings'() {
    const settings = new RoleSettingNewVM({ characterNo: 'C101', roleId: 101 })
    const isKnown = () => settings.reply.isOffered && settings.identity.draft.isLoaded
    return [settings, isKnown, settings.retry]
  },
  'a role’s moments'() {
    const feed = new RoleMomentVM({ roleId: '101', toySn: '' }, () => {})
    const isKnown = isShown(feed.lists.timeline)
    return [feed, () => feed.roleName && isKnown()]
  },
  'the settings of moments'() {
    const settings = new MomentSettingVM(101)
    return [settings, () => settings.props.dynamicLifeOnSale && settings.frequency.isDynamic !== undefined]
  },
  'the square'() {
    const square = new SquareVM()
    show(() => square.lists.values())
    return [square, () => square.curSecondCategory, square.retry]
  },
  'the search for roles'() {
    const search = new CharacterSearchVM()
    return [search, () => search.hint]
  },
  invitations() {
    const centre = new InvitationVM()
    return [centre, () => centre.summary]
  },
  'the history of a chat'() {
    const history = new ChatHistoryVM({ roleId: '101' })
    return [history, isShown(history.rounds)]
  },
  'the records of diamonds'() {
    const shop = new DiamondRecordsVM()
    return [shop, isShown(shop.records)]
  },
  works() {
    const works = new MyWorkVM()
    return [works, isShown(works.works)]
  },
  voices() {
    const voices = new MyVoiceVM()
    return [voices, isShown(voices.voices)]
  },
  'the price of a voice'() {
    const voice = new VoiceCreateVM(() => {})
    return [voice, () => voice.price.value]
  },
  'the real name'() {
    const form = new IdentifyVM(() => {})
    return [form, () => form.record.value]
  },
  'my props'() {
    const props = new MyPropsVM()
    const isKnown = isShown(props.history)
    return [props, () => props.props.value && isKnown()]
  },
  'props for sale'() {
    const shop = new PropStoreVM()
    return [shop, () => shop.list.value && shop.userInfo.name]
  },
  'earlier roles'() {
    const history = new RoleHistoryVM()
    return [history, isShown(history.list)]
  },
  'a role’s older settings'() {
    const settings = new RoleSettingVM(101)
    return [settings, () => settings.words.draft.isLoaded]
  },
  'an identity card'() {
    const card = new IdsVM({ characterNo: 'C101', roleId: 101 }, () => {})
    return [card, () => card.form.draft.isLoaded]
  },
  badges() {
    const devices = new DeviceListVM()
    return [devices, isShown(devices.list)]
  },
  'the shop for badges'() {
    const shop = new BadgeShop()
    return [shop, () => shop.purchaseLink]
  },
  'the creator centre'() {
    const centre = new CreatorCenterVM()
    const isKnown = isShown(centre.roles)
    return [centre, () => isKnown() && centre.summary && centre.voices]
  },
  ingots() {
    const ingots = new MyIngotsVM()
    const isKnown = isShown(ingots.records)
    return [ingots, () => isKnown() && ingots.summary]
  },
  'a withdrawal'() {
    const withdrawal = new IngotWithdrawVM()
    return [withdrawal, () => withdrawal.ingots !== undefined]
  },
  'the ways to withdraw'() {
    const methods = new WithdrawMethodVM({ onSelect() {} }, () => {})
    return [methods, () => methods.accounts.value]
  },
  'the drawer'() {
    const drawer = new SidePanelVM()
    return [drawer, () => drawer.userInfo.name && drawer.yuanbaoCnt !== undefined]
  },
  'the welcome gift'() {
    const gift = new NewCustomerGiftVM({}, () => {})
    return [gift, () => gift.roleList[0]]
  },
}

/** Each phone starts an hour after the one before, so that cached configurations have expired. */
let startsAfter = 0

/** A phone whose servers have something to say for each of the stores. */
async function openPhone() {
  const devices = await openDevices()
  const { badge, person, sandbox } = devices
  startsAfter += HOUR
  vi.setSystemTime(Date.now() + startsAfter)
  Object.assign(person, { email: EMAIL, mobile: '+8613800000002', gender: 'female', wantsMoments: true })
  const { device } = badge({ network: HOME, wifis: [HOME] }, true)
  const phone = sandbox.newPhone('app:1')
  phone.showsSchedule = true
  onTestFinished(() => DeviceListService.setVirtualDevice(null))
  sandbox.trouble.latency = SECOND / 5
  Object.assign(device.thing!, { wifis: [HOME] })
  return { ...devices, phone, device }
}

const lines = [
  { line: 'offline', gone: 2 * SECOND },
  { line: 'while the line is lost for a moment', gone: 2 * SECOND },
  { line: 'as Wi-Fi gives way to mobile data', gone: 0 },
  { line: 'while the line is lost for a minute', gone: MINUTE },
  { line: 'on a train', gone: 5 * SECOND, glimpses: 3 },
]

test.each(Object.entries(stores).flatMap(([name, open]) => lines.map(line => ({ name, open, ...line }))))(
  'a screen opened $line is filled two seconds after it is back, and only a long loss is told, once: $name',
  async ({ open, line, gone, glimpses = 0 }) => {
    const { phone, device, soon, words } = await openPhone()
    const isOffline = line === 'offline'
    const { lose, restore } = phoneLine()
    if (isOffline) lose()
    // The session sets the phone's own device only once it has connected.
    else DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    const [store, known] = open(device.toySn)
    onTestFinished(store.start())
    await vi.advanceTimersByTimeAsync(100)
    if (!isOffline) lose()
    await vi.advanceTimersByTimeAsync(gone)
    // The phone is online, but not long enough for an answer.
    for (let count = 0; count < glimpses; count++) {
      restore()
      await vi.advanceTimersByTimeAsync(100)
      lose()
      await vi.advanceTimersByTimeAsync(gone)
    }
    expect(known()).toBeFalsy()
    restore()
    DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    const back = Date.now()
    await soon(() => expect(known()).toBeTruthy())
    expect(Date.now() - back).toBeLessThanOrEqual(2 * SECOND)
    await vi.advanceTimersByTimeAsync(10 * SECOND)
    expect(words().length).toBeLessThanOrEqual(gone > 2 * SECOND ? 1 : 0)
  },
)

const troubles = [
  { trouble: 'portal', when: 'behind a Wi-Fi’s sign-in page' },
  { trouble: 'busy', when: 'while the servers are busy' },
] as const

test.each(
  Object.entries(stores).flatMap(([name, open]) => troubles.map(trouble => ({ name, open, ...trouble }))),
)(
  'a screen opened $when tells so once, and is filled when people return to the app: $name',
  async ({ open, trouble }) => {
    const { phone, device, sandbox, soon, words } = await openPhone()
    phoneLine()
    DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    sandbox.trouble[trouble](true)
    const [store, known] = open(device.toySn)
    onTestFinished(store.start())
    await vi.advanceTimersByTimeAsync(20 * SECOND)
    expect(known()).toBeFalsy()
    expect(words()).toEqual([...new Set(words())])
    sandbox.trouble[trouble](false)
    // To sign in, or to look at something else for a moment.
    for (const state of ['inactive', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
    const back = Date.now()
    await soon(() => expect(known()).toBeTruthy())
    expect(Date.now() - back).toBeLessThanOrEqual(2 * SECOND)
  },
)

test.each(Object.entries(stores))(
  'whatever one endpoint has failed to tell is asked again when people return to the app: %s',
  async (_name, open) => {
    const { phone, device } = await openPhone()
    const { fetch } = globalThis
    let asked = new Set<string>()
    let failing = ''
    vi.stubGlobal('fetch', async (url: string, request: RequestInit) => {
      const { pathname } = new URL(url)
      // The shop of the simulated phone asks the sandbox, too.
      if (pathname.startsWith('/api/')) asked.add(pathname)
      return pathname === failing ? new Response('busy', { status: 503 }) : fetch(url, request)
    })
    phoneLine()
    DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    const visit = async (path = '') => {
      vi.setSystemTime(Date.now() + HOUR)
      failing = path
      const [store] = open(device.toySn)
      asked = new Set()
      const close = store.start()
      await vi.advanceTimersByTimeAsync(2 * SECOND)
      const atOpening = asked
      failing = ''
      asked = new Set()
      for (const state of ['inactive', 'active']) appEvents.emit('APP_STATE_CHANGE', state)
      await vi.advanceTimersByTimeAsync(5 * SECOND)
      close()
      return { atOpening, atReturn: asked }
    }
    // The session tells the servers its language.
    await vi.advanceTimersByTimeAsync(SECOND)
    const { atOpening } = await visit()
    const missing: string[] = []
    for (const path of atOpening) if (!(await visit(path)).atReturn.has(path)) missing.push(path)
    expect(missing.join(' ')).toBe('')
  },
)

test.each(['a badge’s network', 'diamonds', 'a role’s settings', 'the square'])(
  'who presses "retry" without a line reads so at once: %s',
  async name => {
    const { words } = await openDevices()
    vi.setSystemTime(Date.now() + 5 * HOUR)
    phoneLine().lose()
    const [store, , retry] = stores[name]!('badge')
    onTestFinished(store.start())
    await vi.advanceTimersByTimeAsync(10 * SECOND)
    const before = words().length
    retry!()
    await vi.advanceTimersByTimeAsync(SECOND)
    expect(words().length).toBeGreaterThan(before)
  },
)
