import { expect, onTestFinished, test, vi } from 'vitest'
import { sendFans } from '../../sandbox/income/fans'
import { incomeOf } from '../../sandbox/income/Income'
import { debit } from '../../sandbox/Ledger'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { begunRole, dressedRole, madeRole } from '../../sandbox/testing/madeRole'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { world } from '../../sandbox/world/world'
import type { ScreenAlert } from '../components/dialogs/ScreenAlert'
import { SidePanelVM } from '../components/sidePanel/SidePanelVM'
import { appEvents } from '../core/AppEvents'
import { MINUTE, SECOND } from '../core/time'
import { t } from '../i18n/KeyedI18n'
import * as cropping from '../modals/cropPicture'
import { Router } from '../navigation/Router'
import type { Screens } from '../navigation/Screens'
import { UserCenter } from '../services/account/UserCenter'
import { Wallet } from '../services/diamonds/Wallet'
import { ScheduleType } from '../services/schedule/ScheduleConfig'
import { withoutSignature } from '../services/values/signedUrls'
import { EmailAccountVM } from './account/email/EmailAccountVM'
import { AccountInfoVM } from './account/info/AccountInfoVM'
import { LoginMethodsVM } from './account/linked/LoginMethodsVM'
import { VerifyVM } from './account/mobile/VerifyVM'
import { ChatVM } from './chat/ChatVM'
import type { Creations } from './creations/Creations'
import { MyDiamondVM } from './diamonds/MyDiamondVM'
import { CreatorCenterVM } from './income/CreatorCenterVM'
import { IngotConvertVM } from './income/convert/IngotConvertVM'
import { IngotWithdrawVM } from './income/withdraw/IngotWithdrawVM'
import { type Moment, mediaOf } from './moments/feed/Moment'
import { RoleMomentVM } from './moments/feed/RoleMomentVM'
import { MomentSettingVM } from './moments/settings/MomentSettingVM'
import { CostumeCreateVM } from './outfits/editor/CostumeCreateVM'
import { CostumePreviewVM } from './outfits/preview/CostumePreviewVM'
import { PropStoreVM } from './props/PropStoreVM'
import { offerOf } from './role/detail/offerOf'
import { RoleDetailNewVM } from './role/detail/RoleDetailNewVM'
import { IdsVM } from './role/identity/IdsVM'
import { RoleSettingCache } from './role/settings/RoleSettingCache'
import { RoleSettingNewVM } from './role/settings/RoleSettingNewVM'
import { RoleSettingVM } from './role/settings/RoleSettingVM'
import { MyVoiceVM } from './voices/MyVoiceVM'

const [FOX, GIRL] = [world.roles[0]!, world.roles.find(({ locked }) => locked)!]
const fox = { roleId: FOX.id, characterNo: FOX.characterNo }

/** A page that is open on one of two phones. */
interface Page {
  /** Everything that both phones can change, as the page shows it. */
  read(): unknown
  /** Adds `name` to what the page shows, or buys what it still offers. */
  goOn(name: string): unknown
  /** Leaves the page like the back button. */
  leave?(): unknown
  /** Presses "save", on pages that wait for it. */
  save?(): Promise<unknown>
  alert?: ScreenAlert
  /** The page shows a choice or an amount instead of words, to which names can be added. */
  isWordless?: boolean
}

interface Sale {
  /** Shows the price. */
  ask?(): unknown
  pay(): unknown
  /** Who presses once more gets another one. */
  isRepeatable?: boolean
}

interface Shop extends Page {
  sale: Sale
}

/** A page that sells what its user doesn't have yet. */
const seller = (read: () => unknown, isOffered: () => boolean, sale: Sale): Shop => ({
  read,
  sale,
  async goOn() {
    if (!isOffered()) return
    await sale.ask?.()
    await sale.pay()
  },
})

