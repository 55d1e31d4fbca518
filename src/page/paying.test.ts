import { when } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { sendFans } from '../../sandbox/income/fans'
import { incomeOf, takeOut } from '../../sandbox/income/Income'
import { credit, debit } from '../../sandbox/Ledger'
import { prices } from '../../sandbox/prices'
import type { Person } from '../../sandbox/Records'
import { cropPictures } from '../../sandbox/testing/cropPictures'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import { dressedRole, madeRole } from '../../sandbox/testing/madeRole'
import { phoneLine } from '../../sandbox/testing/phoneLine'
import { touchedHome } from '../../sandbox/testing/touchedHome'
import * as outliner from '../../sandbox/works/cutOut'
import { finishWorks } from '../../sandbox/works/works'
import { world } from '../../sandbox/world/world'
import { NetStatus } from '../analytics/NetStatus'
import { PhotoUnlocking } from '../components/photos/PhotoUnlocking'
import { ensureCachedPreviewVideoFile } from '../components/segments/PreviewVideoCache'
import { HOUR, MINUTE, SECOND } from '../core/time'
import { t } from '../i18n/KeyedI18n'
import { files } from '../native/files/files'
import type { Network } from '../native/network'
import { photoPicker } from '../native/pictures/photoPicker'
import { Router } from '../navigation/Router'
import type { Screens } from '../navigation/Screens'
import { ChatPhotoService } from '../services/chat/ChatPhotoService'
import { DeviceListService } from '../services/devices/DeviceListService'
import { Wallet } from '../services/diamonds/Wallet'
import type { DrawingKind } from '../services/outfits/drawings'
import type { PropItem } from '../services/props/propUtil'
import type { RoleVideoTier } from '../services/schedule/RoleVideoTier'
import { ScheduleType } from '../services/schedule/ScheduleConfig'
import { IngotConvertDetailVM } from './income/convert/IngotConvertDetailVM'
import { IngotConvertVM } from './income/convert/IngotConvertVM'
import { IngotWithdrawVM } from './income/withdraw/IngotWithdrawVM'
import { mediaOf } from './moments/feed/Moment'
import { RoleMomentVM } from './moments/feed/RoleMomentVM'
import { MomentSettingVM } from './moments/settings/MomentSettingVM'
import { CostumeCreateVM } from './outfits/editor/CostumeCreateVM'
import { CostumePreviewVM } from './outfits/preview/CostumePreviewVM'
import { PropStoreVM } from './props/PropStoreVM'
import { RoleDetailNewVM } from './role/detail/RoleDetailNewVM'
import { VoiceCreateVM } from './voices/create/VoiceCreateVM'

const [FOX, GIRL] = [world.roles[0]!, world.roles.find(({ locked }) => locked)!]

/** Returns a function that counts the different values `read` has had so far. */
function counting(read: () => unknown) {
  const seen = new Set([read()])
  return () => seen.add(read()).size
}

interface Purchase {
  story: Pick<EditorStory, 'sandbox' | 'user' | 'toasts' | 'pass'>
  /** Path of the request that orders. */
  path: string
  /** Everything that the user does to order. */
  buy(): unknown
  /** The button for this order is still there. */
  isOffered(): boolean
  /** How many of these the servers have made. */
  count(): number
  isFree?: boolean
  /** The user can order more than one. */
  isOneOfMany?: boolean
  /** The user changes something before the next attempt. */
  change?(): unknown
  /** Whether the screen itself says that the order is unconfirmed. Without this function a toast does. */
  isUnclear?(): boolean
}

/** Paths whose first response gets lost. */
let losing: readonly string[] = []

/** The last story, and one whose app was ended: the next purchase continues it. */
let begun: EditorStory | undefined
let ended: EditorStory | undefined

async function begin() {
  const story = ended ?? (await EditorStory.begin({ pace: 1, world }))
  begun = story
  ended = undefined
  for (const path of losing) story.sandbox.trouble.nextRequest(path, 'unanswered')
  return story
}

/** Returns a function that tells whether the role editor has shown its notice about an unconfirmed submission. */
function showsNotice({ editor: { model } }: EditorStory) {
  let wasShown = false
  onTestFinished(
    when(
      () => model.status === 'sent',
      () => {
        wasShown = true
      },
    ),
  )
  return () => wasShown
}

/** Creates a role with a finished first outfit. */
async function begunRole() {
  const story = await begin()
  const editor = await story.open({ createMode: 'expert' })
  await editor.fullBody.upload(await story.picture('whole'))
  finishWorks([story.user])
  await story.pass(5 * SECOND)
  const [work] = story.user.works!
  return { story, editor, work: work!, outfit: work!.outfits[0]! }
}

/** Tries on an outfit from the user's own picture. */
async function tryingOn() {
  vi.spyOn(outliner, 'cutOut').mockReturnValue(Uint8Array.of(1))
  const { story, work, outfit } = await begunRole()
  vi.spyOn(story.sandbox.storage, 'read').mockReturnValue(Uint8Array.of(1))
  const { path } = await story.picture('coat')
  const close = vi.fn()
  const preview = new CostumePreviewVM(
    {
      characterNo: work.characterNo,
      clothNo: outfit.clothNo,
      imageUrl: path,
      localImagePath: path,
      generateKey: 'regenerate_dialogue_art',
      diamondValue: 10,
      wasBoughtMeanwhile: async () => false,
    },
    close,
  )
  onTestFinished(preview.start())
  await story.pass(10 * SECOND)
  preview.onResultImageLoad()
  return {
    story,
    preview,
    path: '/api/character/generateCharacterClothing',
    isOffered: () => !close.mock.calls.length,
    isOneOfMany: true,
    count: counting(() => outfit.dialoguePortrait),
  }
}

/** Opens an outfit's editor, and an album with a picture for it. */
async function ownPicture() {
  const { story, work, outfit } = await begunRole()
  const page = new CostumeCreateVM({ characterNo: work.characterNo, clothNo: outfit.clothNo }, () => {})
  onTestFinished(page.start())
  await story.pass()
  let picture = await story.picture('coat')
  // A price may arrive while people choose.
  vi.spyOn(photoPicker, 'openLibrary').mockImplementation(
    () => new Promise(resolve => setTimeout(() => resolve(picture), SECOND)),
  )
  return {
    story,
    page,
    outfit,
    path: '/api/character/generateCharacterClothing',
    isOneOfMany: true,
    upload(kind: DrawingKind) {
      void page.drawings.onUpload(kind)
      page.drawings.askForSource?.('album')
    },
    async change() {
      picture = await story.picture('dress')
    },
  }
}

