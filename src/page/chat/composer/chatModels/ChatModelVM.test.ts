import { expect, test, vi } from 'vitest'
import { storage } from '../../../../native/files/storage'
import { LoginCoordinator } from '../../../../services/account/LoginCoordinator'
import { UserCenter } from '../../../../services/account/UserCenter'
import { Refusal } from '../../../../services/requests/ApiResponse'
import * as Toast from '../../../../services/Toast'
import type { IncomingFrame } from '../../frames'
import { openChat, passTime } from '../../testing/openChat'
import type { ChatModelInfo } from './ChatModelInfo'
import { guideSubtitleText, purchaseCardBenefitText } from './ChatModelTexts'

const model = (modelId: string, requiredTier: string, diamondPerRound: number, unlimited = false) => ({
  ...{ modelId, name: modelId, requiredTier, diamondPerRound, unlimited },
})
const card = (tier: string, level: number, payAmount: number, purchasable = true) => ({
  ...{ tier, level, payAmount, purchasable, propId: level, price: payAmount, validDays: 30 },
})

const INFO: ChatModelInfo = {
  enabled: true,
  defaultModelId: 'ember',
  models: [model('ember', 'plus', 0), model('lantern', 'plus', 1), model('aurora', 'pro', 3)],
  tierCards: [card('pro', 2, 120), card('plus', 1, 60)],
}

const tooDear: IncomingFrame = {
  type: 'iot',
  commands: [
    {
      method: 'DeviceToast',
      parameters: { data: '{"data":"too dear","code":"CHAT_MODEL_DIAMOND_INSUFFICIENT"}' },
    },
  ],
}

/** Signs in; `info` replaces parts of the server's answer about models. */
async function open(info: Partial<ChatModelInfo> = {}, stored = 'lantern') {
  await storage.setItem('chatModel:selected:5', stored)
  const home = await openChat()
  const say = (more: Partial<ChatModelInfo>) => {
    home.server.answers.info = () => ({ ...INFO, ...more })
  }
  say(info)
  LoginCoordinator.onLoginSuccess({ token: 'token', userId: 5 })
  await passTime()
  await home.activate(7)
  return { home, say, models: home.chat.chatModelVM, server: home.server }
}

test.each([
  { name: 'the one that the user chose', stored: 'aurora', model: 'aurora' },
  { name: "the server's, when that is gone", stored: 'candle', model: 'ember' },
])('a round goes to a model: $name', async ({ stored, model }) => {
  const { home, server } = await open({}, stored)
  await home.say('hello')
  expect(server.sent('listen')).toMatchObject([{ chat_model_id: model }])
  UserCenter.logout()
  expect(home.chat.chatModelVM).toMatchObject({ enabled: false, selectedModelId: '' })
})

test.each<[string, Partial<IncomingFrame>, string]>([
  ['too dear is tried again with the model chosen since', tooDear, 'ember'],
  ['lost with its line keeps its model: the server may have the message', {}, 'lantern'],
])('a message that was %s', async (_case, answer, asked) => {
  const { home, server, models } = await open()
  await home.say('hello')
  home.chat.composer.setInputText('and')
  if ('type' in answer) server.say(answer as IncomingFrame)
  else server.drop()
  await passTime(2000)
  models.selectModel('ember')
  await home.chat.turn.retrySendText()
  const again = server.sent('device_text_retry').at(-1) ?? server.sent('listen').at(-1)
  expect(again?.chat_model_id).toBe(asked)
})

test('a model that is chosen while the panel loads stays, and is the one that costs', async () => {
  const { home, server, models } = await open()
  const late = Promise.withResolvers<unknown>()
  server.answers.info = () => late.promise
  void models.load()
  await passTime()
  models.selectModel('ember')
  late.resolve(INFO)
  await home.say('hello')
  expect(server.sent('listen')).toMatchObject([{ chat_model_id: 'ember' }])
  // For the next start.
  expect(await storage.getItem('chatModel:selected:5')).toBe('ember')
})

test('a model that a full phone can’t store stays chosen when the models are loaded again', async () => {
  const { models } = await open()
  vi.spyOn(storage, 'setItem').mockRejectedValue(new Error('database or disk is full'))
  models.selectModel('ember')
  await models.load()
  expect(models.selectedModelId).toBe('ember')
})

test('a pass that is over is asked about at the next round, and told', async () => {
  const toast = vi.spyOn(Toast, 'toast')
  const pass = { currentTier: 'plus', currentTierEndDate: '2020-01-01' }
  const { home, say } = await open({ ...pass, models: [model('lantern', 'plus', 1, true)] })
  say({})
  await home.say('hello')
  expect(toast.mock.calls).toEqual([[expect.stringContaining('lantern')]])
})

test('a pass that ended while the app was closed is told once', async () => {
  const toast = vi.spyOn(Toast, 'toast')
  const { home, say } = await open({ currentTier: 'plus', models: [model('lantern', 'plus', 1, true)] })
  await home.startAgain(async () => say({}))
  await home.startAgain()
  expect(toast.mock.calls).toEqual([[expect.stringContaining('lantern')]])
})