/** All pages that sell one thing, once. The second phone opens them with the same servers and user. */
const shops: Record<string, (phone: EditorStory) => Promise<Shop>> = {
  async 'a picture for a role’s page'(phone) {
    phone.user.works ??= [begunRole('expert')]
    const [role] = phone.user.works
    const { detailImages } = await phone.edit(role!)
    const isDone = () => detailImages.isDone('portrait')
    return {
      ...seller(isDone, () => !isDone(), {
        ask: () => detailImages.onRegenerateDetailImage('portrait'),
        async pay() {
          await detailImages.onConfirmGenerateDetailImage('portrait')
          await phone.pass()
        },
        isRepeatable: true,
      }),
      leave: phone.close,
    }
  },
  async 'the drawing of an outfit'(phone) {
    const { drawings } = await outfit(phone)
    const isDrawn = () => Boolean(drawings.url('outfit'))
    return seller(isDrawn, () => !isDrawn(), {
      ask: () => drawings.onDescribe('outfit'),
      async pay() {
        await drawings.onGenerate('outfit', 'A blue coat')
        await phone.pass(MINUTE)
      },
      isRepeatable: true,
    })
  },
  async 'a portrait from one’s own picture'(phone) {
    const { drawings } = await outfit(phone)
    const picture = await phone.picture('coat')
    vi.spyOn(cropping, 'cropPicture').mockResolvedValue(picture)
    const read = () => withoutSignature(drawings.url('dialogue'))
    const first = read()
    let preview: CostumePreviewVM
    return seller(read, () => read() === first, {
      async ask() {
        drawings.showSheet({ kind: 'choice', drawing: 'dialogue' })
        await drawings.crop(picture)
        const [, request] = vi.mocked(Router.gotoPage).mock.lastCall!
        preview = await start(phone, new CostumePreviewVM(request as Screens['CostumePreviewPage'], () => {}))
      },
      async pay() {
        await preview.skip(preview.skipPrice)
        await phone.pass(MINUTE)
      },
      isRepeatable: true,
    })
  },
  'a film made anew': phone =>
    moment(phone, 3, ({ redo }, shown) => ({
      async ask() {
        redo.open(shown())
        await phone.pass()
      },
      pay: redo.submit,
      isRepeatable: true,
    })),
  'pictures for a moment': phone =>
    moment(phone, 1, ({ upgrade }, shown) => ({
      ask: () => upgrade.open(shown()),
      pay: upgrade.confirm,
    })),
  async 'daily moments'(phone) {
    const { props, frequency } = await start(phone, new MomentSettingVM(FOX.id))
    const isOffered = () => props.dynamicLife === null
    return seller(() => [isOffered(), frequency.isDynamic], isOffered, {
      ask: () => props.select(props.dynamicLifeOnSale),
      async pay() {
        await props.buy()
        await phone.pass(SECOND)
      },
    })
  },
  async 'a role for sale'(phone) {
    const { id: roleId, characterNo } = GIRL
    const page = await start(phone, new RoleDetailNewVM({ roleId, characterNo }, () => {}))
    const offer = () => offerOf(page.detailData)
    return seller(offer, () => offer() === 'unlock', {
      async pay() {
        await page.unlocking.onRoleAdd()
        await phone.pass()
      },
    })
  },
  async 'a chat pass'(phone) {
    vi.stubGlobal('WebSocket', phone.sandbox.WebSocket)
    const { chatModelVM } = await start(phone, new ChatVM())
    const { passes } = chatModelVM
    return seller(
      () => passes.currentTier?.tier,
      () => !passes.currentTier,
      { ask: passes.openPurchase, pay: () => passes.confirmBuy(() => {}) },
    )
  },
}

/** What people order from the home screen, as often as they like. */
const orders: Record<string, (phone: EditorStory) => Promise<Shop>> = {
  'a selfie': phone =>
    atHome(phone, ({ pictures }) => ({
      ask: pictures.onRoleSelfiePress,
      pay: pictures.onGenerateRoleSelfie,
    })),
  'a picture together': phone =>
    atHome(phone, ({ pictures }) => ({ ask: pictures.onTogetherPress, pay: pictures.onGenerateTogether })),
  'a drama': phone =>
    atHome(phone, ({ shortDrama }) => ({
      ask: shortDrama.onShortDramaPress,
      pay: shortDrama.onGenerateShortDrama,
    })),
}

