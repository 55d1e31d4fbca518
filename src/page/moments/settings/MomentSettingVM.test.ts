import { configure } from 'mobx'
import { beforeEach, expect, test, vi } from 'vitest'
import { MINUTE, SECOND } from '../../../core/time'
import { network } from '../../../native/network'
import { nativeToast } from '../../../native/toast'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { PropTypes } from '../../../services/props/PropTypes'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer, Refusal } from '../../../services/requests/ApiResponse'
import { MomentSettingVM } from './MomentSettingVM'

DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })

configure({ enforceActions: 'always' })

const DYNAMIC_LIFE = { propId: 67, propType: PropTypes.DYNAMIC_LIFE }

/** Choices that reached the fake server. */
let saved: unknown[]
let failing: string[]
let owned: object[]
/** 1 if daily posting is on. */
let enabled: number
let videoSeconds: number
beforeEach(() => {
  vi.useFakeTimers()
  saved = []
  failing = []
  owned = [DYNAMIC_LIFE]
  enabled = 0
  videoSeconds = 5
  vi.spyOn(ApiClient, 'query').mockImplementation(async (url, params) => {
    const name = url.split('/').at(-1)!
    if (failing.includes(name)) throw new NoAnswer({ code: 500, message: 'Not now' })
    if (/^(update|toggle)/.test(name)) saved.push(params)
    const data = {
      queryScheduleConfig: { id: 5, type: 1, videoSeconds, videoSecondsOptions: [{ seconds: 5 }] },
      queryStoryCard: { enabled },
      queryMyPropList: { rolePropGroups: [{ roleId: 1, propList: owned }] },
    }[name]
    return { code: 0, data: data as never }
  })
})
const pass = (time: number) => vi.advanceTimersByTimeAsync(time)

async function open() {
  const settings = new MomentSettingVM('1')
  const stop = settings.start()
  await pass(0)
  return { settings, leave: settings.leaveGuard.mayLeave, stop }
}

test('who leaves right after choosing finds the last choice saved, once', async () => {
  const { settings, leave, stop } = await open()
  const { presentation, frequency } = settings
  for (const seconds of [10, 15, 20] as const) void presentation.choose(3, seconds)
  void frequency.choose(true)
  const answers = Promise.all([leave(), leave()])
  await pass(0)
  expect(saved).toEqual([
    { id: 5, type: 3, roleId: '1', videoSeconds: 20 },
    { roleId: '1', enable: 1 },
  ])
  expect(await answers).toEqual([true, true])
  stop()
})

test('what couldn’t be saved is shown as it was, and can be left then', async () => {
  const { settings, leave, stop } = await open()
  failing = ['updateScheduleConfig']
  void settings.presentation.choose(2)
  expect(await leave()).toBe(false)
  expect(settings.presentation.choice.type).toBe(1)
  expect(await leave()).toBe(true)
  stop()
})

test('while nobody knows whether a choice was saved, a press on the one before saves that', async () => {
  const { settings, stop } = await open()
  const { presentation, frequency } = settings
  failing = ['updateScheduleConfig', 'queryScheduleConfig', 'toggleStoryCard', 'queryStoryCard']
  void presentation.choose(3)
  void frequency.choose(true)
  await pass(MINUTE)
  expect([presentation.choice.type, frequency.isDynamic]).toEqual([1, false])
  failing = []
  void presentation.choose(1)
  void frequency.choose(false)
  await pass(SECOND)
  expect(saved).toEqual([
    { id: 5, type: 1, roleId: '1' },
    { roleId: '1', enable: 0 },
  ])
  stop()
})

test('settings that were opened offline come once the phone is online, and only once', async () => {
  enabled = 1
  failing = ['queryScheduleConfig', 'queryStoryCard', 'queryMyPropList', 'queryMomentPushSettings']
  const watch = vi.spyOn(network, 'watch')
  const { settings, stop } = await open()
  const { presentation, frequency } = settings
  expect([presentation.choice.type, frequency.isDynamic]).toEqual([undefined, undefined])
  failing = []
  const lineReturns = async () => {
    for (const isConnected of [false, true])
      for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
    await pass(0)
  }
  await lineReturns()
  expect([presentation.choice.type, frequency.isDynamic]).toEqual([1, true])
  void presentation.choose(2)
  void frequency.choose(false)
  await lineReturns()
  expect([presentation.choice.type, frequency.isDynamic]).toEqual([2, false])
  stop()
})

