import { expect, onTestFinished, test, vi } from 'vitest'
import { inviteCode } from '../../sandbox/api/invitation'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { madeRole } from '../../sandbox/testing/madeRole'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { appEvents } from '../core/AppEvents'
import { MINUTE, SECOND } from '../core/time'
import { t } from '../i18n/KeyedI18n'
import { Router } from '../navigation/Router'
import { changeContact, sendCode } from '../services/account/codes'
import { changeUser } from '../services/account/fetchUser'
import { GoogleSignIn } from '../services/signIn/providerSignIn'
import { toastError } from '../services/Toast'
import { IdentifyVM } from './account/identify/IdentifyVM'
import { IdentitySelectVM } from './account/identity/IdentitySelectVM'
import { AccountInfoVM } from './account/info/AccountInfoVM'
import { LoginMethodsVM } from './account/linked/LoginMethodsVM'
import { BadgeRename } from './badge/settings/BadgeRename'
import { BadgeSettings } from './badge/settings/BadgeSettings'
import { RoleList } from './chat/roles/RoleList'
import { CheckinVM } from './checkIn/CheckinVM'
import { MyWorkVM } from './create/works/MyWorkVM'
import { Studio } from './creations/Studio'
import { WithdrawMethodVM } from './income/withdraw/WithdrawMethodVM'
import { InvitationVM } from './invitation/InvitationVM'
import { ShortDramaPlayerVM } from './moments/drama/ShortDramaPlayerVM'
import { RoleMomentVM } from './moments/feed/RoleMomentVM'
import { CostumeCreateVM } from './outfits/editor/CostumeCreateVM'
import { RoleDetailNewVM } from './role/detail/RoleDetailNewVM'
import { RoleSettingVM } from './role/settings/RoleSettingVM'
import { olderTexts } from './role/settings/settingTexts'
import { MyVoiceVM } from './voices/MyVoiceVM'

interface Deed {
  /** Path of the request that does it. */
  path: string
  /** Everything that the user does for it. */
  act(): unknown
  /** The app shows that it is done. */
  isDone(): boolean
  /** Where the user reads why it failed, unless in toasts. */
  reason?(): string
}

/** Begins a role with a full-body picture and an outfit. */
async function begunRole(story: EditorStory) {
  const editor = await story.open({ createMode: 'expert' })
  await editor.fullBody.upload(await story.picture('whole'))
  return { editor, work: story.user.works![0]! }
}

async function momentDeleted({ sandbox, user, pass }: EditorStory, isDrama: boolean): Promise<Deed> {
  const [role] = sandbox.cast.roles
  for (const _ of Array(12)) sandbox.moments.post(user, role!)
  const post = sandbox.moments.posting(user, role!).posts[11]!
  if (isDrama) post.drama = 'wide'
  const feed = new RoleMomentVM({ roleId: role!.id }, () => {})
  onTestFinished(feed.start())
  await pass(SECOND)
  await feed.lists.moments.loadMore()
  const moment = () => feed.lists.find(post.id)
  let page: RoleMomentVM | ShortDramaPlayerVM = feed
  if (isDrama) {
    const open = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    feed.openMedia(moment()!, 0)
    page = new ShortDramaPlayerVM(open.mock.lastCall![1] as never, { seek() {}, leave() {} })
  }
  return {
    path: '/api/userRoleSchedule/deleteMoment',
    act() {
      if (page === feed) feed.askToDelete(moment())
      else (page as ShortDramaPlayerVM).act('delete')
      page.alert.onAlertConfirm()
    },
    isDone: () => !moment(),
  }
}