/** All pages that save or sell something. */
const pages: Record<string, (phone: EditorStory) => Promise<Page & Partial<Shop>>> = {
  ...shops,
  'a role in the making, simple form': phone => roleEditor(phone, 'quick', 'roleSetting'),
  'a role in the making, four steps': phone => roleEditor(phone, 'expert', 'authorNote'),
  async 'a role begun in the simple form, and continued in four steps'(phone) {
    phone.user.works ??= [{ ...begunRole('expert'), ...begunRole('quick') }]
    const page = await roleEditor(phone, 'expert', 'authorNote')
    const { model, steps } = phone.editor
    return {
      ...page,
      read: () => [model.creationMode, page.read()],
      async goOn(name) {
        if (model.isQuickMode) await steps.onToggleCreationMode()
        await page.goOn(name)
      },
    }
  },
  async 'outfits of a published role'(phone) {
    phone.user.works ??= [dressedRole()]
    const [role] = phone.user.works
    const { outfits, publishing, appeared } = await phone.edit(role!)
    return {
      read: () => outfits.selectedClothIds,
      async goOn(clothNo) {
        role!.outfits.push({ ...role!.outfits[0]!, clothNo, tag: 1 })
        appeared()
        await phone.pass()
      },
      leave: publishing.publishExpert,
    }
  },
  async 'the occasions for an outfit'(phone) {
    const page = await outfit(phone)
    return {
      read: () => page.costumeScenes,
      goOn: name => page.onScenesChange(`${page.costumeScenes} ${name}`),
      leave: page.onSubmit,
      save: page.onSubmit,
      alert: page.alert,
    }
  },
  async 'the settings of moments'(phone) {
    const { presentation, leaveGuard } = await start(phone, new MomentSettingVM(FOX.id))
    return {
      read: () => presentation.choice,
      goOn: () => presentation.choose(ScheduleType.VIDEO, presentation.choice.seconds === 5 ? 10 : 20),
      leave: leaveGuard.mayLeave,
      isWordless: true,
    }
  },
  async 'who I am, in a role’s settings'(phone) {
    const { identity, leaveGuard } = await start(phone, new RoleSettingNewVM(fox))
    const { form, setWriting } = identity
    setWriting(true)
    return {
      read: () => form.whoAmI,
      goOn: name => form.onWhoAmIChange(`${form.whoAmI} ${name}`),
      leave: leaveGuard.mayLeave,
    }
  },
  'the older settings of a role': async phone => misheard(await start(phone, new RoleSettingVM(FOX.id))),
  'misheard words': async phone => misheard(await start(phone, new RoleSettingNewVM(fox))),
  'the identity card': phone => identityCard(phone, false),
  'the identity card after an unlock': phone => identityCard(phone, true),
  async 'one’s voices'(phone) {
    const { user } = phone
    const page = await start(phone, new MyVoiceVM())
    return {
      read: () => page.shown.rows.map(({ title }) => title).reverse(),
      async goOn(title) {
        const voice = {
          id: title.length,
          title,
          description: '',
          likeness: 'calm',
          isFailed: false,
          readyAt: 0,
        }
        user.voices = [...(user.voices ?? []), voice]
        await page.refresh()
      },
    }
  },
  async 'a withdrawal'(phone) {
    earn(phone)
    const page = await start(phone, new IngotWithdrawVM())
    return {
      read: () => page.availableCents,
      async goOn() {
        page.onAmountChange('5')
        await page.onWithdrawPress()
        await page.onConfirmWithdraw()
      },
      // The page of the withdrawal opens, and is left again.
      async leave() {
        page.reappeared()
        await phone.pass()
      },
      isWordless: true,
    }
  },
  async 'diamonds for ingots'(phone) {
    earn(phone)
    const page = await start(phone, new IngotConvertVM())
    return {
      read: () => [page.config.availableIngot, page.isFailed],
      async goOn() {
        page.changeAmount('1000')
        await page.next()
        await page.confirm()
      },
      isWordless: true,
    }
  },
  async 'the address of the account'(phone) {
    phone.user.email ??= 'first@home.example'
    const page = await start(phone, new EmailAccountVM({}, { leave() {}, deleteAccount() {} }))
    const enterCode = async () => {
      await page.sendCode()
      await page.submitCode(phone.sandbox.codes.valid.at(-1)!.code)
    }
    return {
      read: () => page.email,
      async goOn(name) {
        await enterCode()
        page.changeEmail(`${name}@home.example`)
        await enterCode()
      },
      isWordless: true,
    }
  },
  async 'the account'(phone) {
    const page = new AccountInfoVM()
    phone.user.name = phone.user.name.replace(/^Traveller.*/, 'A')
    await start(phone, page.account)
    return { read: () => page.name, goOn: name => page.changeName(`${page.name} ${name}`) }
  },
  async 'the linked accounts'(phone) {
    const page = await start(phone, new LoginMethodsVM())
    return {
      read: () => page.connected.google,
      // Links it at Google's.
      async goOn() {
        phone.user.linked.google = 'robin'
        page.reappeared()
        await phone.pass()
      },
      isWordless: true,
    }
  },
}