async function voice(quality: 0 | 1): Promise<Purchase> {
  const story = await begin()
  vi.spyOn(story.sandbox.storage, 'read').mockReturnValue(Uint8Array.of(1))
  const close = vi.fn()
  // Voices may have the same name.
  story.user.voices ??= [{ ...oldVoice, title: 'Me' }]
  const page = new VoiceCreateVM(close)
  onTestFinished(page.start())
  await story.pass()
  page.onQualityChange(quality)
  const choose = () => {
    page.chooseFile({ uri: '/me.mp3', name: 'me.mp3', size: 1000 } as never)
    page.onLoad('/me.mp3', quality ? 300 : 30)
  }
  choose()
  page.onNameChange('Me')
  return {
    story,
    path: '/api/badge/cloneVoice/add',
    buy: page.onCreate,
    isOffered: () => !close.mock.calls.length,
    isOneOfMany: true,
    // The sounds of two videos may have the same address.
    change: quality ? choose : () => page.onNameChange('Still me'),
    count: () => story.user.voices!.length - 1,
    isFree: quality === 0,
  }
}

/** Has a role post moments daily. */
async function dailyMoments(role: typeof FOX): Promise<Purchase> {
  const story = await begin()
  const settings = new MomentSettingVM(role.id)
  onTestFinished(settings.start())
  await story.pass()
  const posting = story.sandbox.moments.posting(story.user, role)
  return {
    story,
    path: '/api/badge/prop/buy',
    buy() {
      settings.props.select(settings.props.dynamicLifeOnSale)
      return settings.props.buy()
    },
    isOffered: () => !settings.props.isBought,
    count: () => Math.round(((posting.dynamicUntil ?? Date.now()) - Date.now()) / (30 * 24 * 60 * MINUTE)),
  }
}

/** Opens the home screen of a user with diamonds, portraits and many conversations with the fox. */
async function atHome(isBusy: boolean) {
  const { sandbox, person: user, chat, toasts } = await touchedHome()
  const pass = async (time = 0) => void (await vi.advanceTimersByTimeAsync(time))
  user.photos.push({ id: 7, key: 'me.jpg' }, { id: 8, key: 'me-too.jpg' })
  const round = { role: FOX.id, at: 0, said: 'Hello', answered: 'Hello', line: 'hello' }
  user.rounds = Array.from({ length: 60 }, (_, id) => ({ ...round, id: String(id) }))
  if (isBusy)
    for (const kind of ['selfie', 'drama'] as const)
      user.orders.push({ role: FOX.id, kind, until: Date.now() + 60 * MINUTE })
  const { creations } = chat
  await creations.studio.querySelfieGenerateStatus()
  creations.openSelfieModal()
  await pass(SECOND)
  return {
    story: { sandbox, user, toasts, pass },
    chat,
    creations,
    isOneOfMany: true,
    path: '/api/badge/role/selfie',
    isOffered: () => !creations.showMomentGeneratingModal,
    // Finished ones are posted as moments.
    count: () =>
      sandbox.moments.posting(user, FOX).posts.filter(({ ordered, drama }) => ordered || drama).length +
      user.orders.length,
  }
}

const purchasesAtHome = (isBusy: boolean): Record<string, () => Promise<Purchase>> => ({
  async 'a selfie'() {
    const home = await atHome(isBusy)
    const { pictures } = home.creations
    pictures.onRoleSelfiePress()
    await home.story.pass(SECOND)
    return { ...home, buy: pictures.onGenerateRoleSelfie }
  },
  async 'a picture together'() {
    const home = await atHome(isBusy)
    const { pictures } = home.creations
    await pictures.onTogetherPress()
    await home.story.pass(SECOND)
    const change = () => {
      home.creations.studio.selectedUserPhotoId = 8
    }
    return { ...home, buy: pictures.onGenerateTogether, change }
  },
  async 'a drama'() {
    const home = await atHome(isBusy)
    const { shortDrama } = home.creations
    shortDrama.onShortDramaPress()
    await home.story.pass(SECOND)
    const buy = async () => {
      if (await shortDrama.onGenerateShortDrama()) shortDrama.onShortDramaGenerateSuccess()
    }
    const change = () => shortDrama.setShortDramaOrientation('portrait')
    return { ...home, path: '/api/badge/role/shortDrama/apply', buy, change }
  },
})

