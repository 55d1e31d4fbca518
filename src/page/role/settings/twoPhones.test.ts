import { runInAction } from 'mobx'
import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { tinyWorld } from '../../../../sandbox/testing/tinyWorld'
import { appEvents } from '../../../core/AppEvents'
import { Scope } from '../../../core/Scope'
import { MINUTE, SECOND } from '../../../core/time'
import { AppRestart } from '../../../services/AppRestart'
import { UserCenter } from '../../../services/account/UserCenter'
import { DeviceListService } from '../../../services/devices/DeviceListService'
import { ApiClient } from '../../../services/requests/ApiClient'
import { NoAnswer } from '../../../services/requests/ApiResponse'
import { IdsVM } from '../identity/IdsVM'
import { queryReplySettings } from './ReplySettings'
import { RoleSettingCache } from './RoleSettingCache'
import { RoleSettingNewVM } from './RoleSettingNewVM'

DeviceListService.setVirtualDevice({ toySn: 'VAPP1' })
const role = { roleId: tinyWorld.roles[0]!.id, characterNo: `C${tinyWorld.roles[0]!.id}` }

/** Loads the card, words and reply settings that the server has stored. */
async function known() {
  const ask = async (path: string) => (await ApiClient.query(path, { roleId: role.roleId })).data
  const [card, words, reply] = await Promise.all([
    ask('/api/badge/user/identityCard/query'),
    ask('/api/user/queryHotWord'),
    queryReplySettings(role.roleId),
  ])
  return { card, words, reply: reply.data }
}

test('who writes on two phones loses nothing of either', async () => {
  const story = await EditorStory.begin()
  const open = async () => {
    // The cache is shared by all tests: a second phone has none.
    RoleSettingCache.clear()
    const page = new RoleSettingNewVM(role)
    const close = page.start()
    await story.pass()
    return { ...page, page, close }
  }
  const [phone, tablet] = [await open(), await open()]
  const card = new IdsVM(role, () => {})
  const closeCard = card.start()
  await story.pass()

  tablet.identity.form.onWhoAmIChange('A sailor who is afraid of water.')
  tablet.words.onVoiceCorrectionChange('Sorrel')
  expect(await tablet.page.leaveGuard.mayLeave()).toBe(true)
  await tablet.reply.choose({ replyType: 1, bracketTts: 1 })

  phone.identity.onGenderPress(1)
  phone.words.onVoiceCorrectionChange('ember')
  expect(await phone.page.leaveGuard.mayLeave()).toBe(true)
  await phone.reply.choose({ replyType: 0 })

  card.form.onIdNameChange('Robin')
  await card.onSave()
  await story.pass()
  expect(await known()).toMatchObject({
    card: { nickName: 'Robin', cognition: 'A sailor who is afraid of water.', gender: 2 },
    words: { hotWords: ['Sorrel', 'ember'] },
    reply: { replySetting: 0, bracketTts: 1 },
  })
  expect(phone.identity.form.whoAmI).toBe('A sailor who is afraid of water.')
  for (const close of [phone.close, tablet.close, closeCard]) close()
})

test('half a sentence isn’t restored over what another phone has made of it', async () => {
  const story = await EditorStory.begin()
  onTestFinished(AppRestart.persistOnExit(UserCenter.drafts))
  onTestFinished(appEvents.on('APP_STATE_CHANGE', AppRestart.stateChanged))
  const open = async () => {
    RoleSettingCache.clear()
    const page = new RoleSettingNewVM(role)
    const close = page.start()
    await story.pass()
    return { page, form: page.identity.form, close }
  }
  const phone = await open()
  phone.form.onWhoAmIChange('I mend')
  appEvents.emit('APP_STATE_CHANGE', 'background')
  await story.pass()
  // The system ends the app.
  phone.close()
  UserCenter.drafts.clear()
  const tablet = await open()
  tablet.form.onWhoAmIChange(`${tablet.form.whoAmI} lamps.`)
  await tablet.page.leaveGuard.mayLeave()
  tablet.close()
  await UserCenter.setup()
  const again = await open()
  expect(again.form.whoAmI).toBe('I mend lamps.')
  again.close()
})

test('words written while known settings are loading again outlive the end of the app', async () => {
  const story = await EditorStory.begin()
  const open = async () => {
    const page = new RoleSettingNewVM(role)
    Object.assign(story, { close: page.start() })
    await story.pass(SECOND)
    return page
  }
  await story.act(open)
  story.close()
  story.sandbox.trouble.latency = MINUTE / 2
  const { identity, words } = await story.act(open)
  identity.form.onWhoAmIChange('I mend lamps.')
  words.onVoiceCorrectionChange('Sorrel')
  await story.restart()
  story.sandbox.trouble.latency = 0
  RoleSettingCache.clear()
  const again = await open()
  expect([again.identity.form.whoAmI, again.words.text]).toEqual(['I mend lamps.', 'Sorrel'])
  story.close()
})