/** Opens a page's store, and waits until it has loaded. */
async function start<Store extends { start(): () => void; appeared?(): void }>(
  phone: EditorStory,
  store: Store,
) {
  onTestFinished(store.start())
  store.appeared?.()
  await phone.pass(5 * SECOND)
  return store
}

function outfit(phone: EditorStory) {
  phone.user.works ??= [begunRole('expert')]
  const [{ characterNo, outfits }] = phone.user.works as [ReturnType<typeof begunRole>]
  return start(phone, new CostumeCreateVM({ characterNo, clothNo: outfits[0]!.clothNo }, () => {}))
}

async function moment(
  phone: EditorStory,
  level: 1 | 3,
  saleOn: (page: RoleMomentVM, shown: () => Moment | undefined) => Sale,
): Promise<Shop> {
  const { posts } = phone.sandbox.moments.posting(phone.user, FOX)
  const { id } = posts.find(post => post.level === level && !post.drama && !post.isTemplate)!
  const page = await start(phone, new RoleMomentVM({ roleId: String(FOX.id) }, () => {}))
  const shown = () => page.lists.find(id)
  const read = () => mediaOf(shown()!).map(({ url, videoUrl }) => videoUrl ?? withoutSignature(url))
  const first = read().join()
  const sale = saleOn(page, shown)
  return seller(read, () => read().join() === first, {
    ...sale,
    async pay() {
      await sale.pay()
      await phone.pass(MINUTE)
    },
  })
}

/** Opens the home screen of a user with a portrait and many conversations, which dramas are made from. */
async function atHome(
  phone: EditorStory,
  saleOn: (creations: Creations) => Required<Pick<Sale, 'ask' | 'pay'>>,
): Promise<Shop> {
  vi.stubGlobal('WebSocket', phone.sandbox.WebSocket)
  phone.user.photos = [{ id: 7, key: 'me.jpg' }]
  const round = { role: FOX.id, at: 0, said: 'Hello', answered: 'Hello', line: 'hello' }
  phone.user.rounds = Array.from({ length: 60 }, (_, id) => ({ ...round, id: String(id) }))
  const { creations } = await start(phone, new ChatVM())
  const { ask, pay } = saleOn(creations)
  const sale: Sale = {
    async ask() {
      creations.openSelfieModal()
      await ask()
      await phone.pass(SECOND)
    },
    pay,
    isRepeatable: true,
  }
  return seller(
    () => phone.user.orders.length,
    () => true,
    sale,
  )
}