const purchases: Record<string, () => Promise<Purchase>> = {
  async 'a prop'() {
    const story = await begin()
    const shop = new PropStoreVM()
    onTestFinished(shop.start())
    await story.pass()
    return {
      story,
      path: '/api/badge/prop/buy',
      buy() {
        shop.onBuyProp(shop.shelves.chatProps[0]!)
        return shop.onConfirmPurchase()
      },
      isOffered: () => !shop.showSuccessModal,
      isOneOfMany: true,
      count: () => (story.user.turns ?? 0) / 50,
    }
  },
  'a prop for moments': () => dailyMoments(FOX),
  async 'a chat pass'() {
    const { story, chat } = await atHome(false)
    const { passes } = chat.chatModelVM
    await chat.chatModelVM.load()
    return {
      story,
      path: '/api/badge/prop/buy',
      buy() {
        passes.openPurchase()
        return passes.confirmBuy(() => {})
      },
      isOffered: () => !passes.currentTier,
      count: () => (story.user.pass ? 1 : 0),
    }
  },
  async 'a picture of a role’s page'() {
    const { story, editor, outfit } = await begunRole()
    const { detailImages, overlays } = editor
    detailImages.setDetailImageCloth(outfit.clothNo)
    detailImages.setPrompt('portrait', 'A lamp')
    overlays.show({ kind: 'prompt', type: 'portrait' })
    return {
      story,
      path: '/api/character/generateCharacterDetailImage',
      buy: () => detailImages.onConfirmGenerateDetailImage('portrait'),
      isOffered: () => overlays.open !== undefined,
      isOneOfMany: true,
      change: () => detailImages.setPrompt('portrait', 'A boat'),
      count: counting(() => outfit.portrait),
    }
  },
  async 'a picture of one’s own for a role’s page'() {
    const { story, editor, outfit } = await begunRole()
    const { detailImages } = editor
    detailImages.setDetailImageCloth(outfit.clothNo)
    cropPictures()
    let picture = await story.picture('lamp')
    vi.spyOn(photoPicker, 'openLibrary').mockImplementation(async () => picture)
    return {
      story,
      path: '/api/character/generateCharacterDetailImage',
      async buy() {
        await detailImages.onRegenerateDetailImage('portrait')
        // To upload one, from the album.
        for (const option of [1, 1]) story.pressOption(option)
      },
      isOffered: () => detailImages.roleDetailImage?.appImageStatus === undefined,
      isOneOfMany: true,
      async change() {
        picture = await story.picture('boat')
      },
      count: counting(() => outfit.portrait),
    }
  },
  async 'the drawing of an outfit'() {
    const { story, work, outfit } = await begunRole()
    const page = new CostumeCreateVM({ characterNo: work.characterNo, clothNo: outfit.clothNo }, () => {})
    onTestFinished(page.start())
    await story.pass()
    page.drawings.onDescribe('outfit')
    let words = 'A blue coat'
    return {
      story,
      path: '/api/character/generateCharacterClothing',
      buy: () => page.drawings.onGenerate('outfit', words),
      isOffered: () => page.drawings.sheet !== undefined,
      isOneOfMany: true,
      change() {
        words = 'A red dress'
      },
      count: counting(() => outfit.costumeDesign),
    }
  },
  async 'a drawing of one’s own'() {
    const { upload, change, page, outfit, ...editing } = await ownPicture()
    return {
      ...editing,
      buy: () => upload('outfit'),
      isOffered: () => !page.drawings.task('outfit'),
      change,
      count: counting(() => outfit.costumeDesign),
    }
  },
  async 'a portrait of one’s own, without its preview,'() {
    const { upload, change, page, outfit, ...editing } = await ownPicture()
    cropPictures()
    vi.spyOn(Router, 'gotoPage').mockImplementation((_name, request) => {
      const preview = new CostumePreviewVM(request as Screens['CostumePreviewPage'], () => {})
      onTestFinished(preview.start())
      void preview.skip(preview.skipPrice)
    })
    return {
      ...editing,
      buy: () => upload('dialogue'),
      isOffered: () => !page.drawings.uploaded,
      change,
      count: counting(() => outfit.dialoguePortrait),
    }
  },
  async 'a drawing that was tried on'() {
    const { preview, ...trying } = await tryingOn()
    return { ...trying, buy: preview.onConfirm }
  },
  async 'a better drawing'() {
    const { preview, ...trying } = await tryingOn()
    await preview.enhancement.open()
    let words = 'A blue coat'
    return {
      ...trying,
      buy: () => preview.enhancement.generate(words),
      change() {
        words = 'A red dress'
      },
    }
  },
  'a voice': () => voice(1),
  'a voice for nothing': () => voice(0),
  async 'a role in a few words'() {
    vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const story = await begin()
    const { portrait, publishing, voices } = await story.open()
    story.type('Name', 'Juniper')
    story.type('roleSetting', 'A quiet beekeeper by the sea.')
    await voices.onVoice('voice')
    voices.setSound(voices.soundList[2]!)
    cropPictures()
    await portrait.crop(await story.picture('bees'))
    await story.pass()
    return {
      story,
      path: '/api/character/publishQuickCharacter',
      buy: publishing.publishQuickCharacter,
      isOffered: () => story.isOpen && !vi.mocked(Router.gotoPage).mock.calls.length,
      isUnclear: showsNotice(story),
      count: () => story.user.works!.filter(({ out }) => out).length,
    }
  },
  async 'a role in four steps'() {
    const { story, editor, outfit } = await begunRole()
    const { steps, voices, detailImages, publishing, outfits } = editor
    await steps.onNext()
    story.type('baseInfo_name', 'Sorrel')
    await voices.onVoice('voice')
    voices.setSound(voices.soundList[1]!)
    detailImages.setDetailImageCloth(outfit.clothNo)
    for (const type of ['portrait', 'avatar'] as const) {
      detailImages.setPrompt(type, 'A lamp')
      await detailImages.onConfirmGenerateDetailImage(type)
    }
    await story.pass(10 * SECOND)
    await outfits.reqClothList()
    outfits.selectAll()
    return {
      story,
      path: '/api/character/updateCharacter',
      buy: publishing.publishExpert,
      isOffered: () => story.isOpen,
      isUnclear: showsNotice(story),
      count: () => story.user.works!.filter(({ out }) => out).length,
    }
  },
  ...purchasesAtHome(false),
  ...Object.fromEntries(
    Object.entries(purchasesAtHome(true)).map(([name, open]) => [`${name}, while others are made,`, open]),
  ),
  'a moment made anew': () => momentAnew(0),
  'a moment made anew for a pack': () => momentAnew(5),
  'a raised moment': () => raisedMoment(0),
  'a raised moment for a pack': () => raisedMoment(5),
  async 'a photo'() {
    const story = await begin()
    const offer = story.sandbox.photos.offer(story.user, FOX)!
    const photo = (await ChatPhotoService.fetchPendingChatPhoto(FOX.id))!
    const seen = vi.fn()
    const options = { screen: 'ChatPage', onUnlocked: seen, onClose() {} } as const
    const page = new PhotoUnlocking(options)
    onTestFinished(page.end)
    return {
      story,
      path: '/api/user/chatPhoto/unlock',
      buy: () => page.unlock(photo),
      isOffered: () => !seen.mock.calls.length,
      count: () => (offer.isUnlocked ? 1 : 0),
    }
  },
  async 'a role'() {
    const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const story = await begin()
    const page = new RoleDetailNewVM({ characterNo: GIRL.characterNo, roleId: GIRL.id }, () => {})
    onTestFinished(page.start())
    await story.pass()
    return {
      story,
      path: '/api/badge/role/unlock',
      buy: page.unlocking.onRoleAdd,
      isOffered: () => opened.mock.lastCall?.[0] !== 'IdsPage',
      count: () => story.user.unlocked.length,
    }
  },
  async 'a withdrawal'() {
    const { income, ...earning } = await earner()
    const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const page = new IngotWithdrawVM()
    onTestFinished(page.start())
    await earning.story.pass()
    return {
      ...earning,
      path: '/api/withdraw/apply',
      async buy() {
        page.onAmountChange('12.5')
        await page.onWithdrawPress()
        await page.onConfirmWithdraw()
      },
      // People try again as long as they see the old balance.
      isOffered: () => page.ingots === 2500 && !opened.mock.calls.length,
      isUnclear: () => page.isUnconfirmed,
      // A transfer that nobody accepts in WeChat is returned.
      count: () => income.withdrawals.filter(({ status }) => status > 0).length,
    }
  },
  async 'diamonds for ingots'() {
    const { income, ...earning } = await earner()
    let result: IngotConvertDetailVM | undefined
    vi.spyOn(Router, 'gotoPage').mockImplementation((_name, props) => {
      result = new IngotConvertDetailVM(props as Screens['IngotConvertDetailPage'])
      onTestFinished(result.start())
      result.appeared()
    })
    const page = new IngotConvertVM()
    return {
      ...earning,
      path: '/api/ingot/convert/apply',
      async buy() {
        await page.refresh()
        if (page.isPending) return page.continuePending()
        page.changeAmount('1000')
        await page.next()
        await page.confirm()
      },
      isOffered: () => !result?.detail.orderNo,
      isUnclear: () => true,
      count: () => income.conversions.length,
    }
  },
}