const deeds: Record<string, (story: EditorStory) => Deed | Promise<Deed>> = {
  'own roles are deleted'({ user }) {
    user.works = [madeRole()]
    const page = new MyWorkVM()
    onTestFinished(page.start())
    return {
      path: '/api/character/batchDeleteCharacter',
      act() {
        if (!page.rowSelection.isOn) page.rowSelection.toggle()
        if (!page.selected.length) page.rowSelection.toggleRow(page.works.rows[0]!)
        return page.deleteSelected()
      },
      isDone: () => page.works.rows.length === 0,
    }
  },
  'an own role is deleted on its page'({ user }) {
    user.works = [madeRole()]
    const leave = vi.fn()
    const page = new RoleDetailNewVM({ characterNo: 'U9000', roleId: 9000 }, leave)
    return {
      path: '/api/character/batchDeleteCharacter',
      act() {
        page.own.onDelete()
        page.alert.onAlertConfirm()
      },
      isDone: () => leave.mock.calls.length > 0,
    }
  },
  'a moment is deleted': story => momentDeleted(story, false),
  'a drama is deleted': story => momentDeleted(story, true),
  'a voice is deleted'({ user }) {
    const voice = { id: 1, title: '', description: '', likeness: 'calm', isFailed: false, readyAt: 0 }
    user.voices = [voice]
    const page = new MyVoiceVM()
    onTestFinished(page.start())
    return {
      path: '/api/badge/cloneVoice/delete',
      act() {
        if (!page.rowSelection.rows.length) page.rowSelection.toggleRow(page.shown.rows[0]!)
        return page.delete(page.selected)
      },
      isDone: () => page.shown.rows.length === 0,
    }
  },
  async 'a portrait is deleted'({ user }) {
    user.photos.push({ id: 7, key: 'me.jpg' })
    const studio = new Studio({} as never, {} as never)
    await studio.loadUserPhotos()
    return {
      path: '/api/user/deleteUserPhoto',
      act: () => studio.onDeleteUserPhoto(7),
      isDone: () => studio.userPhotos.length === 0,
    }
  },
  async 'a full-body picture is deleted'(story) {
    const { editor } = await begunRole(story)
    return {
      path: '/api/character/deleteCharacterAppearanceImage',
      act: editor.fullBody.onDeleteImage,
      isDone: () => editor.model.fullBodyImageUrl === '',
    }
  },
  async 'an outfit is deleted'(story) {
    const { work } = await begunRole(story)
    const close = vi.fn()
    const page = new CostumeCreateVM({ ...work, clothNo: work.outfits[0]!.clothNo }, close)
    onTestFinished(page.start())
    return {
      path: '/api/character/deleteClothing',
      act() {
        page.onDeleteCloth()
        page.alert.onAlertConfirm()
      },
      isDone: () => close.mock.calls.length > 0,
    }
  },
  'a role is taken off the home screen'({ sandbox, user }) {
    const [active, removed] = sandbox.cast.atHome(user)
    const roleList = [active!, removed!].map(({ id }) => ({ roleId: id }))
    const list = new RoleList({ roleList, currentRoleId: active!.id } as never)
    list.onToggleRolePanelExpanded()
    list.startEditing()
    return {
      path: '/api/user/hideHomeRole',
      act: () => list.removeRole(removed!.id),
      isDone: () => !list.canRemoveRole(removed!.id),
    }
  },
  'a badge is unbound'({ sandbox, user }) {
    // The list of devices always has the phone, too.
    const [device] = [1, 2].map(() => Object.assign(sandbox.badges.make(), { owner: user.id, isBound: true }))
    const close = vi.fn()
    const page = new BadgeSettings({ toySn: device!.toySn, close })
    onTestFinished(page.start())
    return {
      path: '/api/user/userToyDevice/unbind',
      async act() {
        await page.onUnbindDevice()
        page.alert.onAlertConfirm()
      },
      isDone: () => close.mock.calls.length > 0,
    }
  },
  'a nickname is changed'() {
    const page = new AccountInfoVM()
    onTestFinished(page.account.start())
    return {
      path: '/api/user/change',
      async act() {
        await page.editName()
        await page.changeName('Juniper')
      },
      isDone: () => page.name === 'Juniper',
    }
  },
  'a picture of the user is changed'() {
    let isSaved = false
    return {
      path: '/api/user/change',
      async act() {
        isSaved = await changeUser('avatar', 'pictures/me.jpg')
      },
      isDone: () => isSaved,
    }
  },
  'a gender is chosen'() {
    const page = new IdentitySelectVM()
    onTestFinished(page.start())
    page.select('male')
    let isSaved = false
    return {
      path: '/api/user/change',
      async act() {
        isSaved = await page.save()
      },
      isDone: () => isSaved,
    }
  },
  'a badge is renamed'({ sandbox, user }) {
    const { userToyId } = Object.assign(sandbox.badges.make(), { owner: user.id, isBound: true })
    const close = vi.fn()
    const page = new BadgeRename({ userToyId, userToyName: 'Shelf', close })
    page.onChangeName('Bag')
    return {
      path: '/api/user/userToyDevice/update',
      act: page.onSave,
      isDone: () => close.mock.calls.length > 0,
    }
  },
  'a real name is verified'() {
    const close = vi.fn()
    const form = new IdentifyVM(close)
    form.onIdNameChange('王小明')
    form.onIdNumberChange('110101199003070018')
    return {
      path: '/api/user/userRealNameAuthentication',
      act: form.onSave,
      isDone: () => close.mock.calls.length > 0,
    }
  },
  async 'a phone number is changed'({ sandbox, user }) {
    user.mobile = '+8613800000000'
    const order = { emailOrMobile: '+8613912345678', authType: 'mobile', sendType: 'changeMobile' } as const
    await sendCode(order)
    const { code } = sandbox.codes.valid.at(-1)!
    const changed = vi.fn()
    return {
      path: '/api/user/checkCode',
      act: () => changeContact({ ...order, code }).then(changed, toastError),
      isDone: () => changed.mock.calls.length > 0,
    }
  },
  'an account of Google is linked'({ sandbox }) {
    vi.spyOn(GoogleSignIn, 'signIn').mockImplementation(async ({ nonce }) =>
      sandbox.providers.signIn('google', nonce, 'ada@example.com'),
    )
    const page = new LoginMethodsVM()
    return {
      path: '/api/user/google/connect',
      act: () => page.connect('google'),
      isDone: () => page.connected.google === true,
    }
  },
  'an account of WeChat is linked'() {
    const page = new WithdrawMethodVM({ onSelect() {} }, () => {})
    onTestFinished(page.start())
    return {
      path: '/api/withdraw/bindWithdrawAccount',
      act: page.bind,
      isDone: () => page.accounts.value?.wechat !== undefined,
    }
  },
  async 'today’s reward is claimed'() {
    const checkin = new CheckinVM({ isSceneFree: true } as never)
    onTestFinished(checkin.end)
    await checkin.homeEntered()
    return {
      path: '/api/badge/checkin/claim',
      act: checkin.claimToday,
      isDone: () => !checkin.canClaimToday,
    }
  },
  async 'an inviter is named'({ sandbox }) {
    const page = new InvitationVM()
    await page.load()
    const inviter = sandbox.welcome({ isGuest: false })
    return {
      path: '/api/invitation/bindInviter',
      act: () => page.bindInviter(inviteCode(inviter)),
      isDone: () => page.summary?.inviter !== undefined,
      reason: () => page.bindingError,
    }
  },
}

