import { when } from 'mobx'
import { expect, test, vi } from 'vitest'
import { LIBRARY } from '../../sandbox/api/moments'
import { incomeOf } from '../../sandbox/income/Income'
import { orderBadge, payBadge } from '../../sandbox/shop/badgeOrders'
import { EditorStory } from '../../sandbox/testing/EditorStory'
import * as cutter from '../../sandbox/works/cutOut'
import { finishWorks } from '../../sandbox/works/works'
import { CodeScan } from '../components/devices/CodeScan'
import { appEvents } from '../core/AppEvents'
import { MINUTE } from '../core/time'
import { PayTool } from '../services/recharge/diamondOrders'
import { OrderStatus } from '../services/recharge/OrderStatus'
import { ApiClient } from '../services/requests/ApiClient'
import { VoiceStatus } from '../services/roles/RoleCreateEnums'
import { BadgeOrder } from './badge/shop/BadgeOrder'
import { RoleCreateVM } from './create/editor/RoleCreateVM'
import { Studio } from './creations/Studio'
import { DiamondResultVM } from './diamonds/DiamondResultVM'
import { IngotConvertDetailVM } from './income/convert/IngotConvertDetailVM'
import { WithdrawDetailVM } from './income/withdraw/WithdrawDetailVM'
import { InnerThought } from './moments/feed/InnerThought'
import { CostumeCreateVM } from './outfits/editor/CostumeCreateVM'
import { TryOn } from './outfits/preview/TryOn'
import { MyVoiceVM } from './voices/MyVoiceVM'

/** Something that takes the servers a while, and the screen that waits for it. */
interface Watched {
  /** Path that the screen polls. */
  path: string
  /** Opens the screen, and returns the function that closes it. */
  open(): () => void
  /** Finishes the work on the servers. */
  finish?(): void
  isThere(): boolean
}

/** Begins a role with its first outfit. */
async function begunRole(story: EditorStory) {
  const editor = await story.open({ createMode: 'expert' })
  await editor.fullBody.upload(await story.picture('whole'))
  // From here on another screen polls.
  editor.poller.end()
  const [work] = story.user.works!
  return { characterNo: work!.characterNo, outfit: work!.outfits[0]! }
}

/** Opens the role's editor, and does some work in it once the role is loaded. */
function editing(characterNo: string, work: (editor: RoleCreateVM) => void = () => {}) {
  const watched = {
    editor: undefined as unknown as RoleCreateVM,
    open() {
      const editor = new RoleCreateVM({ characterNo, createMode: 'expert' }, () => {})
      watched.editor = editor
      const end = editor.start()
      void when(() => editor.model.status === 'ready').then(() => work(editor))
      return end
    },
  }
  return watched
}