/** A user whose role has earned 2500 ingots. */
async function earner() {
  const story = await begin()
  const { user } = story
  user.certified = { name: 'A*', idNumber: '310***11' }
  user.works = [madeRole()]
  sendFans([user], 25)
  // Without works there are no more fans during the test.
  user.works = []
  const income = incomeOf(user)
  income.wechat = 'Ada'
  return { story, income, isFree: true }
}

/** Opens the fox's moments; the first one has this level. The user has a pack with this many pictures. */
async function moments(level: 1 | 2 | 3, pictures = 0) {
  const story = await begin()
  story.sandbox.moments.packs(story.user).pictures = pictures
  const post = story.sandbox.moments.post(story.user, FOX, Date.now(), level)
  const page = new RoleMomentVM({ roleId: String(FOX.id) }, () => {})
  onTestFinished(page.start())
  page.appeared()
  await story.pass()
  return { story, page, post }
}

async function raisedMoment(pictures: number): Promise<Purchase> {
  const { story, page, post } = await moments(1, pictures)
  return {
    story,
    path: '/api/userRoleSchedule/upgradeSchedule',
    buy() {
      page.upgrade.open(page.lists.find(post.id))
      return page.upgrade.confirm()
    },
    isOffered() {
      const { currentLevel, upgradeStatus } = page.lists.find(post.id)!
      return currentLevel === 1 && upgradeStatus !== 'PROCESSING'
    },
    isFree: pictures > 0,
    count: () => (post.work || post.level > 1 ? 1 : 0),
  }
}

async function momentAnew(pictures: number): Promise<Purchase> {
  const { story, page, post } = await moments(2, pictures)
  return {
    story,
    path: '/api/userRoleSchedule/redoMoment',
    async buy() {
      page.redo.open(page.lists.find(post.id))
      await story.pass()
      await page.redo.submit()
    },
    isOffered: () => !page.redo.isGenerating(page.lists.find(post.id)),
    isOneOfMany: true,
    isFree: pictures > 0,
    count: () => (post.takes ?? 0) + (post.work ? 1 : 0),
  }
}

const CHAT = { en: 'Conversation', zh: '畅聊' }
const unconfirmed = () => t('common.text.order_unconfirmed')
const arrived = () => t('common.text.order_arrived')
const uncertain = () => t('common.text.order_uncertain')
const withdrawn = () => t('yuanbaoWithdraw.toast.made_before')

/** What happens to the order, and what the user does next. */
const mishaps = [
  ['unanswered', 'go on'],
  ['garbled', 'go on'],
  ['lost', 'press again'],
  ['late', 'press again'],
  ['lost', 'talk for diamonds and press again'],
  ['late', 'press again at once and later'],
] as const

test.each(Object.keys(purchases).flatMap(name => mishaps.map(mishap => [name, ...mishap] as const)))(
  '%s is paid once, and there, when its request is %s and people %s',
  async (name, mishap, then) => {
    const { story, path, buy, isOffered, count, isFree, isUnclear } = await purchases[name]!()
    const { user, sandbox, toasts, pass } = story
    const payments = () =>
      (user.movements ?? []).filter(({ diamonds, remark }) => diamonds < 0 && remark !== CHAT).length
    const [had, paid] = [count(), payments()]
    toasts.length = 0
    sandbox.trouble.nextRequest(path, mishap)
    void buy()
    await pass(5 * SECOND)
    if (mishap === 'lost' || mishap === 'late') {
      // The phone's time-out is 30 seconds, and a late order is carried out after 35.
      await pass(26 * SECOND)
      // With ingots, the list of orders comes first.
      if (then.includes('at once') && !isUnclear) void buy()
      // The screen may have found out the result before the next attempt.
      await pass(5 * MINUTE)
      if (then.includes('talk')) debit(user, 2, CHAT)
      expect(isUnclear?.() ?? toasts[0] === unconfirmed()).toBe(true)
      if (isOffered()) void buy()
      await pass(5 * SECOND)
    }
    // From now on, another press would order another one.
    const isDone = !isOffered() || toasts.at(-1) === arrived()
    expect([isDone, count() - had, payments() - paid]).toEqual([true, 1, isFree ? 0 : 1])
    const failed = mishap === 'lost' && t('roleCreate.alert.create_failed')
    const expected = [unconfirmed(), arrived(), withdrawn(), failed]
    expect(toasts.filter(text => !expected.includes(text) && /fail|error|again\b/i.test(text))).toEqual([])
  },
)