function misheard({ words, leaveGuard }: Pick<RoleSettingVM, 'words' | 'leaveGuard'>): Page {
  return {
    read: () => words.text,
    goOn: name => words.onVoiceCorrectionChange(`${words.text}\n${name}`),
    leave: leaveGuard.mayLeave,
  }
}

async function identityCard(phone: EditorStory, unlock: boolean): Promise<Page> {
  const { form, onSave, alert } = await start(phone, new IdsVM({ ...fox, unlock }, () => {}))
  return {
    read: () => form.whoAmI,
    goOn: name => form.onWhoAmIChange(`${form.whoAmI} ${name}`),
    leave: onSave,
    save: onSave,
    alert,
  }
}

/** Lets a role earn ingots for the user, once. */
function earn({ user }: EditorStory) {
  if (user.works) return
  user.certified = { name: 'A*', idNumber: '310***11' }
  user.works = [madeRole()]
  sendFans([user], 25)
  // Without works there are no more fans during the test.
  user.works = []
  incomeOf(user).wechat = 'Ada'
}

async function roleEditor(phone: EditorStory, mode: 'quick' | 'expert', key: string): Promise<Page> {
  phone.user.works ??= [begunRole(mode)]
  const { model, alert, drafts } = await phone.open({
    characterNo: phone.user.works[0]!.characterNo,
  })
  const read = () => model.answers[key] ?? ''
  return {
    read,
    goOn: name => model.answer(key, `${read()} ${name}`),
    async leave() {
      void phone.leave()
      alert.onAlertConfirm()
      await phone.pass()
    },
    save: drafts.onSave,
    alert,
  }
}

/** Phones often wake before their line: the system says only after the return that the old one is gone. */
const returns = Object.keys(pages).flatMap(name => [
  [name, 'with a line'],
  [name, 'before the line'],
])

test.each(returns)('changed on another phone, gone on here: %s, back %s', async (name, how) => {
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const story = await EditorStory.begin({ world })
  const line = phoneLine()
  const open = pages[name]!
  const here = await open(story)
  const there = await open(story.another())
  await there.goOn('tablet')
  await there.leave?.()
  // Each phone has drafts and a cache of its own.
  UserCenter.drafts.clear()
  RoleSettingCache.clear()
  RoleSettingCache.patchSettings(UserCenter.userId(), FOX.id, { bracketTts: 0 })
  if (how === 'before the line')
    onTestFinished(appEvents.on('APP_STATE_CHANGE', state => state === 'active' && line.lose()))
  await story.away(MINUTE)
  line.restore()
  await story.pass(SECOND)
  expect(here.read()).toEqual(there.read())
  const { diamonds } = story.user
  await here.goOn('phone')
  if (here.sale) return expect(story.user.diamonds).toBe(diamonds)
  await here.leave?.()
  RoleSettingCache.clear()
  const held = (await open(story.another())).read()
  expect(held).toEqual(here.read())
  if (!here.isWordless) expect(JSON.stringify(held)).toMatch(/tablet.*phone/)
})

/** The pages with texts that somebody may continue on either phone. */
const texts = [
  'a role in the making, simple form',
  'a role in the making, four steps',
  'a role begun in the simple form, and continued in four steps',
  'the occasions for an outfit',
  'who I am, in a role’s settings',
  'the older settings of a role',
  'misheard words',
  'the identity card',
]

test.each(texts)(
  'a phone that lies lit beside another one looks again when writing begins: %s',
  async name => {
    vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const story = await EditorStory.begin({ world })
    const open = pages[name]!
    const here = await open(story)
    const there = await open(story.another())
    await there.goOn('tablet')
    await there.leave?.()
    RoleSettingCache.clear()
    await story.pass(MINUTE)
    appEvents.emit('WRITING_BEGINS')
    await story.pass()
    expect(here.read()).toEqual(there.read())
  },
)