test('a slow server is waited for with what was chosen last', async () => {
  const before = await open()
  void before.settings.presentation.choose(2)
  await before.leave()
  before.stop()
  vi.mocked(ApiClient.query).mockReturnValue(new Promise(() => {}))
  const { settings, stop } = await open()
  expect(settings.presentation).toMatchObject({ choice: { type: 2 }, isLoaded: false })
  stop()
})

test.each([
  ['shown in their language', 'en-US', 'Costs 10'],
  ['hidden in another one', 'ja-JP', '免费生成文字版朋友圈'],
] as const)(
  'texts of the last visit are %s until a slow server answers',
  async (_case, language, subtitle) => {
    vi.spyOn(UserCenter, 'getLanguageKey').mockReturnValue('en-US')
    vi.mocked(ApiClient.query).mockResolvedValue({
      code: 0,
      data: { typeConfig: { text: { prompt: 'Costs 10' } } } as never,
    })
    ;(await open()).stop()
    vi.spyOn(UserCenter, 'getLanguageKey').mockReturnValue(language)
    vi.mocked(ApiClient.query).mockReturnValue(new Promise(() => {}))
    const { settings, stop } = await open()
    expect(settings.presentation.types[0]!.subtitle).toBe(subtitle)
    stop()
  },
)

test('another user saves nothing for the one before, and isn’t held back', async () => {
  const { settings, leave, stop } = await open()
  void settings.presentation.choose(2)
  vi.spyOn(UserCenter, 'userId').mockReturnValue('another')
  expect(await leave()).toBe(true)
  expect(saved).toEqual([])
  stop()
})

test('a prop that was paid for isn’t sold again when the network fails', async () => {
  const { settings, stop } = await open()
  failing = ['queryMyPropList']
  void settings.bought(DYNAMIC_LIFE)
  await pass(SECOND)
  expect(settings.props.dynamicLife).toEqual(DYNAMIC_LIFE)
  expect(saved).toEqual([{ roleId: '1', enable: 1 }])
  stop()
})

test('daily posting that was bought just before the line broke is switched on once the phone is online', async () => {
  const watch = vi.spyOn(network, 'watch')
  const lineReturns = () => {
    for (const isConnected of [false, true])
      for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
  }
  const { settings, stop } = await open()
  failing = ['toggleStoryCard']
  void settings.bought(DYNAMIC_LIFE)
  await pass(0)
  // The first try, which fails, is still on its way.
  lineReturns()
  await pass(SECOND)
  expect(settings.frequency.isDynamic).toBe(false)
  failing = []
  lineReturns()
  await pass(SECOND)
  expect([settings.frequency.isDynamic, saved]).toEqual([true, [{ roleId: '1', enable: 1 }]])
  stop()
})

test('a line lost right after a purchase is told once, and the prices come once it is back', async () => {
  owned = []
  const watch = vi.spyOn(network, 'watch')
  const { settings, stop } = await open()
  const toast = vi.spyOn(nativeToast, 'show').mockClear()
  const answer = vi.mocked(ApiClient.query).getMockImplementation()!
  settings.props.select(DYNAMIC_LIFE)
  await settings.props.buy()
  vi.mocked(ApiClient.query).mockRejectedValue(new NoAnswer(undefined, { loss: 'offline' }))
  await pass(10 * SECOND)
  expect(toast).toHaveBeenCalledOnce()
  const { lengths } = settings.presentation
  vi.mocked(ApiClient.query).mockImplementation(answer)
  for (const isConnected of [false, true])
    for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
  await pass(SECOND)
  expect(settings.presentation.lengths).not.toBe(lengths)
  stop()
})