test.each(['a role in a few words', 'a role in four steps'])(
  '%s that goes off late is paid once, though the list of own works is refused',
  async name => {
    const { story, path, buy, isOffered, count } = await purchases[name]!()
    const { user, sandbox, pass } = story
    const payments = () => (user.movements ?? []).filter(({ diamonds }) => diamonds < 0).length
    const [had, paid] = [count(), payments()]
    sandbox.trouble.nextRequest(path, 'late')
    void buy()
    for (let asked = 0; asked < 200; asked++)
      sandbox.trouble.refuse('/api/character/getSelfCharacterList', 403)
    await pass(5 * MINUTE)
    if (isOffered()) void buy()
    await pass(5 * SECOND)
    expect([isOffered(), count() - had, payments() - paid]).toEqual([false, 1, 1])
  },
)

test('who publishes a role, and can’t be told whether it went off, is sent to the diamond records', async () => {
  const { story, path, buy, isOffered } = await purchases['a role in four steps']!()
  const { sandbox, toasts, pass } = story
  sandbox.trouble.nextRequest(path, 'late')
  void buy()
  for (const list of ['/api/character/getSelfCharacterList', '/api/badge/diamond/detail/page'])
    for (let asked = 0; asked < 200; asked++) sandbox.trouble.refuse(list, 403)
  await pass(5 * MINUTE)
  expect([isOffered(), toasts.at(-1)]).toEqual([true, uncertain()])
})

test.each(
  ['a prop', 'a prop for moments', 'a voice', 'a role', 'a withdrawal'].flatMap(name => [
    [name, 'slow'] as const,
    [name, 'lost'] as const,
  ]),
)(
  '%s is paid once, and there, though the app is ended while its request is %s, and answers then take eight seconds',
  async (name, mishap) => {
    const { path, buy, count, isFree } = await purchases[name]!()
    const story = begun!
    const { user, sandbox, pass } = story
    const payments = () => (user.movements ?? []).filter(({ diamonds }) => diamonds < 0).length
    const had = count()
    sandbox.trouble.nextRequest(path, mishap)
    void story.act(buy)
    await pass(SECOND)
    await story.restart()
    await pass(2 * MINUTE)
    ended = story
    const again = await purchases[name]!()
    sandbox.trouble.latency = 8 * SECOND
    void again.buy()
    await pass(2 * MINUTE)
    expect([again.count() - had, payments()]).toEqual([1, isFree ? 0 : 1])
  },
)

test('who buys daily moments for one role, and never hears of it, gets them for another, too', async () => {
  const { path, buy } = await dailyMoments(FOX)
  const story = begun!
  story.sandbox.trouble.nextRequest(path, 'slow')
  void story.act(buy)
  await story.pass(SECOND)
  await story.restart()
  await story.pass(2 * MINUTE)
  ended = story
  const other = await dailyMoments(world.roles[1]!)
  void other.buy()
  await story.pass(5 * SECOND)
  expect(other.count()).toBe(1)
})

/** Of another amount than the one that gets no response. */
const withdraw = (user: Person) =>
  takeOut(incomeOf(user), 1000, { en: 'Cash', zh: '提现' }, { kind: 'CASH', orderNo: 'W1' })

const oldVoice = { id: 7, title: 'Old', description: '', likeness: 'calm', isFailed: false, readyAt: 0 }

test.each<[string, 'lost' | 'late', string, (user: Person) => unknown]>([
  ['a voice', 'lost', 'makes another one', ({ voices }) => voices!.push({ ...oldVoice, id: 8 })],
  ['a voice', 'late', 'deletes an older one', ({ voices }) => voices!.shift()],
  ['a withdrawal', 'lost', 'makes another one', withdraw],
  ['a withdrawal', 'late', 'makes another one', withdraw],
])(
  '%s is ordered once, and there, when its request is %s and another phone %s meanwhile',
  async (name, mishap, _what, change) => {
    const { story, path, buy, count, isUnclear } = await purchases[name]!()
    const { user, sandbox, toasts, pass } = story
    user.voices = [oldVoice]
    sandbox.trouble.nextRequest(path, mishap)
    void buy()
    await pass(5 * SECOND)
    change(user)
    const had = count()
    await pass(3 * MINUTE)
    expect(isUnclear?.() ?? toasts.at(-1) === unconfirmed()).toBe(true)
    void buy()
    await pass(5 * SECOND)
    expect(count() - had).toBe(1)
  },
)

/** What the phone reports. Only iPhones do, and the request layer then has other words. */
function report(isConnected: boolean) {
  const watch: Network['watch'] = tell => {
    tell({ isConnected, type: 'wifi' })
    return () => {}
  }
  NetStatus.initialize({ watch }, '2.0.0')
}

test.each(Object.keys(purchases).flatMap(name => [[name, 'Android'] as const, [name, 'iPhone'] as const]))(
  'who orders %s as the line breaks reads that this is unconfirmed, and no other message over it: %s',
  async (name, phone) => {
    const { story, path, buy, isUnclear } = await purchases[name]!()
    const { sandbox, toasts, pass } = story
    sandbox.trouble.nextRequest(path, 'unanswered')
    let isCut = false
    vi.stubGlobal('fetch', async (url: string, ...rest: [RequestInit]) => {
      if (isCut) throw new TypeError('Network request failed')
      isCut = new URL(url).pathname === path
      if (isCut && phone === 'iPhone') report(false)
      return sandbox.fetch(url, ...rest)
    })
    onTestFinished(() => report(true))
    toasts.length = 0
    void buy()
    await pass(20 * SECOND)
    expect(toasts).toEqual(isUnclear ? expect.anything() : [unconfirmed()])
    expect(isUnclear?.() ?? true).toBe(true)
  },
)

test.each(Object.entries(purchases))(
  '%s is paid once, and there, though people press it offline first, and then lose their line for two seconds',
  async (_name, open) => {
    const { story, path, buy, isOffered, count, isFree } = await open()
    const { user, toasts, pass } = story
    const payments = () => (user.movements ?? []).filter(({ diamonds }) => diamonds < 0).length
    const [had, paid] = [count(), payments()]
    const { lose, restore, breakAt } = phoneLine()
    lose()
    void buy()
    await pass(SECOND)
    expect([count() - had, payments() - paid]).toEqual([0, 0])
    restore()
    await pass(2 * SECOND)
    // The server needs longer than the line is gone.
    breakAt(path, 3 * SECOND)
    toasts.length = 0
    void buy()
    await pass(2 * SECOND)
    restore()
    await pass(5 * SECOND)
    expect([isOffered(), count() - had, payments() - paid]).toEqual([false, 1, isFree ? 0 : 1])
    expect(toasts.filter(text => text === unconfirmed() || /fail|error|again\b/i.test(text))).toEqual([])
  },
)

