import { expect, onTestFinished, test, vi } from 'vitest'
import { openDevices } from '../../simulator/badge/testing/openDevices'
import { network } from '../native/network'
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

test.each(Object.entries(stores))(
  'a screen opened offline is filled once the phone is online: %s',
  async (_name, open) => {
    const { badge, person, sandbox, soon } = await openDevices()
    Object.assign(person, { email: EMAIL, mobile: '+8613800000002', gender: 'female', wantsMoments: true })
    const { device } = badge({}, true)
    const phone = sandbox.newPhone('app:1')
    phone.showsSchedule = true
    onTestFinished(() => DeviceListService.setVirtualDevice(null))
    const watched = vi.spyOn(network, 'watch')
    const online = globalThis.fetch
    vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Network request failed')))
    const [store, known] = open(device.toySn)
    onTestFinished(store.start())
    await vi.advanceTimersByTimeAsync(100)
    expect(known()).toBeFalsy()
    vi.stubGlobal('fetch', online)
    for (const isConnected of [false, true])
      for (const [tell] of watched.mock.calls) tell({ isConnected, type: 'wifi' })
    // The session sets the phone's own device only once it has connected.
    DeviceListService.setVirtualDevice({ toySn: phone.toySn })
    await soon(() => expect(known()).toBeTruthy())
  },
)