test('only what the user is known to lack is for sale', async () => {
  enabled = 1
  failing = ['queryMyPropList']
  const { settings, stop } = await open()
  const { props, frequency } = settings
  expect([props.dynamicLife, frequency.isDynamic]).toEqual([undefined, true])
  owned = []
  failing = []
  await props.load()
  expect([props.dynamicLife, frequency.isDynamic]).toEqual([null, false])
  // The purchase succeeds, but the list of owned props can't be loaded.
  failing = ['queryMyPropList']
  props.select(DYNAMIC_LIFE)
  await props.buy()
  expect([props.isBought, props.dynamicLife]).toEqual([true, undefined])
  await pass(SECOND)
  expect(saved).toEqual([{ roleId: '1', enable: 1 }])
  stop()
})

test('what couldn’t be read isn’t written over: it is read before the first choice is saved', async () => {
  failing = ['queryScheduleConfig', 'queryStoryCard', 'queryMyPropList']
  videoSeconds = 20
  enabled = 1
  owned = []
  const { settings, leave, stop } = await open()
  const { presentation, frequency, props } = settings
  expect([presentation.choice.type, frequency.isDynamic]).toEqual([undefined, undefined])
  void presentation.choose(3)
  await pass(0)
  expect([await leave(), saved]).toEqual([true, []])

  failing = []
  void presentation.choose(3)
  void frequency.choose(false)
  // Without its prop daily posting can't be chosen, and is on sale.
  await settings.liveDaily()
  expect([props.dynamicLife, await leave()]).toEqual([null, true])
  expect(saved).toEqual([
    { id: 5, type: 3, roleId: '1', videoSeconds: 20 },
    { roleId: '1', enable: 0 },
  ])
  stop()
})

test('an answer from before a purchase doesn’t offer the same again', async () => {
  const { settings, stop } = await open()
  const { props } = settings
  const answer = vi.mocked(ApiClient.query).getMockImplementation()!
  owned = []
  await props.load()
  vi.mocked(ApiClient.query).mockImplementation(async (url, ...rest) => {
    const reply = await answer(url, ...rest)
    if (url.endsWith('queryMyPropList') && owned.length === 0)
      await new Promise(resolve => setTimeout(resolve, SECOND))
    return reply
  })
  void props.load()
  await pass(0)
  owned = [DYNAMIC_LIFE]
  props.select(DYNAMIC_LIFE)
  await props.buy()
  await pass(2 * SECOND)
  expect(props.dynamicLife).toEqual(DYNAMIC_LIFE)
  stop()
})

test.each([
  ['refuse to tell', new Refusal({ code: 2103 }), [false, 0]],
  ['are busy', new NoAnswer({ code: 500, message: 'Not now' }), [false, 0]],
  ['can’t be reached', new NoAnswer(), [true, 1]],
])(
  'a tap on the role’s status whose row should go or stay, because the servers %s',
  async (_case, failure, outcome) => {
    vi.mocked(ApiClient.query).mockResolvedValueOnce({ code: 0, data: { enabled: true } as never })
    const settings = new MomentSettingVM('1')
    settings.reappeared()
    await pass(0)
    expect(settings.hasState).toBe(true)
    const toast = vi.spyOn(nativeToast, 'show').mockClear()
    vi.mocked(ApiClient.query).mockRejectedValueOnce(failure)
    void settings.openState()
    await pass(SECOND)
    expect([settings.hasState, toast.mock.calls.length]).toEqual(outcome)
    settings.disappeared()
  },
)

test('status row and prop are there from the start for whoever had them last time, not for another user', async () => {
  const data = { enabled: true, rolePropGroups: [{ roleId: 1, propList: owned }] }
  vi.mocked(ApiClient.query).mockResolvedValue({ code: 0, data: data as never })
  const known = (userId: number) => {
    UserCenter.didLogin({ userId }, `token-${userId}`)
    const { hasState, props } = new MomentSettingVM('1')
    return [hasState, props.dynamicLife]
  }
  UserCenter.didLogin({ userId: 1 }, 'token-1')
  const { stop } = await open()
  stop()
  expect([known(2), known(1)]).toEqual([
    [false, undefined],
    [true, DYNAMIC_LIFE],
  ])
  UserCenter.logout()
})