test.each(['a prop', 'a prop for moments', 'a chat pass', 'a raised moment', 'a role'])(
  '%s can be bought as soon as the phone knows its device, although somebody tried before',
  async name => {
    const { story, buy, count } = await purchases[name]!()
    const { toasts, pass } = story
    const had = count()
    const isKnown = vi.spyOn(DeviceListService, 'isPhoneKnown').mockReturnValue(false)
    void buy()
    await pass(20 * SECOND)
    expect(toasts).not.toContain(unconfirmed())
    isKnown.mockRestore()
    void buy()
    await pass(5 * SECOND)
    expect(count() - had).toBe(1)
  },
)

test.each(Object.keys(purchases))(
  '%s whose order was late isn’t sold a second time unasked, however late people press again',
  async name => {
    const { isOneOfMany = false, ...purchase } = await purchases[name]!()
    const { story, path, buy, isOffered, count, isFree } = purchase
    const { user, sandbox, toasts, pass } = story
    const payments = () => (user.movements ?? []).filter(({ diamonds }) => diamonds < 0).length
    const [had, paid] = [count(), payments()]
    sandbox.trouble.nextRequest(path, 'late')
    void buy()
    await pass(15 * MINUTE)
    toasts.length = 0
    if (isOffered()) void buy()
    await pass(5 * SECOND)
    expect([count() - had, payments() - paid]).toEqual([1, isFree ? 0 : 1])
    if (isOneOfMany) expect(toasts).toEqual([arrived()])
    else expect(isOffered()).toBe(false)
  },
)

test.each(Object.entries(purchases))(
  'who has changed their mind hears that %s has come as it was, before they pay for another',
  async (_name, open) => {
    const { story, path, buy, count, change } = await open()
    if (!change) return
    const { sandbox, toasts, pass } = story
    const had = count()
    const press = async () => {
      void buy()
      await pass(MINUTE)
      return [count() - had, toasts.at(-1)]
    }
    sandbox.trouble.nextRequest(path, 'late')
    expect(await press()).toEqual([1, unconfirmed()])
    await change()
    expect(await press()).toEqual([1, arrived()])
    expect(await press()).toEqual([2, expect.anything()])
  },
)

test.each<[string, () => unknown]>([
  [
    'a picture of a role’s page',
    async () => {
      await begun!.editor.detailImages.onRegenerateDetailImage('portrait')
      begun!.pressOption(0)
    },
  ],
  ['the drawing of an outfit', () => {}],
])(
  'who has changed their mind hears once that %s has come, though it is finished later',
  async (name, seePrice) => {
    const { story, path, buy, change } = await purchases[name]!()
    const { sandbox, user, toasts, pass } = story
    await seePrice()
    Object.assign(sandbox, { pace: 20 })
    sandbox.trouble.nextRequest(path, 'late')
    void buy()
    await pass(MINUTE)
    await change!()
    void buy()
    await pass(3 * MINUTE)
    expect(toasts.at(-1)).toBe(arrived())
    const { diamonds } = user
    void buy()
    await pass(5 * SECOND)
    expect(user.diamonds).toBeLessThan(diamonds)
  },
)

interface FilmOrder {
  story: Purchase['story']
  open(): unknown
  /** The price on the screen. */
  shown(): unknown
  buy(): unknown
  /** Undefined if the length can't be chosen there. */
  tier?: RoleVideoTier
}

const filmOrders: Record<string, () => Promise<FilmOrder>> = {
  async 'a selfie'() {
    const { story, creations } = await atHome(false)
    const { pictures } = creations
    const open = pictures.onRoleSelfiePress
    const { onGenerateRoleSelfie: buy, tier } = pictures
    return { story, open, shown: () => pictures.selfiePrice, buy, tier }
  },
  async 'a film for a moment'() {
    const { story, page, post } = await moments(2)
    const { upgrade } = page
    const { confirm: buy, tier } = upgrade
    const open = () => upgrade.open(page.lists.find(post.id))
    return { story, open, shown: () => Number(/\d+/.exec(upgrade.message)), buy, tier }
  },
  async 'a film made anew'() {
    const { story, page, post } = await moments(3)
    const { redo } = page
    const open = () => redo.open(page.lists.find(post.id))
    return { story, open, shown: () => redo.price?.diamondPrice, buy: redo.submit }
  },
}

test.each(Object.entries(filmOrders))(
  '%s is paid at the price that was on the screen, though another phone has chosen longer films',
  async (_name, begin) => {
    const { story, open, shown, buy } = await begin()
    const { user, sandbox, toasts, pass } = story
    const path = '/api/userRoleSchedule/queryScheduleConfig'
    const paid = () => (user.movements ?? []).filter(({ diamonds }) => diamonds < 0).map(one => -one.diamonds)
    sandbox.trouble.nextRequest(path, 'unanswered')
    open()
    await pass(SECOND)
    const first = Number(shown())
    user.videoSeconds[FOX.id] = 15
    void buy()
    await pass(2 * SECOND)
    expect([paid(), toasts.at(-1), shown()]).toEqual([[], t('common.text.price_arrived'), first * 3])
    void buy()
    await pass(2 * SECOND)
    expect(paid()).toEqual([first * 3])
  },
)

test.each([
  ['a selfie', 0.7 * SECOND],
  ['a film for a moment', 0],
])(
  '%s has the length that was chosen %d ms before the order, though the servers are behind',
  async (name, before) => {
    const { story, open, shown, buy, tier } = await filmOrders[name]!()
    open()
    await story.pass(SECOND)
    story.sandbox.trouble.habits = ['behind']
    tier!.select(15)
    await story.pass(before)
    const price = Number(shown())
    void buy()
    await story.pass(2 * SECOND)
    expect(story.user.movements?.at(-1)?.diamonds).toBe(-price)
  },
)

