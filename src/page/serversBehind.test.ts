import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { world } from '../../sandbox/world/world'
import { background } from '../core/background'
import { MINUTE, SECOND } from '../core/time'
import { changeContact, checkCode, sendCode } from '../services/account/codes'
import { tryFetchUser } from '../services/account/fetchUser'
import { RealNameGate } from '../services/account/IdentifyService'
import { MomentPushSettings } from '../services/MomentPushSettings'
import { ApiClient } from '../services/requests/ApiClient'
import { GoogleSignIn } from '../services/signIn/providerSignIn'
import { IdentifyVM } from './account/identify/IdentifyVM'
import { IdentitySelectVM } from './account/identity/IdentitySelectVM'
import { LoginMethodsVM } from './account/linked/LoginMethodsVM'
import { OpenClawListPage } from './badge/aiMode/OpenClawListPage'
import { DeviceListVM } from './badge/devices/DeviceListVM'
import { BadgeRename } from './badge/settings/BadgeRename'
import { BadgeSettings } from './badge/settings/BadgeSettings'
import { WithdrawMethodVM } from './income/withdraw/WithdrawMethodVM'
import { RoleMomentVM } from './moments/feed/RoleMomentVM'
import { MomentSettingVM } from './moments/settings/MomentSettingVM'
import { RoleDetailNewVM } from './role/detail/RoleDetailNewVM'
import { SquareVM } from './square/SquareVM'
import { MyVoiceVM } from './voices/MyVoiceVM'

interface Deed {
  act(): unknown
  /** The user sees that it was done. */
  isSeen(): boolean
}

async function open<Page extends { start(): () => void; appeared?(): void }>(story: EditorStory, page: Page) {
  onTestFinished(page.start())
  page.appeared?.()
  await story.pass(5 * SECOND)
  return page
}

async function badges(story: EditorStory) {
  const own = [1, 2].map(() =>
    Object.assign(story.sandbox.badges.make(), { owner: story.user.id, isBound: true, name: 'Shelf' }),
  )
  const list = await open(story, new DeviceListVM())
  const page = await open(story, new BadgeSettings({ toySn: own[0]!.toySn, close() {} }))
  return { device: own[0]!, list, page }
}

