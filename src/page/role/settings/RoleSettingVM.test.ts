import { expect, test, vi } from 'vitest'
import { network } from '../../../native/network'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'
import { IdsVM } from '../identity/IdsVM'
import { RoleSettingNewVM } from './RoleSettingNewVM'
import { RoleSettingVM } from './RoleSettingVM'

DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })

test('reply options are there with their defaults when nobody knows what was chosen', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({ roleSetting: { key: 'reply' } })
  vi.spyOn(ApiClient, 'query').mockRejectedValue(new NoAnswer({ code: 500, message: 'busy' }))
  const page = new RoleSettingVM(7)
  await page.load()
  expect([page.reply.isOffered, page.isPageLoading]).toEqual([true, false])
})

test('settings that were opened offline come once the phone is online, and leave alone what was typed', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  let isOnline = false
  vi.spyOn(ApiClient, 'query').mockImplementation(async () => {
    if (!isOnline) throw new NoAnswer()
    const data = { roleSettingAggregated: true, hotWords: ['moth'], identityCard: { cognition: 'A sailor' } }
    return { code: 0, data: { ...data, imageList: [{ clothName: 'Cape' }] } as never }
  })
  const watch = vi.spyOn(network, 'watch')
  const page = new RoleSettingNewVM({ roleId: 11, characterNo: 'C11' })
  const older = new RoleSettingVM(11)
  const close = [page.start(), older.start()]
  await vi.waitFor(() => expect([page.isSettingsLoading, older.isPageLoading]).toEqual([false, false]))
  expect(page.role).toMatchObject({ isFailed: true, outfits: [] })
  page.identity.form.onIdNameChange('Robin')
  isOnline = true
  for (const isConnected of [false, true])
    for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
  await vi.waitFor(() => expect([page.words.text, older.words.text]).toEqual(['moth', 'moth']))
  expect(page.role).toMatchObject({ isFailed: false, outfits: [{ clothName: 'Cape' }] })
  expect(page.identity.form).toMatchObject({ idName: 'Robin', whoAmI: 'A sailor' })
  for (const end of close) end()
})

test('languages whose answer alone got lost come once the phone is online', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  let isLost = true
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (isLost && path.includes('ReplySetting')) throw new NoAnswer()
    return { code: 0, data: { supportedLanguages: ['en-US'] } as never }
  })
  const watch = vi.spyOn(network, 'watch')
  const page = new RoleSettingNewVM({ roleId: 12, characterNo: 'C12' })
  const close = page.start()
  await vi.waitFor(() => expect(page.isSettingsLoading).toBe(false))
  expect(page.languages.supported).toBeUndefined()
  isLost = false
  for (const isConnected of [false, true])
    for (const [tell] of watch.mock.calls) tell({ isConnected } as never)
  await vi.waitFor(() => expect(page.languages.supported).toEqual(['en-US']))
  close()
})

test('a role may speak another language than she writes', async () => {
  const server = {}
  vi.spyOn(ApiClient, 'query').mockImplementation(async (_path, params) => {
    Object.assign(server, params)
    return { code: 0 }
  })
  const open = () => new RoleSettingNewVM({ roleId: 13, characterNo: 'C13' }).languages
  const { text, voice } = open()
  await text.choose('en-US')
  await voice.choose('ja-JP')
  const later = open()
  later.since()(server)
  expect([later.text.value, later.voice.value]).toEqual(['en-US', 'ja-JP'])
})

test('what is changed while a slow line still loads the older settings stays', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  const server = { replySetting: 1, bracketTts: 0, hotWords: ['moth'] }
  const slow = Promise.withResolvers<void>()
  let isFast = false
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params) => {
    if (/replySettings|update/.test(path)) Object.assign(server, params)
    const data = { ...server }
    if (!isFast) await slow.promise
    return { code: 0, data: data as never }
  })
  const page = new RoleSettingVM(7)
  const loaded = page.load()
  await new Promise(setImmediate)
  isFast = true
  await page.reply.choose({ replyType: 0 })
  page.words.onVoiceCorrectionChange('Sorrel')
  await page.onRequestCloseWords()
  slow.resolve()
  await loaded
  expect([page.reply.replyType, page.words.text]).toEqual([0, 'moth\nSorrel'])
})

