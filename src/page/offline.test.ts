import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { openDevices } from '../../simulator/badge/testing/openDevices'
import { HOUR, SECOND } from '../core/time'
import { DeviceListService } from '../services/devices/DeviceListService'
import { Account } from './account/Account'
import { AffirmVM } from './account/deletion/AffirmVM'
import { deletionProof } from './account/deletion/deletionProof'
import { EmailAccountVM } from './account/email/EmailAccountVM'
import { IdentitySelectVM } from './account/identity/IdentitySelectVM'
import { LoginMethodsVM } from './account/linked/LoginMethodsVM'
import { VerifyVM } from './account/mobile/VerifyVM'
import { AgentSetup } from './badge/aiMode/AgentSetup'
import { NetworkSettings } from './badge/network/NetworkSettings'
import { BadgeSettings } from './badge/settings/BadgeSettings'
import { MyDiamondVM } from './diamonds/MyDiamondVM'
import { IngotConvertVM } from './income/convert/IngotConvertVM'
import { InvitationVM } from './invitation/InvitationVM'
import { RoleMomentVM } from './moments/feed/RoleMomentVM'
import { MomentSettingVM } from './moments/settings/MomentSettingVM'
import { NewCustomerGiftVM } from './newCustomerGift/NewCustomerGiftVM'
import { RoleDetailNewVM } from './role/detail/RoleDetailNewVM'
import { RoleSettingNewVM } from './role/settings/RoleSettingNewVM'
import { HomeStyleSettingVM } from './settings/HomeStyleSettingVM'
import { PermissionSettingVM } from './settings/PermissionSettingVM'
import { SquareVM } from './square/SquareVM'
import { CharacterSearchVM } from './square/search/CharacterSearchVM'

const EMAIL = 'ada@home.example'

interface Store {
  start(): () => void
}

/** Creates a store, and reads from it what only the server knows. */
const stores: Record<string, (toySn: string) => [Store, () => unknown]> = {
  account() {
    const account = new Account()
    void account.fetchUserInfo()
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
    void methods.fetch()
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
    permissions.appeared()
    return [permissions, () => permissions.moments.isOn]
  },
  'a badge'(toySn) {
    const settings = new BadgeSettings({ toySn, close() {} })
    return [settings, () => settings.badge.serialNumber]
  },
  'a badge’s network'(toySn) {
    const settings = new NetworkSettings({ toySn })
    return [settings, () => settings.record.value]
  },
  'a badge’s agent'(toySn) {
    const setup = new AgentSetup({ toySn })
    return [setup, () => setup.command('mac')]
  },
  diamonds() {
    const shop = new MyDiamondVM({})
    return [shop, () => shop.model.packagesList.length]
  },
  'the conversion of ingots'() {
    const conversion = new IngotConvertVM()
    void conversion.refresh()
    return [conversion, () => conversion.isReady]
  },
  'a role’s page'() {
    const role = new RoleDetailNewVM({ characterNo: 'C101', roleId: 101 }, () => {})
    return [role, () => role.isLoaded]
  },
  'a role’s settings'() {
    const settings = new RoleSettingNewVM({ characterNo: 'C101', roleId: 101 })
    return [settings, () => settings.reply.isOffered && settings.identity.draft.isLoaded]
  },
  'a role’s moments'() {
    const feed = new RoleMomentVM({ roleId: '101', toySn: '' }, () => {})
    return [feed, () => feed.roleName]
  },
  'the settings of moments'() {
    const settings = new MomentSettingVM(101)
    return [settings, () => settings.props.dynamicLifeOnSale && settings.frequency.isDynamic !== undefined]
  },
  'the square'() {
    const square = new SquareVM()
    return [square, () => square.curSecondCategory]
  },
  'the search for roles'() {
    const search = new CharacterSearchVM()
    return [search, () => search.hint]
  },
  invitations() {
    const centre = new InvitationVM()
    return [centre, () => centre.summary]
  },
  'the welcome gift'() {
    const gift = new NewCustomerGiftVM({}, () => {})
    return [gift, () => gift.roleList[0]]
  },
}

/** The configuration that one way of opening has cached expires before the next. */
const lines = [
  { line: 'offline', gone: 2 * SECOND, later: 0 },
  { line: 'while the line is lost for a moment', gone: 2 * SECOND, later: HOUR },
  { line: 'as Wi-Fi gives way to mobile data', gone: 0, later: 2 * HOUR },
]

test.each(Object.entries(stores).flatMap(([name, open]) => lines.map(line => ({ name, open, ...line }))))(
  'a screen opened $line is filled two seconds after it is back: $name',
  async ({ open, line, gone, later }) => {
    const { badge, person, sandbox, soon } = await openDevices()
    const isOffline = line === 'offline'
    vi.setSystemTime(Date.now() + later)
    Object.assign(person, { email: EMAIL, mobile: '+8613800000002', gender: 'female', wantsMoments: true })
    const { device } = badge({}, true)
    const phone = sandbox.newPhone('app:1')
    phone.showsSchedule = true
    onTestFinished(() => DeviceListService.setVirtualDevice(null))
    const { lose, restore } = phoneLine()
    if (isOffline) lose()
    // The session sets the phone's own device only once it has connected.
    else DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    sandbox.trouble.latency = SECOND / 5
    const [store, known] = open(device.toySn)
    onTestFinished(store.start())
    await vi.advanceTimersByTimeAsync(100)
    if (!isOffline) lose()
    await vi.advanceTimersByTimeAsync(gone)
    expect(known()).toBeFalsy()
    restore()
    DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    const back = Date.now()
    await soon(() => expect(known()).toBeTruthy())
    expect(Date.now() - back).toBeLessThanOrEqual(2 * SECOND)
  },
)