test.each([
  [
    'email',
    'new@home.example',
    (proven: () => void) => {
      const page = new EmailAccountVM({ mode: 'delUser' }, { leave() {}, deleteAccount: proven })
      return { page, read: () => page.email, send: page.sendCode, check: page.submitCode }
    },
  ],
  [
    'mobile',
    '+8613900002222',
    (proven: () => void) => {
      const page = new VerifyVM({ sendType: 'delUser' }, proven)
      return {
        page,
        read: () => page.countryCode + page.account,
        send: page.requestVerifyCode,
        check: page.check,
      }
    },
  ],
] as const)(
  'a former address proves nothing, and a lit phone then shows the new one: %s',
  async (field, changed, open) => {
    const story = await EditorStory.begin()
    const { user, sandbox } = story
    const proven = vi.fn()
    Object.assign(user, { email: 'old@home.example', mobile: '+8613900001111' })
    const { page, read, send, check } = open(proven)
    await start(story, page)
    await send()
    user[field] = changed
    await check(sandbox.codes.valid.at(-1)!.code)
    await story.pass()
    expect([proven.mock.calls, story.toasts, read()]).toEqual([[], [expect.any(String)], changed])
    await send()
    await check(sandbox.codes.valid.at(-1)!.code)
    expect(proven).toHaveBeenCalledOnce()
  },
)

test('of two phones that have proven the address the first changes it, and the other begins anew', async () => {
  const story = await EditorStory.begin()
  const { user, sandbox } = story
  user.email = 'old@home.example'
  const open = () => start(story, new EmailAccountVM({}, { leave() {}, deleteAccount() {} }))
  const enterCode = async (page: EmailAccountVM) => {
    await page.sendCode()
    await page.submitCode(sandbox.codes.valid.at(-1)!.code)
    await story.pass()
  }
  const phones = [await open(), await open()]
  for (const page of phones) await enterCode(page)
  for (const [index, page] of phones.entries()) {
    page.changeEmail(`new${index}@home.example`)
    await enterCode(page)
  }
  expect([user.email, phones[1]!.stage, phones[1]!.email]).toEqual([
    'new0@home.example',
    'current',
    'new0@home.example',
  ])
})

test.each(Object.entries(shops))(
  'bought on another phone while the price is shown here: %s',
  async (_name, open) => {
    vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    for (const how of ['after a return', 'on a lit phone', 'on a slow line']) {
      const story = await EditorStory.begin({ world })
      const { sale, read } = await open(story)
      await sale.ask?.()
      const there = await open(story.another())
      story.toasts.length = 0
      await there.goOn('tablet')
      const told = story.toasts.splice(0)
      if (how === 'after a return') await story.away(MINUTE)
      if (how === 'on a slow line') story.sandbox.trouble.latency = 8 * SECOND
      const { diamonds } = story.user
      const paid = sale.pay()
      await story.pass(MINUTE)
      await paid
      expect([how, story.user.diamonds, read()]).toEqual([how, diamonds, there.read()])
      if (sale.isRepeatable) expect(story.toasts).toEqual([t('common.text.order_arrived')])
      // Nothing went wrong, so people read the same as on the other phone, or nothing.
      else expect(told).toEqual(expect.arrayContaining(story.toasts))
      story.sandbox.trouble.latency = 0
      if (!sale.isRepeatable) continue
      await sale.pay()
      expect(story.user.diamonds).toBeLessThan(diamonds)
    }
  },
)

test.each(Object.entries(orders))('ordered on both phones, made twice: %s', async (_name, open) => {
  const story = await EditorStory.begin({ world })
  const { sale, read } = await open(story)
  await sale.ask?.()
  const there = await open(story.another())
  await there.goOn('tablet')
  await sale.pay()
  expect(read()).toBe(2)
})

test('an outfit that was deleted on another phone can’t be saved, and the user is told why', async () => {
  const story = await EditorStory.begin({ world })
  const page = await outfit(story)
  story.user.works![0]!.outfits = []
  await story.away(MINUTE)
  page.onScenesChange('On rainy days')
  await page.onSubmit()
  expect(story.toasts).toEqual(['This outfit isn’t here any more.'])
})