test('pictures for a moment cost what the screen says, though another phone has used up the pack', async () => {
  const { story, page, post } = await moments(1, 1)
  const { user, sandbox, pass } = story
  const { diamonds } = user
  page.upgrade.open(page.lists.find(post.id))
  sandbox.moments.packs(user).pictures = 0
  // The list loads new moments by itself.
  await pass(30 * SECOND)
  const shown = Number(/\d+/.exec(page.upgrade.message))
  await page.upgrade.confirm()
  expect([post.work !== undefined, diamonds - user.diamonds]).toEqual([true, shown])
})

test('pictures for a moment that failed unheard are made at the next press', async () => {
  const { story, buy, isOffered, count, path } = await purchases['a raised moment']!()
  const { sandbox, pass } = story
  sandbox.trouble.nextRequest(path, 'late')
  sandbox.moments.failsNext = true
  void buy()
  await pass(5 * MINUTE)
  expect([isOffered(), count()]).toEqual([true, 0])
  void buy()
  await pass(5 * SECOND)
  expect(count()).toBe(1)
})

test('a photo is unlocked at the price that was on the screen', async () => {
  const { story, buy, count } = await purchases['a photo']!()
  const [photo] = FOX.photos!
  const { price } = photo!
  onTestFinished(() => void Object.assign(photo!, { price }))
  Object.assign(photo!, { price: price + 5 })
  const { diamonds } = story.user
  await buy()
  expect([count(), story.toasts]).toEqual([0, [t('common.text.price_arrived')]])
  await buy()
  expect([count(), diamonds - story.user.diamonds]).toEqual([1, price + 5])
})

test.each([
  ['a selfie', 'selfie'],
  ['a picture together', 'groupPhoto'],
  ['a drama', 'drama'],
] as const)('%s isn’t paid at a price that has changed since its sheet was opened', async (name, key) => {
  const { story, buy, count } = await purchases[name]!()
  const price = prices[key]
  onTestFinished(() => void Object.assign(prices, { [key]: price }))
  Object.assign(prices, { [key]: price + 1 })
  const { user, toasts, pass } = story
  const { diamonds } = user
  const had = count()
  const press = async () => {
    void buy()
    await pass(5 * SECOND)
    return [count() - had, diamonds - user.diamonds, toasts.length]
  }
  expect(await press()).toEqual([0, 0, 1])
  expect(await press()).toEqual([1, price + 1, 1])
})

test('who presses again for a chat pass that has come hears so before the next better one is sold', async () => {
  const { story, chat } = await atHome(false)
  const { sandbox, user, toasts, pass } = story
  const { passes, load } = chat.chatModelVM
  const press = async (time: number) => {
    await load()
    passes.openPurchase()
    void passes.confirmBuy(() => {})
    await pass(time)
    return [toasts.at(-1), user.pass?.tier]
  }
  sandbox.trouble.nextRequest('/api/badge/prop/buy', 'late')
  expect(await press(5 * MINUTE)).toEqual([unconfirmed(), 'plus'])
  expect(await press(5 * SECOND)).toEqual([arrived(), 'plus'])
  expect(await press(5 * SECOND)).toEqual([t('chat.vm.toast.buy_success'), 'pro'])
})

test('who left before their film was made anew sees the new one, and it is fetched once', async () => {
  const { story, page, post } = await moments(3)
  vi.mocked(story.sandbox.storage.has).mockRestore()
  const fetched = vi.spyOn(files, 'download')
  const watch = async ({ lists }: RoleMomentVM) => {
    const file = ensureCachedPreviewVideoFile(mediaOf(lists.find(post.id)!)[0]!.videoUrl!)
    await story.pass(SECOND)
    return (await files.read(await file)).length
  }
  const come = async () => {
    const again = new RoleMomentVM({ roleId: String(FOX.id) }, () => {})
    const leave = again.start()
    again.appeared()
    await story.pass(SECOND)
    const film = await watch(again)
    leave()
    return film
  }
  const old = await watch(page)
  page.redo.open(page.lists.find(post.id))
  await story.pass()
  expect(await page.redo.submit()).toBe(true)
  page.disappeared()
  await story.pass(MINUTE)
  const films = [await come(), await come()]
  expect(films).not.toContain(old)
  expect(fetched).toHaveBeenCalledTimes(2)
})

test('who changes a published role three times in a row finds the last words there', async () => {
  const story = await begin()
  const role = dressedRole()
  story.user.works = [role]
  for (const words of ['One', 'Two', 'Three']) {
    const { publishing } = await story.edit(role)
    story.type('authorNote', words)
    void publishing.publishExpert()
    await story.pass(SECOND)
    expect([story.isOpen, story.toasts.at(-1)]).toEqual([false, t('roleCreate.toast.generating_role')])
  }
  expect(role.out!.steps.publishSettings).toMatchObject({ authorNote: 'Three' })
})

const PRICES = '/api/character/queryCharacterOperateConfigList'

test.each<[string, string[]]>([
  ['a picture of a role’s page', [PRICES]],
  // The role's editor has already asked for the prices.
  ['the drawing of an outfit', [PRICES, PRICES]],
  ['a voice', ['/api/badge/cloneVoice/diamondConfig']],
  ['a role in a few words', [PRICES]],
  ['a role in a few words', ['/api/user/characterCreate/queryQuickCreateFirstDiscountUsed']],
])(
  '%s whose first price got lost is ordered once people have seen one, and at the new one after a change',
  async (name, lost) => {
    losing = lost
    const { making, voice } = prices
    onTestFinished(() => {
      losing = []
      Object.assign(prices, { making, voice })
    })
    const { story, buy, count } = await purchases[name]!()
    const { toasts, pass } = story
    const had = count()
    const press = async () => {
      void buy()
      await pass(5 * SECOND)
      return [count() - had, toasts.at(-1)]
    }
    await pass(MINUTE)
    expect(await press()).toEqual([0, t('common.text.price_arrived')])
    const dearer = Object.entries(making).map(([key, price]) => [key, price + 1])
    Object.assign(prices, { making: Object.fromEntries(dearer), voice: voice + 1 })
    expect(await press()).toEqual([0, 'The price has changed. Please look again.'])
    await press()
    expect(count() - had).toBe(1)
  },
)