const watches: Record<string, (story: EditorStory) => Watched | Promise<Watched>> = {
  'a paid badge'({ sandbox, user }) {
    const order = orderBadge(sandbox.records, user, 'Lantern Lane 7')
    let page: BadgeOrder
    return {
      path: '/api/badge/iosAudit/order/query',
      open() {
        page = new BadgeOrder({ orderNo: order.orderNo, payType: 'alipay', payInfo: '' })
        return page.start()
      },
      finish: () => payBadge(order, false),
      isThere: () => page.orderStatus === OrderStatus.PaySucceed,
    }
  },
  'paid diamonds'({ sandbox, user }) {
    const price = { minor: 600, exponent: 2, currency: 'CNY' } as const
    const details = { payTool: PayTool.ALIPAY, packageId: 1, diamonds: 60, price }
    const order = sandbox.recharges.order(user, details)
    const onPaySuccess = vi.fn()
    let page: DiamondResultVM
    return {
      path: '/api/badge/diamond/diamondRechargeOrder/query',
      open() {
        const { orderNo } = order
        page = new DiamondResultVM({ orderNo, payType: 'alipay', callbacks: { onPaySuccess } }, () => {})
        return page.start()
      },
      finish: () => void sandbox.recharges.settle(user, order, 'payment'),
      isThere: () => page.orderStatus === OrderStatus.PaySucceed && onPaySuccess.mock.calls.length === 1,
    }
  },
  'a withdrawal'({ user }) {
    const one = { withdrawNo: 'W1', channel: 'ALIPAY', ingots: 500, secret: '', status: 20 as const }
    incomeOf(user).withdrawals.push({ ...one, createdAt: Date.now(), changedAt: Date.now() })
    let page: WithdrawDetailVM
    return {
      path: '/api/withdraw/detail',
      open() {
        page = new WithdrawDetailVM(one)
        return page.start()
      },
      isThere: () => page.detail?.status === 30 && !page.isLoading,
    }
  },
  'converted ingots'({ user }) {
    const now = Date.now()
    const one = { orderNo: 'C1', requestNo: 'ic_1', quoteToken: '', ingots: 1000, diamonds: 100 }
    const state = { createdAt: now, doneAt: now + MINUTE, status: 'PROCESSING' as const }
    incomeOf(user).conversions.push({ ...one, ...state })
    let page: IngotConvertDetailVM
    return {
      path: '/api/ingot/convert/detail',
      open() {
        page = new IngotConvertDetailVM({ orderNo: one.orderNo })
        const end = page.start()
        page.appeared()
        return end
      },
      isThere: () => page.state === 'credited',
    }
  },
  'a thought'({ sandbox, user }) {
    const { id } = sandbox.moments.post(user, sandbox.cast.roles[0]!)
    let thought: InnerThought
    return {
      path: '/api/userRoleSchedule/getRoleScheduleInfo',
      open() {
        thought = new InnerThought(LIBRARY + id)
        return thought.start()
      },
      isThere: () => Boolean(thought.text),
    }
  },
  async 'the drawing of an outfit'(story) {
    const { characterNo, outfit } = await begunRole(story)
    let page = new CostumeCreateVM({ characterNo, clothNo: outfit.clothNo }, () => {})
    const leave = page.start()
    page.onNameChange('Coat')
    await page.drawings.prices.ensureLoaded()
    await page.drawings.onGenerate('outfit', 'A blue coat')
    leave()
    return {
      path: '/api/character/queryCharacterClothList',
      open() {
        page = new CostumeCreateVM({ characterNo, clothNo: outfit.clothNo }, () => {})
        const end = page.start()
        page.appeared()
        return end
      },
      finish: () => finishWorks([story.user]),
      isThere: () => page.drawings.url('outfit') !== '',
    }
  },
  async 'outfits in the role’s editor'(story) {
    const { characterNo } = await begunRole(story)
    const watched = editing(characterNo)
    return {
      path: '/api/character/queryCharacterClothList',
      open: watched.open,
      finish: () => finishWorks([story.user]),
      isThere: () => watched.editor.outfits.clothList.length === 1,
    }
  },
  async 'the pictures of a role’s page'(story) {
    const { characterNo, outfit } = await begunRole(story)
    finishWorks([story.user])
    await ApiClient.mutate('/api/character/generateCharacterDetailImage', {
      characterNo,
      clothNo: outfit.clothNo,
      visualImageType: 1,
      key: 'generate_portrait',
      diamondValue: story.editor.detailImages.order('portrait').diamondValue,
      createType: 0,
      portraitImagePrompt: 'A lamp',
      headImagePrompt: '',
    })
    const watched = editing(characterNo, ({ detailImages }) => {
      detailImages.setDetailImageCloth(outfit.clothNo)
      detailImages.pollPictures()
    })
    return {
      path: '/api/character/queryCharacterClothImage',
      open: watched.open,
      finish: () => finishWorks([story.user]),
      isThere: () => watched.editor.detailImages.isDone('portrait'),
    }
  },
  async 'a persona'(story) {
    const { characterNo } = await begunRole(story)
    const watched = editing(characterNo, ({ persona }) => {
      persona.setText('Her name is Sorrel, 31 years old. She mends lamps.')
      persona.onTextGenerate()
      void persona.onGenerateModalConfirm()
    })
    return {
      path: '/api/character/queryCharacterInfo',
      open: watched.open,
      isThere: () => watched.editor.answers.text('baseInfo_name') === 'Sorrel',
    }
  },
  async 'a preview'(story) {
    vi.spyOn(cutter, 'cutOut').mockReturnValue(Uint8Array.of(1))
    vi.spyOn(story.sandbox.storage, 'read').mockReturnValue(Uint8Array.of(1))
    const { characterNo, outfit } = await begunRole(story)
    const { path } = await story.picture('coat')
    let page: TryOn
    return {
      path: '/api/character/queryClothingPreview',
      open() {
        page = new TryOn({
          characterNo,
          clothNo: outfit.clothNo,
          imageUrl: path,
          localImagePath: path,
          wasBoughtMeanwhile: async () => false,
        })
        void page.start()
        return () => void page.end()
      },
      isThere: () => page.status === 'success',
    }
  },
  'a voice'({ user }) {
    const voice = { id: 1, title: '', description: '', likeness: 'calm', isFailed: false }
    user.voices = [{ ...voice, readyAt: Date.now() + MINUTE }]
    let page: MyVoiceVM
    return {
      path: '/api/badge/cloneVoice/list',
      open() {
        page = new MyVoiceVM()
        return page.start()
      },
      isThere: () => Number(page.voices.rows[0]?.status) === VoiceStatus.Success,
    }
  },
  'a selfie'({ user, sandbox }) {
    const role = sandbox.cast.roles[0]!.id
    user.orders.push({ role, kind: 'selfie', until: Date.now() + 60 * MINUTE })
    let studio: Studio
    return {
      path: '/api/badge/role/querySelfieGenerateStatus',
      open() {
        studio = new Studio({ model: { currentRoleId: role, isLoggedIn: true } } as never, {} as never)
        void studio.querySelfieGenerateStatus()
        return () => studio.end()
      },
      isThere: () => studio.selfieGenerating,
    }
  },
  'a badge that is bound'({ sandbox }) {
    const device = sandbox.badges.make()
    const [added, bound] = [vi.fn(), vi.fn()]
    // The event is repeated without a device.
    const stop = appEvents.on('EVENT_TOLVI_BIND', one => void (one && bound()))
    return {
      path: '/api/user/userToyDevice/queryBindResult',
      open() {
        const scan = new CodeScan(added)
        scan.read(`x?mac=${device.macId}`)
        return () => scan.end()
      },
      finish() {
        device.isBound = true
      },
      isThere() {
        stop()
        return added.mock.calls.length === 1 && bound.mock.calls.length === 1
      },
    }
  },
}