const REASON = 'That can’t be done.'

test.each(Object.entries(deeds))('%s once, whatever gets lost', async (_deed, begin) => {
  const story = await EditorStory.begin()
  const { trouble, fetch } = story.sandbox
  const { path, act, isDone, reason = () => story.toasts.join() } = await begin(story)
  await story.pass(SECOND)
  const isDoneNow = async () => {
    story.toasts.length = 0
    void act()
    // Servers that are behind may not know at once that it was done.
    await story.pass(6 * SECOND)
    return isDone()
  }
  trouble.refuse(path, 4711, REASON)
  expect([await isDoneNow(), reason()]).toEqual([false, REASON])
  trouble.nextRequest(path, 'lost')
  expect(await isDoneNow()).toBe(false)

  // The response is lost, and the server too busy to tell whether it was done.
  vi.stubGlobal('fetch', (url: string, request: RequestInit) =>
    fetch(url, request).finally(() => trouble.busy(new URL(url).pathname === path)),
  )
  trouble.nextRequest(path, 'unanswered')
  expect([await isDoneNow(), reason()]).toEqual([false, expect.not.stringContaining('Busy')])

  // The next attempt is refused, because it was done.
  vi.stubGlobal('fetch', fetch)
  trouble.busy(false)
  trouble.refuse(path, 4711, REASON)
  expect([await isDoneNow(), reason()]).toEqual([true, expect.not.stringContaining(REASON)])
})

const FAILURE = /fail|error|again\b/i

test.each(Object.entries(deeds))(
  '%s for good, though the server that is asked then is behind',
  async (_deed, begin) => {
    const story = await EditorStory.begin()
    const { act, isDone } = await begin(story)
    await story.pass(SECOND)
    story.sandbox.trouble.habits = ['behind']
    void act()
    const states: boolean[] = []
    for (const time of [SECOND, MINUTE]) {
      await story.pass(time)
      states.push(isDone())
    }
    expect(states).toEqual([true, true])
  },
)