test.each(['a return', 'a refusal'])(
  'a drama with a portrait and a voice that were deleted on another phone can be ordered with others after %s',
  async how => {
    const story = await EditorStory.begin({ world })
    const { user, toasts } = story
    const voice = { id: 5, title: 'Mine', description: '', likeness: 'calm', isFailed: false, readyAt: 0 }
    user.voices = [voice]
    let voices!: Creations['shortDrama']['voices']
    const { sale } = await atHome(story, ({ shortDrama }) => {
      voices = shortDrama.voices
      return { ask: shortDrama.onShortDramaPress, pay: shortDrama.onGenerateShortDrama }
    })
    user.photos.push({ id: 8, key: 'also-me.jpg' })
    await sale.ask!()
    voices.choose(voices.shortDramaCloneVoiceList[0]!)
    user.photos.shift()
    user.voices = []
    if (how === 'a return') await story.away(MINUTE)
    else await sale.pay()
    await story.pass(SECOND)
    expect(toasts).toEqual(how === 'a return' ? [] : ['This voice isn’t here any more.'])
    expect(voices.shortDramaVoice).toBeNull()
    voices.choose(voices.shortDramaSoundList[0]!)
    const { diamonds } = user
    await sale.pay()
    expect(user.diamonds).toBeLessThan(diamonds)
  },
)

const saved = [
  'a role in the making, simple form',
  'a role in the making, four steps',
  'the occasions for an outfit',
  'the identity card',
]

test.each(
  saved.flatMap(name => [
    [name, 'phone'],
    [name, 'tablet'],
  ]),
)(
  'who saves over words from another phone is asked first, and once: %s, keeps the %s’s',
  async (name, chosen) => {
    const story = await EditorStory.begin({ world })
    const open = pages[name]!
    const [here, there] = [await open(story), await open(story.another())]
    const held = async () => (await open(story.another())).read()
    await here.goOn('phone')
    await there.goOn('tablet')
    await there.save!()
    const { onAlertClose, onAlertConfirm, onAlertCancel } = here.alert!
    for (const answer of [onAlertClose, chosen === 'phone' ? onAlertConfirm : onAlertCancel]) {
      await here.save!()
      // The phone locks itself before anybody has read the question.
      await story.away(MINUTE)
      expect([here.read(), await held()]).toEqual([expect.stringMatching('phone'), there.read()])
      expect(here.alert!.shown?.message).toBe(t('common.text.other_version'))
      answer()
      await story.pass(SECOND)
    }
    expect(here.read()).toMatch(chosen)
    expect(await held()).toBe(here.read())
    await here.goOn('again')
    await here.save!()
    expect(await held()).toBe(here.read())
  },
)