test('a text that is still too long stays whole during a look at another app', async () => {
  const story = await EditorStory.begin()
  RoleSettingCache.clear()
  const { identity, words, start, leaveGuard } = new RoleSettingNewVM(role)
  onTestFinished(start())
  await story.pass()
  identity.setWriting(true)
  words.setWriting(true)
  const text = 'word '.repeat(180)
  const list = Array.from({ length: 60 }, (_, index) => `word${index}`).join('\n')
  identity.form.onWhoAmIChange(text)
  identity.form.onIdNameChange('Alexander')
  words.onVoiceCorrectionChange(list)
  await story.away(MINUTE)
  expect([identity.form.whoAmI, identity.form.idName, words.text]).toEqual([text, 'Alexander', list])
  const { card, words: saved } = await known()
  expect(card).toMatchObject({ nickName: 'Alexa', cognition: text.slice(0, 500) })
  expect(saved).toEqual({ hotWords: list.split('\n').slice(0, 30) })
  identity.form.onWhoAmIChange('A sailor')
  await leaveGuard.mayLeave()
  expect((await known()).card).toMatchObject({ cognition: 'A sailor' })
})

test('words that two phones have added are all saved, though the list becomes longer than one may type', async () => {
  const story = await EditorStory.begin()
  const open = async () => {
    RoleSettingCache.clear()
    const page = new RoleSettingNewVM(role)
    onTestFinished(page.start())
    await story.pass()
    return page
  }
  const phones = [await open(), await open()]
  const lists = ['lantern', 'harbour'].map(word =>
    Array.from({ length: 13 }, (_, index) => `${word}${index}`),
  )
  for (const [index, { words, leaveGuard }] of phones.entries()) {
    words.onVoiceCorrectionChange(lists[index]!.join('\n'))
    await leaveGuard.mayLeave()
  }
  expect((await known()).words).toEqual({ hotWords: lists.flat() })
})

test('a voice that has changed is told once, not at each return to the app', async () => {
  const story = await EditorStory.begin()
  RoleSettingCache.clear()
  const post = ApiClient.query
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, ...rest) => {
    const answer = await post(path, ...rest)
    if (path === '/api/user/queryReplySettings')
      Object.assign(Object(answer.data), { voicePreferenceInvalid: true })
    return answer as never
  })
  onTestFinished(new RoleSettingNewVM(role).start())
  await story.pass()
  for (const time of [MINUTE, MINUTE]) await story.away(time)
  expect(story.toasts).toEqual([expect.stringContaining('voice has changed')])
})

test('the intimacy that the server has told outlives a return while the servers are busy', async () => {
  const story = await EditorStory.begin()
  const page = new RoleSettingNewVM({ ...role, roleData: { likingDegree: { currentLevel: 0 } } })
  onTestFinished(page.start())
  await story.pass()
  story.sandbox.trouble.busy(true)
  await story.away(MINUTE)
  expect(page.likingDegree?.currentLevel).toBe(1)
})

test('a single request that is lost on a good line takes nothing else of the page along', async () => {
  const story = await EditorStory.begin()
  RoleSettingCache.clear()
  const post = ApiClient.query
  vi.spyOn(ApiClient, 'query').mockImplementation((path, ...rest) => {
    if (path !== '/api/user/queryReplySettings') return post(path, ...rest)
    return Promise.reject(new NoAnswer())
  })
  const page = new RoleSettingNewVM(role)
  const close = page.start()
  await story.pass()
  expect([page.identity.draft.isLoaded, page.words.draft.isLoaded]).toEqual([true, true])
  close()
})

test.each([{ code: 0, data: true }, { code: 200 }])(
  'a reply setting that was never read stays when the other one is chosen; the server confirms it with %o',
  async confirmation => {
    const saved: unknown[] = []
    vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params) => {
      if (path !== '/api/user/replySettings') return { code: 0, data: { replySetting: 1, bracketTts: 1 } }
      saved.push(params)
      return confirmation as never
    })
    const { reply } = new RoleSettingNewVM(role)
    // Already marked: 1 is the default, which the server has never confirmed.
    await reply.choose({ replyType: 1 })
    await reply.choose({ replyType: 0 })
    expect(saved).toMatchObject([
      { replySetting: 1, bracketTts: 1 },
      { replySetting: 0, bracketTts: 1 },
    ])
    expect([reply.replyType, reply.bracketTts]).toEqual([0, 1])
  },
)