const servers = {
  'need eight seconds for each answer': { latency: 8 * SECOND },
  'are behind': { habits: ['behind'] as const },
}

test.each(
  Object.entries(servers).flatMap(([are, how]) =>
    Object.entries(deeds).map(([deed, begin]) => ({ deed, begin, are, how })),
  ),
)('$deed, though its answer is lost, and the servers $are', async ({ begin, how }) => {
  const story = await EditorStory.begin()
  const { path, act, isDone, reason = () => story.toasts.join() } = await begin(story)
  await story.pass(SECOND)
  story.toasts.length = 0
  Object.assign(story.sandbox.trouble, how)
  story.sandbox.trouble.nextRequest(path, 'unanswered')
  void act()
  await story.pass(MINUTE)
  expect([isDone(), reason()]).toEqual([true, expect.not.stringMatching(FAILURE)])
})

const breaks = [
  { gone: 2 * SECOND, takes: 0 },
  { gone: SECOND / 2, takes: 3 * SECOND },
]

test.each(Object.entries(deeds).flatMap(([deed, begin]) => breaks.map(line => ({ deed, begin, ...line }))))(
  '$deed, though the line is gone for $gone ms while the server needs $takes',
  async ({ begin, gone, takes }) => {
    const story = await EditorStory.begin()
    const { path, act, isDone, reason = () => story.toasts.join() } = await begin(story)
    await story.pass(SECOND)
    const { restore, breakAt } = phoneLine()
    const isDoneAfterLoss = async () => {
      story.toasts.length = 0
      breakAt(path, takes)
      void act()
      await story.pass(gone)
      expect(reason()).toBe('')
      restore()
      await story.pass(5 * SECOND)
      return isDone()
    }
    story.sandbox.trouble.nextRequest(path, 'lost')
    expect([await isDoneAfterLoss(), reason()]).toEqual([false, expect.stringMatching(FAILURE)])
    expect([await isDoneAfterLoss(), reason()]).toEqual([true, expect.not.stringMatching(FAILURE)])
  },
)

test.each([
  ['a phone number is changed', ({ user }: EditorStory) => Object.assign(user, { mobile: '+8613912345678' })],
  [
    'an account of Google is linked',
    ({ user }: EditorStory) => Object.assign(user.linked, { google: 'eve' }),
  ],
])('%s: a refusal is told although the account has one already', async (deed, prepare) => {
  const story = await EditorStory.begin()
  const { path, act, isDone } = await deeds[deed]!(story)
  // Nothing has loaded what the account has.
  prepare(story)
  story.sandbox.trouble.refuse(path, 4711, REASON)
  void act()
  await story.pass(SECOND)
  expect([isDone(), story.toasts]).toEqual([false, [REASON]])
})

test('a role that is liked shows so, though the answer got lost', async () => {
  const { sandbox, pass, toasts } = await EditorStory.begin()
  const { id: roleId, characterNo } = sandbox.cast.roles[0]!
  const page = new RoleDetailNewVM({ characterNo, roleId }, () => {})
  onTestFinished(page.start())
  await pass(SECOND)
  sandbox.trouble.nextRequest('/api/character/characterLike', 'unanswered')
  void page.onPressLike()
  await pass(6 * SECOND)
  expect([page.detailData.hasLike, toasts]).toEqual([true, []])
})

test('a role that was reset as the line broke is told as reset, but none whose reset is refused', async () => {
  const { sandbox, pass, toasts } = await EditorStory.begin()
  const page = new RoleSettingVM(101)
  onTestFinished(page.start())
  await pass(SECOND)
  const isReset = vi.fn()
  onTestFinished(appEvents.on('ROLE_RESET', isReset))
  const press = () => {
    page.onResetPress()
    page.alert.onAlertConfirm()
    return pass(SECOND)
  }
  const path = '/api/user/resetRole'
  sandbox.trouble.refuse(path, 4711, REASON)
  await press()
  expect([toasts.splice(0), isReset.mock.calls]).toEqual([[REASON], []])

  const { restore, breakAt } = phoneLine()
  breakAt(path, 3 * SECOND)
  await press()
  restore()
  await pass(SECOND)
  expect([toasts, isReset.mock.calls]).toEqual([[t(olderTexts.resetDone)], [[101]]])
})