test.each([
  { name: 'no pass: the smallest that covers the model', held: {}, offered: 'plus', kind: 'open' },
  { name: 'a pass: the next one', held: { currentTier: 'plus' }, offered: 'pro', kind: 'upgrade' },
  { name: 'the highest: none', held: { currentTier: 'pro' }, offered: undefined, kind: 'upgrade' },
])('the purchase sheet offers a pass. $name', async ({ held, offered, kind }) => {
  const { models } = await open(held)
  models.passes.openPurchase()
  expect(models.passes.confirmCard?.tier).toBe(offered)
  expect(models.passes.guide?.kind).toBe(kind)
})

test('a pass is bought once, and makes its models free', async () => {
  const { models, server, say } = await open()
  const buy = vi.fn(() => say({ currentTier: 'plus', models: [model('lantern', 'plus', 1, true)] }))
  server.answers.buy = buy
  models.passes.openPurchase()
  const poor = vi.fn()
  const bought = models.passes.confirmBuy(poor)
  expect(await models.passes.confirmBuy(poor)).toBe(false)
  expect(await bought).toBe(true)
  expect(buy.mock.calls).toMatchObject([[{ propId: 1, price: 60, deviceSn: 'VAPP1' }]])
  expect(models.selectedModel?.unlimited).toBe(true)

  server.answers.buy = () => {
    throw new Refusal({ code: '2046', message: 'poor' })
  }
  models.passes.openPurchase()
  expect(await models.passes.confirmBuy(poor)).toBe(false)
  expect(poor).toHaveBeenCalledTimes(1)
  expect(models.passes.buying).toBe(false)
})

test('a pass that was just bought is shown as soon as all servers know of it', async () => {
  const { models, server, say } = await open()
  models.passes.openPurchase()
  expect(await models.passes.confirmBuy(vi.fn())).toBe(true)
  say({ currentTier: 'plus', models: [model('lantern', 'plus', 1, true)] })
  await passTime(3000)
  expect(models.selectedModel?.unlimited).toBe(true)
  expect(server.asked('buy')).toHaveLength(1)
})

const WITH_PLUS = { ...INFO, currentTier: 'plus', tierCards: [card('pro', 2, 60), card('plus', 1, 60)] }

test.each([
  ['isn’t sold again', 'plus', () => WITH_PLUS, true],
  ['makes a better one cheaper, which is told first', 'pro', () => WITH_PLUS, false],
  [
    'isn’t sold again by one that then refuses to tell',
    'plus',
    () => {
      throw new Refusal({ code: 500, message: 'busy' })
    },
    false,
  ],
])('a pass of which a server doesn’t know yet %s', async (_case, tier, answer, isBought) => {
  const { models, server } = await open()
  const { passes } = models
  passes.openPurchase()
  await passes.confirmBuy(vi.fn())
  passes.openPurchase()
  passes.selectPurchaseCard(passes.purchaseCards.find(one => one.tier === tier)!)
  const second = passes.confirmBuy(vi.fn())
  await passTime(500)
  server.answers.info = answer
  await passTime(3000)
  expect([await second, server.asked('buy').length]).toEqual([isBought, 1])
})

test.each([
  ['falls', 50, [50]],
  ['rises', 70, []],
])(
  'a pass whose price %s while the sheet is open is only sold at a price that was seen',
  async (_case, price, sold) => {
    const { models, server, say } = await open()
    models.passes.openPurchase()
    say({ tierCards: [card('plus', 1, price)] })
    await models.load()
    await models.passes.confirmBuy(vi.fn())
    expect(server.asked('buy').map(order => order.price)).toEqual(sold)
  },
)

test('an upgrade whose old pass has ended is not sold for more than the sheet says', async () => {
  const { models, server, say } = await open({ currentTier: 'plus', tierCards: [card('pro', 2, 60)] })
  models.passes.openPurchase()
  const shorter = { ...card('pro', 2, 60), propId: 3, validDays: 7 }
  say({ tierCards: [shorter, card('pro', 2, 120), card('plus', 1, 60)] })
  expect(await models.passes.confirmBuy(vi.fn())).toBe(false)
  expect(server.asked('buy')).toEqual([])
})

test('an answer from before the purchase says nothing of the new pass', async () => {
  const { models, server, say } = await open()
  const late = Promise.withResolvers<unknown>()
  server.answers.info = () => late.promise
  void models.load()
  server.answers.buy = () => say({ currentTier: 'plus', models: [model('lantern', 'plus', 1, true)] })
  models.passes.openPurchase()
  const bought = models.passes.confirmBuy(vi.fn())
  await passTime()
  late.resolve(INFO)
  await bought
  expect(models.selectedModel?.unlimited).toBe(true)
})

test('diamonds that come back are called so', () => {
  const guide = { card: card('pro', 2, -1), kind: 'upgrade', models: ['ember', 'aurora'] } as const
  const texts = { ...guide, models: [...guide.models] }
  expect(guideSubtitleText(texts)).toContain('1')
  expect(guideSubtitleText(texts)).not.toContain('-')
  expect(purchaseCardBenefitText(texts)).toContain('ember/aurora')
})