test('a language that went back for want of an answer can be chosen again: the server may have the other one', async () => {
  vi.useFakeTimers()
  const sent: unknown[] = []
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params) => {
    if (path === '/api/user/replySettings') sent.push(params?.dialogueTextLanguage)
    if (sent.length === 1) throw new NoAnswer()
    return { code: 0 }
  })
  const { languages } = new RoleSettingNewVM(role)
  languages.text.setServerValue('en-US')
  for (const language of ['ja-JP', 'en-US', 'en-US']) {
    runInAction(() => Object.assign(languages, { choosing: 'text' }))
    void languages.onLanguageOptionPress(language)
    await vi.advanceTimersByTimeAsync(MINUTE)
  }
  expect(sent).toEqual(['ja-JP', 'en-US'])
})

test('a server that lags behind takes back neither a name nor a choice', async () => {
  const story = await EditorStory.begin()
  RoleSettingCache.clear()
  const page = new RoleSettingNewVM(role)
  onTestFinished(page.start())
  await story.pass()
  const { form, onIdentityBlur, onGenderPress } = page.identity
  onGenderPress(1)
  await story.pass()
  form.onIdNameChange('Robin')
  onIdentityBlur()
  await story.pass()
  story.sandbox.trouble.nextRequest('/api/badge/user/identityCard/query', 'older')
  onGenderPress(0)
  await page.reply.choose({ replyType: 0 })
  for (const bracketTts of [1, 0]) {
    story.sandbox.trouble.nextRequest('/api/user/queryReplySettings', 'older')
    await page.reply.choose({ bracketTts })
  }
  expect(await known()).toMatchObject({
    card: { nickName: 'Robin', gender: 1 },
    reply: { replySetting: 0, bracketTts: 0 },
  })
})

test('who leaves at once and comes back sees the choice that was still being saved, and the next choice keeps it', async () => {
  const story = await EditorStory.begin()
  RoleSettingCache.clear()
  const open = async () => {
    const page = new RoleSettingNewVM(role)
    const close = page.start()
    onTestFinished(close)
    await story.pass()
    return { page, close }
  }
  const first = await open()
  await story.pass(5 * SECOND)
  story.sandbox.trouble.latency = 2 * SECOND
  void first.page.reply.choose({ replyType: 0 })
  await story.pass(SECOND)
  first.close()
  const second = await open()
  await story.pass(MINUTE)
  expect(second.page.reply.replyType).toBe(0)
  void second.page.reply.choose({ replyType: 1 })
  await story.pass(SECOND)
  second.close()
  const third = await open()
  void third.page.reply.choose({ bracketTts: 1 })
  await story.pass(MINUTE)
  story.sandbox.trouble.latency = 0
  expect((await known()).reply).toMatchObject({ replySetting: 1, bracketTts: 1 })
})

test('choices that are on their way when somebody else signs in aren’t saved for them', async () => {
  const story = await EditorStory.begin()
  RoleSettingCache.clear()
  const page = new RoleSettingNewVM(role)
  const close = page.start()
  onTestFinished(close)
  await story.pass(5 * SECOND)
  const other = story.sandbox.welcome({ isGuest: false })
  story.sandbox.trouble.latency = 2 * SECOND
  // The first one is being saved, the last one waits for it.
  for (const replyType of [0, 1, 0]) {
    void page.reply.choose({ replyType })
    await story.pass(SECOND / 2)
  }
  close()
  UserCenter.logout()
  UserCenter.didLogin({ userId: other.id }, story.sandbox.records.startSession(other))
  await story.pass(MINUTE)
  story.sandbox.trouble.latency = 0
  const { data } = await queryReplySettings(role.roleId)
  expect(data).toMatchObject({ replySetting: 1 })
  expect(story.toasts).toEqual([])
})

test.each([
  ['the server has confirmed it, and another one is behind', SECOND, true],
  ['the server is still asked about it', 0, false],
])('a choice whose answer got lost is kept by the next one: %s', async (_case, later, isBehind) => {
  vi.useFakeTimers()
  let held = { replySetting: 1, bracketTts: 0 }
  let older: typeof held | undefined
  let isLost = false
  let delay = 0
  vi.spyOn(ApiClient, 'query').mockImplementation(async (path, params) => {
    if (path !== '/api/user/replySettings') {
      const data = older ?? held
      const answered = new Scope().pause(delay)
      delay = 0
      await answered
      return { code: 0, data: data as never }
    }
    const { replySetting, bracketTts } = params as typeof held
    held = { replySetting, bracketTts }
    if (!isLost) return { code: 0, data: true as never }
    isLost = false
    delay = SECOND / 2
    throw new NoAnswer()
  })
  const { reply } = new RoleSettingNewVM(role)
  void reply.choose({ replyType: 0 })
  await vi.advanceTimersByTimeAsync(SECOND)
  const before = held
  isLost = true
  void reply.choose({ bracketTts: 1 })
  await vi.advanceTimersByTimeAsync(later)
  if (isBehind) older = before
  void reply.choose({ replyType: 1 })
  await vi.advanceTimersByTimeAsync(5 * SECOND)
  expect(held).toEqual({ replySetting: 1, bracketTts: 1 })
})