test.each([
  ['on both phones', 'phone', false],
  ['on both phones', 'tablet', false],
  ['before the page has loaded', 'phone', true],
])(
  'a page that saves by itself asks which words stay: written %s, the %s’s',
  async (_case, chosen, isEarly) => {
    const story = await EditorStory.begin({ world })
    const openTablet = () => {
      RoleSettingCache.clear()
      return pages['who I am, in a role’s settings']!(story.another())
    }
    const open = () => {
      RoleSettingCache.clear()
      const page = new RoleSettingNewVM(fox)
      onTestFinished(page.start())
      return page
    }
    const tablet = await openTablet()
    const write = async () => {
      await tablet.goOn('tablet')
      await tablet.leave!()
      RoleSettingCache.clear()
    }
    if (isEarly) await write()
    const { identity } = open()
    if (!isEarly) await story.pass(SECOND)
    identity.form.onWhoAmIChange('phone')
    if (!isEarly) await write()
    identity.onIdentityBlur()
    await story.away(MINUTE)
    // The system ends the app.
    await story.restart()
    const { alert, identity: restored, leaveGuard } = open()
    await story.pass(SECOND)
    const held = async () => (await openTablet()).read()
    expect([await held(), restored.form.whoAmI]).toEqual([tablet.read(), 'phone'])
    const leave = async (answer: () => void, isSlow = false) => {
      story.sandbox.trouble.latency = isSlow ? 10 * SECOND : 0
      const isLeft = leaveGuard.mayLeave()
      await story.pass(9 * SECOND)
      expect(alert.shown?.message === t('common.text.other_version')).toBe(!isSlow)
      // The phone locks itself, and a save that was given up goes on.
      await story.away(MINUTE)
      story.sandbox.trouble.latency = 0
      expect(await held()).toBe(tablet.read())
      answer()
      return isLeft
    }
    expect(await leave(alert.onAlertCancel, true)).toBe(false)
    expect(await leave(alert.onAlertClose)).toBe(false)
    restored.onIdentityBlur()
    await story.pass(SECOND)
    expect(await leave(chosen === 'phone' ? alert.onAlertConfirm : alert.onAlertCancel)).toBe(true)
    expect(await held()).toBe(chosen === 'phone' ? 'phone' : tablet.read())
  },
)

test.each(Object.keys(pages))('a page whose reload fails stays as it was, without a word: %s', async name => {
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const story = await EditorStory.begin({ world })
  const { read } = await pages[name]!(story)
  const before = read()
  story.toasts.length = 0
  vi.stubGlobal('fetch', async () => new Response('busy', { status: 503 }))
  await story.away(MINUTE)
  await story.pass(10 * SECOND)
  expect([read(), story.toasts]).toEqual([before, []])
})

test('the creator centre still offers to convert ingots after a return while the servers are busy', async () => {
  const story = await EditorStory.begin({ world })
  earn(story)
  const page = await start(story, new CreatorCenterVM())
  vi.stubGlobal('fetch', async () => new Response('busy', { status: 503 }))
  await story.away(MINUTE)
  expect([page.isWithdrawSupported, story.toasts]).toEqual([true, []])
  await page.roles.refresh()
  await story.pass()
  expect([page.isWithdrawSupported, story.toasts.length > 0]).toEqual([false, true])
})

test.each<[string, () => { start(): () => void }]>([
  ['my diamonds', () => new MyDiamondVM({})],
  ['the prop shop', () => new PropStoreVM()],
  ['the drawer', () => new SidePanelVM()],
])('diamonds that were spent on another phone are gone here: %s', async (_where, open) => {
  const story = await EditorStory.begin()
  const { user } = story
  await start(story, open())
  expect(Wallet.balance).toBe(user.diamonds)
  debit(user, 20, { en: 'A lamp', zh: '灯' })
  await story.away(MINUTE)
  expect(Wallet.balance).toBe(user.diamonds)
})

test('a withdrawal that is refused because another phone has taken the ingots shows what is left', async () => {
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const story = await EditorStory.begin({ world })
  earn(story)
  const page = await start(story, new IngotWithdrawVM())
  const tablet = await pages['diamonds for ingots']!(story.another())
  await tablet.goOn('tablet')
  page.onWithdrawAllPress()
  await page.onWithdrawPress()
  await story.pass()
  expect([story.toasts, page.availableCents]).toEqual([['Not enough ingots.'], 1500])
})

test.each(Object.entries(pages))(
  'what was done here is shown, though the server that is asked is behind: %s',
  async (_name, open) => {
    vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const outcomes: unknown[] = []
    for (const habits of [[], ['behind']] as const) {
      const story = await EditorStory.begin({ world, pace: 1 })
      const here = await open(story)
      story.sandbox.trouble.habits = habits
      await here.goOn('phone')
      if (!here.sale) await here.leave?.()
      await story.pass(MINUTE)
      outcomes.push([here.read(), story.toasts])
      UserCenter.drafts.clear()
      RoleSettingCache.clear()
    }
    expect(outcomes[1]).toEqual(outcomes[0])
  },
)