test.each<[string, string[]]>([
  ['a drawing of one’s own', [PRICES, PRICES]],
  ['a portrait of one’s own, without its preview,', [PRICES, PRICES]],
  ['a role in a few words', [PRICES]],
  ['a role', ['/api/badge/userProp/queryRoleUnlockOptions']],
])('%s isn’t paid at a price that arrives after the press', async (name, lost) => {
  losing = lost
  const { role } = prices
  onTestFinished(() => {
    losing = []
    Object.assign(prices, { role })
  })
  const { buy, count } = await purchases[name]!()
  const { sandbox, toasts, pass, away } = begun!
  const had = count()
  await pass(5 * SECOND)
  // The others' prices were lost; this one changes.
  Object.assign(prices, { role: role + 5 })
  sandbox.trouble.latency = SECOND
  await away(HOUR)
  await pass(SECOND / 2)
  void buy()
  await pass(MINUTE)
  expect([count() - had, toasts.at(-1)]).toEqual([0, t('common.text.price_arrived')])
})

test('after a lost withdrawal another one can be made, though the list of records fails', async () => {
  const { story, path, buy, count } = await purchases['a withdrawal']!()
  const { sandbox, pass } = story
  const list = '/api/badge/ingot/detail/page'
  const had = count()
  sandbox.trouble.nextRequest(path, 'lost')
  void buy()
  await pass(3 * MINUTE)
  for (let asked = 0; asked < 20; asked++) sandbox.trouble.refuse(list, 500)
  void buy()
  await pass(5 * SECOND)
  expect(count() - had).toBe(1)
})

test('a withdrawal whose page closes while it waits for the records isn’t made', async () => {
  const { story, income } = await earner()
  const page = new IngotWithdrawVM()
  const close = page.start()
  await story.pass()
  page.onAmountChange('12.5')
  await page.onWithdrawPress()
  story.sandbox.trouble.latency = SECOND
  void page.onConfirmWithdraw()
  await story.pass(SECOND / 2)
  close()
  await story.pass(10 * SECOND)
  expect(income.withdrawals).toEqual([])
})

test('a withdrawal that takes long isn’t made twice, whichever page people try again on', async () => {
  const { story, path, buy, count } = await purchases['a withdrawal']!()
  const { toasts, pass } = story
  const { restore, breakAt } = phoneLine()
  breakAt(path, 20 * SECOND)
  void buy()
  await pass(2 * SECOND)
  restore()
  await pass(8 * SECOND)
  toasts.length = 0
  void buy()
  await pass(SECOND)
  const next = new IngotWithdrawVM()
  onTestFinished(next.start())
  await pass(SECOND)
  expect([count(), next.isUnconfirmed]).toEqual([0, true])
  const press = async () => {
    next.onAmountChange('12.5')
    void next.onWithdrawPress()
    await pass(SECOND)
    return [toasts.at(-1), next.ingots, next.preview !== undefined]
  }
  expect(await press()).toEqual([unconfirmed(), 2500, false])
  await pass(10 * SECOND)
  expect(await press()).toEqual([withdrawn(), 1250, false])
  expect(await press()).toEqual([withdrawn(), 1250, true])
  expect([count(), toasts.length]).toEqual([1, 3])
})

async function shopping() {
  const story = await begin()
  const open = async () => {
    const shop = new PropStoreVM()
    const leave = shop.start()
    onTestFinished(leave)
    await story.pass()
    const take = async (item: PropItem) => {
      shop.onBuyProp(item)
      void shop.onConfirmPurchase()
      await story.pass(45 * SECOND)
      const isBought = shop.showSuccessModal
      shop.onSuccessModalClose()
      return isBought
    }
    const { chatProps, momentProps } = shop.shelves
    const buy = (index: number) => take(chatProps[index]!)
    const buyPack = (id: unknown) => take(momentProps.find(({ propId }) => propId === id)!)
    return { buy, buyPack, leave }
  }
  return { story, open, ...(await open()) }
}

test.each([
  ['lost', false],
  ['lost', true],
  ['late', false],
  ['late', true],
] as const)(
  'an order that is %s is paid once, whatever people buy before they press again (shop left: %s)',
  async (mishap, leaves) => {
    const { story, buy, leave, open } = await shopping()
    const { user, sandbox } = story
    sandbox.trouble.nextRequest('/api/badge/prop/buy', mishap)
    expect(await buy(0)).toBe(false)
    expect(await buy(1)).toBe(true)
    // More diamonds than both orders have cost.
    if (mishap === 'late') credit(user, 1000, { en: 'A gift', zh: '礼物' })
    if (leaves) leave()
    const again = leaves ? (await open()).buy : buy
    expect([await again(0), user.turns]).toEqual([true, 350])
    // From now on this is another order.
    expect([await again(0), user.turns]).toEqual([true, 400])
  },
)

test('the balance is right soon after an order, also if the servers are half a second behind', async () => {
  const { story, buy } = await shopping()
  story.sandbox.trouble.habits = ['behind']
  const { diamonds } = story.user
  expect(await buy(0)).toBe(true)
  expect([Wallet.balance, diamonds > story.user.diamonds]).toEqual([story.user.diamonds, true])
})

test('a pack for moments whose order got lost in a role’s settings isn’t paid again in the shop', async () => {
  const { story, open } = await shopping()
  const settings = new MomentSettingVM(FOX.id)
  onTestFinished(settings.start())
  await story.pass()
  const pack = settings.props.packsFor(ScheduleType.IMAGE)[0]!
  settings.props.select(pack)
  story.sandbox.trouble.nextRequest('/api/badge/prop/buy', 'late')
  void settings.props.buy()
  await story.pass(3 * MINUTE)
  const { diamonds } = story.user
  const { buyPack } = await open()
  expect([await buyPack(pack.propId), story.user.diamonds]).toEqual([true, diamonds])
})

test('who has seen an older price is refused, and buys at the new one', async () => {
  const story = await begin()
  const shop = new PropStoreVM()
  onTestFinished(shop.start())
  await story.pass()
  const buy = async () => {
    shop.onBuyProp(shop.shelves.chatProps[0]!)
    await shop.onConfirmPurchase()
    await story.pass()
    return shop.showSuccessModal
  }
  shop.shelves.chatProps[0]!.price = 15
  expect([await buy(), await buy(), story.user.diamonds]).toEqual([false, true, 180])
})