const deeds: Record<string, (story: EditorStory) => Promise<Deed>> = {
  async 'a switch for notifications is set'(story) {
    const push = await open(story, new MomentPushSettings())
    return { act: () => push.toggle(false), isSeen: () => push.isOn === false }
  },
  async 'a voice is ordered'(story) {
    vi.spyOn(story.sandbox.storage, 'read').mockReturnValue(Buffer.from('sound') as never)
    const page = await open(story, new MyVoiceVM())
    page.disappeared()
    return {
      async act() {
        const voice = { name: 'Mine', description: '', voicePath: 'a', diamondCount: 0, qualityType: 0 }
        await ApiClient.mutate('/api/badge/cloneVoice/add', voice)
        page.reappeared()
      },
      isSeen: () => page.shown.rows.length === 1,
    }
  },
  async 'a gender is chosen on the square'(story) {
    const square = await open(story, new SquareVM())
    const choice = await open(story, new IdentitySelectVM())
    choice.select('male')
    return {
      act: choice.save,
      isSeen: () => square.secondCategories.some(topic => square.listOf(topic)?.rows.length),
    }
  },
  async 'WeChat is bound'(story) {
    const page = await open(story, new WithdrawMethodVM({ onSelect() {} }, () => {}))
    return { act: page.bind, isSeen: () => page.accounts.value?.wechat !== undefined }
  },
  async 'a role is liked'(story) {
    const { id: roleId, characterNo } = world.roles[0]!
    const page = await open(story, new RoleDetailNewVM({ characterNo, roleId }, () => {}))
    return { act: page.onPressLike, isSeen: () => Boolean(page.detailData.hasLike) }
  },
  async 'a real name is verified'() {
    const gate = new RealNameGate({ askForUser: tryFetchUser, requiresRealNameAuth: true })
    // What the form was opened for asks again at once.
    const form = new IdentifyVM(() => background(gate.queryResult(), 'ask for the real name'))
    form.onIdNameChange('王小明')
    form.onIdNumberChange('110101199003070018')
    return { act: form.onSave, isSeen: () => gate.identify.isCertified === true }
  },
  async 'a badge is unbound'(story) {
    const { list, page } = await badges(story)
    return {
      async act() {
        await page.onUnbindDevice()
        page.alert.onAlertConfirm()
      },
      isSeen: () => list.list.rows.length === 1,
    }
  },
  async 'a badge is renamed'(story) {
    const { device, list, page } = await badges(story)
    const rename = new BadgeRename({ userToyId: device.userToyId, userToyName: 'Shelf', close() {} })
    rename.onChangeName('Bag')
    return {
      act: rename.onSave,
      isSeen: () => page.badge.userToyName === 'Bag' && list.list.rows.some(({ name }) => name === 'Bag'),
    }
  },
  async 'an agent is disconnected from a badge'(story) {
    const device = Object.assign(story.sandbox.badges.make(), { owner: story.user.id, isBound: true })
    Object.assign(device.thing!, { aiMode: 'openclaw' })
    const page = new OpenClawListPage({ componentId: 'agents' })
    onTestFinished(() => page.componentWillUnmount())
    page.componentDidMount()
    page.componentDidAppear()
    await story.pass(5 * SECOND)
    const { vm, renderRow } = page._render().props
    const button = () => renderRow(vm.list.rows[0]!).props.children.props
    return { act: button().onPress, isSeen: () => button().testID.startsWith('connect') }
  },
  async 'a role is told to post daily'(story) {
    const [role] = world.roles
    story.sandbox.moments.posting(story.user, role!).dynamicUntil = Date.now() + 100 * MINUTE
    const { living } = await open(story, new RoleMomentVM({ roleId: role!.id }, () => {}))
    const { frequency } = await open(story, new MomentSettingVM(role!.id))
    return {
      async act() {
        void frequency.choose(true)
        await frequency.flush()
      },
      isSeen: () => living.banner?.text.includes('every day') === true,
    }
  },
  async 'an e-mail address is changed'(story) {
    story.user.email = 'ada@home.example'
    const page = await open(story, new LoginMethodsVM())
    const order = async (emailOrMobile: string, sendType: string, verificationToken?: string) => {
      const wish = { emailOrMobile, authType: 'email' as const, sendType, verificationToken }
      await sendCode({ ...wish, turnstileToken: 'human' })
      return { ...wish, code: story.sandbox.codes.valid.at(-1)!.code }
    }
    const proof = await checkCode<{ verificationToken?: string }>(
      await order('ada@home.example', 'verifyEmail'),
    )
    const change = await order('ada@new.example', 'changeEmail', proof.verificationToken)
    return {
      async act() {
        await changeContact(change)
        page.emailChanged()
      },
      isSeen: () => page.email === 'ada@new.example',
    }
  },
  async 'a Google account is linked'(story) {
    vi.spyOn(GoogleSignIn, 'signIn').mockImplementation(async ({ nonce }) =>
      story.sandbox.providers.signIn('google', nonce, 'ada@example.com'),
    )
    const page = await open(story, new LoginMethodsVM())
    return {
      act() {
        page.reappeared()
        return page.connect('google')
      },
      isSeen: () => page.connected.google === true,
    }
  },
}

test.each(Object.entries(deeds))(
  '%s: that is seen soon, though the servers are behind',
  async (_deed, begin) => {
    const story = await EditorStory.begin({ world, pace: 1 })
    const { act, isSeen } = await begin(story)
    const states = [isSeen()]
    story.sandbox.trouble.habits = ['behind']
    void act()
    for (const time of [1.2 * SECOND, MINUTE]) {
      await story.pass(time)
      states.push(isSeen())
    }
    expect(states).toEqual([false, true, true])
  },
)