test('what was being written when a session ended waits, and leaves alone what another phone has saved since', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  const known = {
    roleSettingAggregated: true,
    identityCard: { nickName: 'Rob', cognition: 'A sailor', gender: 2 },
    hotWords: ['moth', 'ember'],
  }
  const post = vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    const data = path === '/api/badge/user/identityCard/query' ? known.identityCard : known
    return { code: 0, data: data as never }
  })
  const open = async () => {
    const page = new RoleSettingNewVM({ roleId: 7, characterNo: 'C7' })
    const close = page.start()
    await vi.waitFor(() => expect(page.isSettingsLoading).toBe(false))
    return { page, close }
  }
  UserCenter.didLogin({ userId: 1 }, 'token-1')
  const before = await open()
  before.page.identity.form.onWhoAmIChange('A sailor who is afraid of water.')
  before.page.words.onVoiceCorrectionChange('moth\nSorrel')
  UserCenter.logout({ isExpired: true })
  before.close()
  known.identityCard.nickName = 'Robin'
  known.hotWords = ['moth', 'ember', 'fern']
  UserCenter.didLogin({ userId: 1 }, 'token-2')
  const { page, close } = await open()
  expect(await page.leaveGuard.mayLeave()).toBe(true)
  const card = { nickName: 'Robin', cognition: 'A sailor who is afraid of water.', gender: 2 }
  expect(post).toHaveBeenCalledWith('/api/badge/user/identityCard/save', { roleId: 7, ...card })
  const hotWords = ['moth', 'fern', 'Sorrel']
  expect(post).toHaveBeenCalledWith('/api/user/updateHotWord', { roleId: 7, hotWords })
  close()
  UserCenter.logout()
})

test('who has reset a role on another phone reads none of the old card and words', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  UserCenter.didLogin({ userId: 1 }, 'token-1')
  const open = async (known: object) => {
    const data = { roleSettingAggregated: true, ...known }
    vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: data as never })
    const page = new RoleSettingNewVM({ roleId: 9, characterNo: 'C9' })
    const close = page.start()
    await vi.waitFor(() => expect(page.isSettingsLoading).toBe(false))
    close()
    return [page.identity.form.whoAmI, page.words.text, page.reply.bracketTts]
  }
  const card = { cognition: 'A sailor' }
  expect(await open({ identityCard: card, hotWords: ['moth'], bracketTts: 1 })).toEqual([
    'A sailor',
    'moth',
    1,
  ])
  expect(await open({ bracketTts: 0 })).toEqual(['', '', 0])
  UserCenter.logout()
})

test('who resets a role while its settings are on their way sees none of the old ones', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  const answer = Promise.withResolvers<void>()
  let settings: object = { replySetting: 0, dialogueTextLanguage: 'ja-JP' }
  vi.spyOn(ApiClient, 'query').mockImplementation(async path => {
    if (path === '/api/user/resetRole') settings = {}
    const data = { roleSettingAggregated: true, ...settings }
    if (path === '/api/user/queryReplySettings') await answer.promise
    return { code: 0, data: data as never }
  })
  const page = new RoleSettingNewVM({ roleId: 7, characterNo: 'C7' })
  const close = page.start()
  await new Promise(setImmediate)
  page.onResetPress()
  page.alert.onAlertConfirm()
  await new Promise(setImmediate)
  answer.resolve()
  await vi.waitFor(() => expect(page.isSettingsLoading).toBe(false))
  expect([page.reply.replyType, page.languages.text.value]).toEqual([1, ''])
  expect(page.stateOf(page.identity.draft.isLoaded)).toBe('loaded')
  close()
})

test('a link that names no role asks for nobody’s settings', async () => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  const post = vi.spyOn(ApiClient, 'query').mockResolvedValue({ code: 0, data: {} })
  const page = new RoleSettingNewVM({ roleId: '', characterNo: 'C7' })
  const close = page.start()
  await vi.waitFor(() => expect(page.isSettingsLoading).toBe(false))
  expect(post.mock.calls.map(([path]) => path)).toEqual(['/api/character/getCharacterInfo'])
  close()
})

test.each([
  ['a link shows one role and names another: the one that people see', true, 1002],
  ['the app names the role, and its record another one: the app’s', false, '1001'],
])('whose settings are changed when %s', async (_case, isByLink, changed) => {
  vi.spyOn(RemoteConfigCache, 'requestConfigs').mockResolvedValue({})
  const about = new Set<unknown>()
  vi.spyOn(ApiClient, 'query').mockImplementation(async (_path, params) => {
    const { roleId } = Object(params)
    if (roleId) about.add(roleId)
    return { code: 0, data: { roleId: 1002, name: 'Pip' } as never }
  })
  const link = { roleId: '1001', characterNo: 'C1002', isByLink }
  const settings = new RoleSettingNewVM(link)
  const close = settings.start()
  await vi.waitFor(() => expect(settings.isSettingsLoading).toBe(false))
  settings.onResetPress()
  expect(settings.alert.shown?.title).toContain('Pip')
  settings.alert.onAlertConfirm()
  close()

  const card = new IdsVM(link, () => {})
  card.form.onIdNameChange('Robin')
  await card.onSave()
  expect([...about]).toEqual([changed])
})