test.each<[string, string, () => { start(): () => void; hasGivenUp: () => boolean }]>([
  [
    'diamonds',
    '/api/badge/diamond/diamondRechargeOrder/query',
    () => {
      const page = new DiamondResultVM({ orderNo: 'X' }, () => {})
      return { start: page.start, hasGivenUp: () => page.canRefresh }
    },
  ],
  [
    'a withdrawal',
    '/api/withdraw/detail',
    () => {
      const page = new WithdrawDetailVM({ withdrawNo: 'X', fromWechatTransfer: true })
      return { start: page.start, hasGivenUp: () => page.isUnknown }
    },
  ],
])('nobody asks for ever for an order that the servers don’t know: %s', async (_name, path, open) => {
  const story = await EditorStory.begin({ pace: 1 })
  const asked = vi.spyOn(ApiClient, 'query')
  const { start, hasGivenUp } = open()
  const end = start()
  await story.pass(10 * MINUTE)
  expect([hasGivenUp(), story.toasts.length]).toEqual([true, 1])
  expect(asked.mock.calls.filter(([one]) => one === path).length).toBeLessThan(20)
  end()
})

/** Status codes after which these two recover; all others recover from both. */
const codes: Record<string, number[]> = { 'a preview': [500], 'a thought': [404] }
/** 500 is a busy server, 404 one that doesn't know what was asked for. */
const cases = Object.keys(watches).flatMap(name =>
  (codes[name] ?? [500, 404]).map(code => [name, code] as const),
)

test.each(cases)('%s comes after a refusal (%i), a lost and a garbled answer', async (name, code) => {
  const story = await EditorStory.begin({ pace: 1 })
  const { fetch, trouble } = story.sandbox
  const asked: string[] = []
  vi.stubGlobal('fetch', (url: string, request: RequestInit) => {
    asked.push(new URL(url).pathname)
    return fetch(url, request)
  })
  const { path, open, finish, isThere } = await watches[name]!(story)
  const questions = () => asked.filter(one => one === path).length

  // Polling ends with the screen.
  const before = questions()
  open()()
  await story.pass(10 * MINUTE)
  expect(questions() - before).toBeLessThanOrEqual(1)

  trouble.refuse(path, code)
  trouble.nextRequest(path, 'unanswered')
  trouble.nextRequest(path, 'garbled')
  const end = open()
  await story.pass()
  finish?.()
  await story.pass(3 * MINUTE)
  expect([isThere(), story.toasts.length < 2]).toEqual([true, true])
  end()
  const after = questions()
  expect(after - before).toBeGreaterThanOrEqual(4)
  await story.pass(10 * MINUTE)
  expect(questions()).toBe(after)
})
