import { expect, onTestFinished, test, vi } from 'vitest'
import { prices } from '../../../../sandbox/prices'
import { cropPictures } from '../../../../sandbox/testing/cropPictures'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { begunRole, dressedRole } from '../../../../sandbox/testing/madeRole'
import { DAY } from '../../../core/time'
import { KeyedI18n, t } from '../../../i18n/KeyedI18n'
import { LanguageKey } from '../../../i18n/texts'
import * as copies from '../../../native/pictures/jpegCopy'
import { photoPicker } from '../../../native/pictures/photoPicker'
import { systemPicker } from '../../../native/pictures/systemPicker'
import { Router } from '../../../navigation/Router'
import type { Screens } from '../../../navigation/Screens'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { Refusal } from '../../../services/requests/ApiResponse'
import { FileTaskStatus, PublishStatus } from '../../../services/roles/RoleCreateEnums'
import { deleteWorks } from '../../../services/roles/works'

/** Begins with a user who has published a role. */
async function beginWithRole() {
  const story = await EditorStory.begin()
  const role = dressedRole()
  story.user.works = [role]
  return { story, role }
}

test('without a picture nothing is saved, and nobody reads that it was', async () => {
  const story = await EditorStory.begin()
  const { drafts } = await story.open({ createMode: 'expert' })
  await drafts.onSave()
  expect(story.toasts).toEqual(['Please upload a full body reference picture first'])
})

test('a persona that is written for somebody leaves how the role speaks as they chose it', async () => {
  const story = await EditorStory.begin()
  const { model, voices, persona, steps } = await story.open({ createMode: 'expert' })
  steps.onStep(1)
  await voices.onVoice('voice')
  voices.setSound(voices.soundList[1]!)
  const speech = () => {
    const { voice, dialogueVoiceLanguage, catchphrase } = model.forms.expert.answers
    return [voice, dialogueVoiceLanguage, catchphrase]
  }
  model.forms.expert.change({ catchphrase: 'Well, well.', baseInfo_age: '12' })
  const before = speech()
  const status = FileTaskStatus.Success
  // The dialogue style may be ready before the profile.
  expect(
    persona.applyPersona({ status, characterProfile: {}, dialogueStyle: { dialogueTone: '偏热情' } }),
  ).toBe(false)
  expect(model.forms.expert.answers).toMatchObject({ baseInfo_age: '12', dialogueTone: { value: '偏热情' } })
  expect(persona.applyPersona({ status, characterProfile: { baseInfo: { name: 'Sorrel' } } })).toBe(true)
  expect(model.forms.expert.answers).toMatchObject({ baseInfo_name: 'Sorrel', baseInfo_age: undefined })
  expect(speech()).toEqual(before)
})

test('a persona that is written for somebody leaves alone what its page doesn’t show', async () => {
  const story = await EditorStory.begin()
  const { model, persona, answers, steps } = await story.open({ createMode: 'expert' })
  const choose = (name: string, at: number) => answers.onRadioSel(name, story.field(name).options![at]!)
  choose('baseInfo_race', 1)
  steps.onStep(1)
  choose('creativeMode', 1)
  story.type('characterProfileCustom_roleSetting', 'A lighthouse keeper.')
  choose('creativeMode', 0)
  story.type('baseInfo_nickname', 'Sorry')
  const { baseInfo_race, characterProfileCustom_roleSetting } = model.forms.expert.answers
  persona.applyPersona({ status: FileTaskStatus.Success, characterProfile: { baseInfo: { name: 'Sorrel' } } })
  expect(model.forms.expert.answers).toMatchObject({
    baseInfo_race,
    characterProfileCustom_roleSetting,
    baseInfo_name: 'Sorrel',
    baseInfo_nickname: undefined,
  })
})

test('who leaves reads what is saved and what isn’t when only one mode has its picture', async () => {
  const story = await EditorStory.begin()
  const { model, fullBody, steps, alert } = await story.open()
  story.type('roleSetting', 'A long story.')
  await steps.onToggleCreationMode()
  await fullBody.upload(await story.picture('whole'))
  model.answer('authorNote', 'Hello.')
  void story.leave()
  const message = 'What you wrote in the mode without a picture can’t be saved. Everything else will be.'
  expect(alert.shown).toMatchObject({ title: 'Save and return', message })
  alert.onAlertConfirm()
  await story.pass()
  expect(story.user.works![0]!.expert!.steps.publishSettings).toMatchObject({ authorNote: 'Hello.' })
})

test('nobody loses their notes for a persona to one tap on "back", and no draft promises to keep them', async () => {
  const story = await EditorStory.begin()
  const { fullBody, persona, steps, alert } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  await steps.onNext()
  persona.setText('Her name is Sorrel. She mends lamps.')
  void story.leave()
  expect([story.isOpen, alert.shown?.title]).toEqual([true, 'Leave without saving?'])
  alert.onAlertCancel()

  // Everything but the notes is saved when the editor closes.
  story.type('baseInfo_name', 'Sorrel')
  await story.pass()
  void story.leave()
  expect(alert.shown).toMatchObject({ title: 'Save and return', message: expect.stringContaining('notes') })
  alert.onAlertCancel()

  // A persona written from the notes is saved like other answers.
  await persona.onGenerateModalConfirm()
  await story.pass(3000)
  await steps.onNext()
  await story.leave()
  expect(story.isOpen).toBe(false)
})

test.each([
  ['finds it again', ['me'], true],
  ['finds nothing of somebody else', ['another one'], false],
  ['finds nothing if somebody else was here first', ['another one', 'me'], false],
])('a session ends while a role is written; who signs in %s', async (_case, visitors, isFound) => {
  const story = await EditorStory.begin()
  const { persona, steps } = await story.open({ createMode: 'expert' })
  steps.onStep(1)
  story.type('baseInfo_name', 'Sorrel')
  persona.setText('She mends lamps.')
  UserCenter.logout({ isExpired: true })
  story.close()
  for (const visitor of visitors) {
    const person = visitor === 'me' ? story.user : story.sandbox.welcome({ isGuest: false })
    UserCenter.didLogin({ userId: person.id }, story.sandbox.records.startSession(person))
  }
  const find = async () => {
    const { model, persona, steps } = await story.open()
    return [model.creationMode, model.forms.expert.answers.baseInfo_name, persona.customText, steps.loss]
  }
  const nothing = ['quick', undefined, '', undefined]
  expect(await find()).toEqual(isFound ? ['expert', 'Sorrel', 'She mends lamps.', 'words'] : nothing)
  // Restored text isn't stored any longer.
  expect(await find()).toEqual(nothing)
})

test('words that waited take no place but their own in a draft that another phone has changed meanwhile', async () => {
  const story = await EditorStory.begin()
  const { model, fullBody, steps, drafts } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  await steps.onNext()
  story.type('baseInfo_nickname', 'Sorry')
  await drafts.save()
  story.type('baseInfo_name', 'Sorrel')
  UserCenter.logout({ isExpired: true })
  story.close()
  const { characterProfile } = story.user.works![0]!.expert!.steps
  Object(characterProfile!.baseInfo).nickname = 'Sunny'

  UserCenter.didLogin({ userId: story.user.id }, story.sandbox.records.startSession(story.user))
  const { expert } = (await story.open({ characterNo: model.characterNo })).model.forms
  expect(expert.answers).toMatchObject({ baseInfo_name: 'Sorrel', baseInfo_nickname: 'Sunny' })
  expect(expert.changes).toEqual({ baseInfo_name: 'Sorrel' })
})

test('words for a draft that another phone has published meanwhile are in no edit of the role', async () => {
  const story = await EditorStory.begin()
  await story.open()
  cropPictures()
  await story.editor.portrait.crop(await story.picture('bees'))
  story.type('roleSetting', 'A beekeeper who sings.')
  await story.restart()
  const [work] = story.user.works!
  Object.assign(work!, { out: dressedRole().out, isClosed: true })
  const { model } = await story.edit(work!)
  expect([model.isEdit, model.forms.quick.answers.roleSetting || '']).toEqual([true, ''])
})

test('who goes on writes nothing over what another phone has saved meanwhile', async () => {
  const story = await EditorStory.begin()
  const { model, fullBody, steps } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  await steps.onNext()
  story.type('baseInfo_age', '31')
  story.type('baseInfo_occupation', 'Mends lamps')
  story.type('baseInfo_name', 'Sorrel')
  await steps.onNext()
  const { steps: saved } = story.user.works![0]!.expert!
  Object(saved.characterProfile).worldView.background = 'A town by the sea'
  Object(saved.characterProfile).baseInfo.age = '32'

  steps.onPrevious()
  story.type('baseInfo_name', 'Sorrel Lamp')
  await steps.onNext()
  const profile = story.user.works![0]!.expert!.steps.characterProfile
  expect(profile).toMatchObject({
    baseInfo: { name: 'Sorrel Lamp', age: '32' },
    worldView: { background: 'A town by the sea' },
  })
  expect(model.forms.expert.answers.worldView_background).toBe('A town by the sea')
})

test('who saves again while a slow line still saves loses nothing', async () => {
  const story = await EditorStory.begin()
  const { fullBody, steps, drafts } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  await steps.onNext()
  story.sandbox.trouble.nextRequest('/api/character/getSelfCharacterDetail', 'slow')
  void drafts.save()
  await story.pass()
  story.type('baseInfo_name', 'Sorrel')
  void drafts.save()
  await story.pass(60_000)
  const { characterProfile } = story.user.works![0]!.expert!.steps
  expect([characterProfile!.baseInfo, story.editor.model.answers.baseInfo_name]).toMatchObject([
    { name: 'Sorrel' },
    'Sorrel',
  ])
})

test('who saves twice keeps their words though a server is behind, also if the draft had no languages', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('quick')
  role.quick!.answers = { name: 'Juniper', roleSetting: 'A beekeeper.', voice: 'calm' }
  story.user.works = [role]
  const { drafts, model } = await story.open({ characterNo: role.characterNo })
  story.sandbox.trouble.habits = ['behind']
  model.answer('dialogueTextLanguage', { label: '日本語', value: 'ja-JP' })
  story.type('roleSetting', 'A baker.')
  await drafts.save()
  await drafts.save()
  expect(role.quick!.answers).toMatchObject({ roleSetting: 'A baker.', dialogueVoiceLanguage: 'en-US' })
})

test('who edits a role of the short form and saves twice keeps their words though a server is behind', async () => {
  const { story, role } = await beginWithRole()
  role.out!.steps.publishSettings = { authorNote: 'Older' }
  const { model, drafts } = await story.edit(role)
  story.sandbox.trouble.habits = ['behind']
  // The short form doesn't ask for it.
  model.answer('personality_3', { label: 'Heart', value: '感性' })
  model.answer('authorNote', 'Words')
  await drafts.save()
  await drafts.save()
  expect(role.expert!.steps.publishSettings).toMatchObject({ authorNote: 'Words' })
})

test('a role opens again in the mode in which its maker left it', async () => {
  const story = await EditorStory.begin()
  const { model, fullBody, steps, alert } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  await steps.onToggleCreationMode()
  cropPictures()
  await story.editor.portrait.crop(await story.picture('bees'))
  void story.leave()
  expect(alert.shown?.title).toBe('Save and return')
  alert.onAlertConfirm()
  await story.pass()
  const { characterNo } = model
  expect([story.isOpen, (await story.open({ characterNo })).model.isQuickMode]).toEqual([false, true])
})

test('an answer that only the servers’ form asks for outlives a lost form', async () => {
  const story = await EditorStory.begin()
  KeyedI18n.setLang(LanguageKey.zhCN)
  story.sandbox.trouble.asksMore = true
  const { model, fullBody, drafts } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  story.editor.steps.onStep(2)
  const seasons = story.field('seasons')
  story.editor.answers.onCheckBox(seasons, seasons.options![1]!)
  await drafts.save()
  const { characterNo } = model
  story.sandbox.trouble.refuse('/api/character/appConfig', 500)
  const again = await story.open({ characterNo })
  expect(again.model.status).toBe('failed')
  await again.load()
  await again.drafts.save()
  expect(story.user.works![0]!.expert!.steps.dialogueStyle).toMatchObject({ seasons: ['winter'] })
})

test.each([
  ['form', 'appConfig', (data: unknown) => String(data).slice(0, -9)],
  ['draft', 'getSelfCharacterDetail', (data: unknown) => ({ ...Object(data), snapshot: '{"cut' })],
])('a %s that arrives damaged empties nothing', async (_case, name, damaged) => {
  const story = await EditorStory.begin()
  const { model, fullBody, drafts } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  model.answer('authorNote', 'Hello.')
  await drafts.save()
  const ask = ApiClient.query
  const asking = vi.spyOn(ApiClient, 'query').mockImplementation(async (path, ...more) => {
    const reply = await ask(path, ...more)
    return path.endsWith(name) ? { ...reply, data: damaged(reply.data) as never } : reply
  })
  const again = await story.open({ characterNo: model.characterNo })
  expect(again.model).toMatchObject({ status: 'failed', reason: expect.not.stringContaining('cut') })
  asking.mockRestore()
  await again.load()
  expect([again.model.status, again.model.answers.authorNote]).toEqual(['ready', 'Hello.'])
})

test('refused words that waited open the last step, which knows the role’s outfits and pictures', async () => {
  const story = await EditorStory.begin()
  const role = dressedRole()
  const { dialoguePortrait } = role.outfits[0]!
  Object.assign(role.outfits[0]!, { portrait: dialoguePortrait, avatar: dialoguePortrait })
  story.user.works = [role]
  await story.edit(role)
  story.type('authorNote', '#unsafe')
  UserCenter.logout({ isExpired: true })
  story.close()
  UserCenter.didLogin({ userId: story.user.id }, story.sandbox.records.startSession(story.user))
  const { characterNo } = role
  const { steps, model, outfits, detailImages } = await story.open({ characterNo })
  story.sandbox.trouble.latency = 1000
  void steps.onNext()
  await story.pass(3000)
  // As long as the pictures aren't known, nobody is asked to pay for new ones.
  expect([model.stepIndex, detailImages.fault]).toEqual([3, 'Loading...'])
  await story.pass(3000)
  expect([outfits.selectedClothIds, detailImages.fault]).toEqual([['1'], undefined])
})

test.each([
  ['quick', 'unanswered', '/api/character/uploadQuickCharacterFile'],
  ['quick', 'lost', '/api/character/uploadQuickCharacterFile'],
  ['expert', 'unanswered', '/api/character/uploadSelfCharacterPicture'],
] as const)(
  '%s: a first picture that was %s is sent again, and makes one role',
  async (createMode, mishap, path) => {
    const story = await EditorStory.begin()
    // An older draft without a name, which must keep its picture.
    const other = { ...dressedRole(), out: undefined, isClosed: false, expert: { steps: {} } }
    story.user.works = [other]
    const { portrait, fullBody, model } = await story.open({ createMode })
    cropPictures()
    const send = async (name: string) => {
      const picture = await story.picture(name)
      const sending = createMode === 'quick' ? portrait.crop(picture) : fullBody.upload(picture)
      const isSent = sending.then(
        () => true,
        () => false,
      )
      await story.pass(60_000)
      return isSent
    }
    story.sandbox.trouble.nextRequest(path, mishap)
    expect([await send('bees'), await send('boat')]).toEqual([false, true])
    expect(story.user.works.map(({ characterNo }) => characterNo)).toEqual([
      other.characterNo,
      model.characterNo,
    ])
  },
)

test.each(['quick', 'expert'] as const)(
  '%s: a picture that is sent again makes no role of somebody else who signs in meanwhile',
  async createMode => {
    const story = await EditorStory.begin()
    const { portrait, fullBody } = await story.open({ createMode })
    const { trouble, records } = story.sandbox
    cropPictures()
    const picture = await story.picture('bees')
    const send = () =>
      (createMode === 'quick' ? portrait.crop(picture) : fullBody.upload(picture)).catch(() => {})
    for (const path of ['uploadQuickCharacterFile', 'uploadSelfCharacterPicture'])
      trouble.refuse(`/api/character/${path}`, 500)
    await send()
    trouble.latency = 1000
    void send()
    await story.pass(500)
    UserCenter.logout()
    story.close()
    const other = story.sandbox.welcome({ isGuest: false })
    UserCenter.didLogin({ userId: other.id }, records.startSession(other))
    await story.pass(10_000)
    expect(other.works).toBeUndefined()
  },
)

test('new pictures can be ordered though the server refuses to tell of earlier ones', async () => {
  const { story, role } = await beginWithRole()
  story.sandbox.trouble.refuse('/api/character/queryCharacterClothImage', 10505)
  const { detailImages } = await story.edit(role)
  expect(detailImages.fault).toBe(t('roleCreate.toast.need_detail_first'))
})

test('what was sent without an answer and taken back doesn’t return', async () => {
  const story = await EditorStory.begin()
  const { drafts } = await story.open()
  cropPictures()
  await story.editor.portrait.crop(await story.picture('bees'))
  story.type('roleSetting', 'A secret')
  story.sandbox.trouble.nextRequest('/api/character/updateQuickCharacterDraft', 'unanswered')
  const saving = drafts.save().catch(() => 'nobody knows')
  await story.pass(60_000)
  const { quick } = story.user.works![0]!
  expect([await saving, quick!.answers!.roleSetting]).toEqual(['nobody knows', 'A secret'])
  story.type('roleSetting', '')
  Object(quick!.answers).name = 'Juniper'
  await drafts.save()
  expect(story.user.works![0]!.quick!.answers).toMatchObject({ roleSetting: '', name: 'Juniper' })
})

test('a form that cannot be had is asked for again, and only who reads Chinese gets the built-in one', async () => {
  const story = await EditorStory.begin()
  story.sandbox.trouble.refuse('/api/character/appConfig', 500)
  const { model, load } = await story.open()
  expect(model.status).toBe('failed')
  await load()
  expect(story.field('name').label).toBe('Name')

  KeyedI18n.setLang(LanguageKey.zhCN)
  story.sandbox.trouble.refuse('/api/character/appConfig', 500)
  await story.open()
  expect(story.field('name').label).toBe('名字')
})

test('who presses before the price could be loaded reads it, and pays with the next press', async () => {
  const story = await EditorStory.begin()
  for (const path of [
    '/api/character/queryCharacterOperateConfigList',
    '/api/user/characterCreate/queryQuickCreateFirstDiscountUsed',
  ])
    story.sandbox.trouble.refuse(path, 500)
  const { publishing, prices } = await story.open()
  await publishing.publishQuickCharacter()
  expect([prices.quickCost, story.toasts.at(-1)]).toEqual([60, t('common.text.price_arrived')])
})

test('who retries after the network was away finds the draft’s voice and the price, too', async () => {
  const story = await EditorStory.begin()
  const { voices, drafts, model } = await story.open()
  cropPictures()
  await story.editor.portrait.crop(await story.picture('bees'))
  voices.setSound(voices.soundList[1]!)
  await drafts.save()
  const { trouble } = story.sandbox
  trouble.busy(true)
  const again = await story.open({ characterNo: model.characterNo })
  trouble.busy(false)
  expect(again.model.status).toBe('failed')
  again.open()
  await story.pass()
  const { current, languageLabel } = again.voices
  expect([current?.title, languageLabel, again.prices.quickCost]).toEqual([
    voices.soundList[1]!.title,
    'English（en-US）',
    60,
  ])
})

test.each([
  ['The price has changed.', 30002],
  ['Too few diamonds.', 2046],
])('a discount that another phone has used up leaves the button: %s', async (message, code) => {
  const story = await EditorStory.begin()
  const { prices } = await story.open()
  const { isQuickFirstCreate, quickCost } = prices
  story.user.works = [{ out: { isQuick: true } } as never]
  const refusal = new Refusal({ code, message })
  await prices.spend({ name: 'role' }, { price: () => quickCost, send: () => Promise.reject(refusal) })
  await story.pass()
  expect([isQuickFirstCreate, quickCost, prices.isQuickFirstCreate, prices.quickCost]).toEqual([
    true,
    60,
    false,
    120,
  ])
})

test('a picture of one’s own for the role’s page costs what the sheet said, or nothing', async () => {
  const { making } = prices
  onTestFinished(() => void Object.assign(prices, { making }))
  const story = await EditorStory.begin()
  const { fullBody, outfits, detailImages, ...editor } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  detailImages.setDetailImageCloth(outfits.clothList[0]!.clothNo)
  cropPictures()
  vi.spyOn(photoPicker, 'openLibrary').mockResolvedValue(await story.picture('mine'))
  const { diamonds } = story.user
  await detailImages.onRegenerateDetailImage('portrait')
  Object.assign(prices, { making: { ...making, generate_portrait: 17 } })
  await editor.prices.load()
  for (const option of [1, 1]) story.pressOption(option)
  await story.pass()
  expect([diamonds - story.user.diamonds, story.toasts]).toEqual([
    0,
    ['The price has changed. Please look again.'],
  ])
})

test('a picture for which the phone ended the app goes to the role it was chosen for, and makes no second one', async () => {
  const story = await EditorStory.begin()
  const { fullBody } = await story.open({ createMode: 'expert' })
  await fullBody.upload(await story.picture('whole'))
  await fullBody.onDeleteImage()
  const open = vi.spyOn(systemPicker, 'openLibrary').mockReturnValue(new Promise(() => {}))
  fullBody.choose()
  story.pressOption(1)
  await story.pass()
  expect(open).toHaveBeenCalled()
  const picture = await story.picture('other')
  vi.spyOn(systemPicker, 'takeWaiting').mockResolvedValueOnce({ ...picture, uri: 'file:///other.jpg' })
  vi.spyOn(copies, 'jpegCopy').mockResolvedValue(picture)
  await story.open({ createMode: 'expert' })
  expect(story.user.works).toHaveLength(1)
  const { characterNo } = story.user.works![0]!
  const { model } = await story.open({ characterNo })
  expect(model.fullBodyImageUrl).toContain('other')
})

/** Completes the short form of a new role, or of one that has drafts of both forms. */
async function completesShortForm(last?: 'quick' | 'expert') {
  const story = await EditorStory.begin()
  const begun = { ...begunRole('expert'), ...begunRole('quick'), wasQuick: last === 'quick' }
  if (last) story.user.works = [begun]
  const editor = await story.open(last && { characterNo: begun.characterNo })
  if (last === 'expert') await editor.steps.onToggleCreationMode()
  story.type('name', 'Juniper')
  story.type('roleSetting', 'A beekeeper.')
  await editor.voices.onVoice('voice')
  editor.voices.setSound(editor.voices.soundList[2]!)
  if (!last) {
    cropPictures()
    await editor.portrait.crop(await story.picture('bees'))
  }
  return { story, role: story.user.works![0]!, ...editor }
}

test.each([
  ['new', 'at once'],
  ['new', 'after saving'],
  ['begun', 'at once'],
  ['begun', 'after saving'],
] as const)(
  '"create" in the short form opens a long one that was written elsewhere, and publishes once the user has left that: %s role, %s',
  async (kind, when) => {
    vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const { story, role } = await completesShortForm(kind === 'begun' ? 'quick' : undefined)
    const { characterNo } = role
    const tablet = await story.another().open({ characterNo, createMode: 'quick' })
    await tablet.steps.onToggleCreationMode()
    await tablet.fullBody.upload(await story.picture('whole'))
    tablet.model.answer('authorNote', 'An hour of words')
    await tablet.drafts.save()
    if (when !== 'at once') await story.editor.drafts.save()
    const { model, publishing, steps } = story.editor
    await publishing.publishQuickCharacter()
    expect([role.out, model.creationMode, model.answers.authorNote, story.toasts.at(-1)]).toEqual([
      undefined,
      'expert',
      'An hour of words',
      t('roleCreate.toast.continued_elsewhere'),
    ])
    await steps.onToggleCreationMode()
    await publishing.publishQuickCharacter()
    expect(role.out?.isQuick).toBe(true)
  },
)

test.each(['refused', 'lost'])(
  '"create" in the short form publishes it, though saving it was %s before',
  async mishap => {
    const { story, role, publishing, overlays } = await completesShortForm('expert')
    const path = '/api/character/updateQuickCharacterDraft'
    if (mishap === 'refused') story.sandbox.trouble.refuse(path, 20023)
    else story.sandbox.trouble.nextRequest(path, 'lost')
    for (const isPublished of [false, true]) {
      void publishing.publishQuickCharacter()
      await story.pass(60_000)
      overlays.close()
      expect([Boolean(role.out), story.toasts.includes(t('roleCreate.toast.generating_role'))]).toEqual([
        isPublished,
        isPublished,
      ])
    }
  },
)

test('who goes on in the long form stays there on return, though the server still names the short one', async () => {
  const { story, role, steps, drafts, model } = await completesShortForm('quick')
  Object.defineProperty(role, 'wasQuick', { get: () => true, set() {} })
  await steps.onToggleCreationMode()
  model.answer('authorNote', 'Hello')
  await drafts.save()
  await story.away(60_000)
  expect(model.creationMode).toBe('expert')
})

test.each([
  ['another phone adds one', ['Bees', 'Boats', 'Lamps'], ['Boats', 'Tea'], ['Boats', 'Lamps', 'Tea']],
  [
    'they are saved, and come back alike',
    ['Bees', 'Boats'],
    ['Boats', 'Bees', 'Boats'],
    ['Boats', 'Bees', 'Boats'],
  ],
])(
  'topics stay as they are written though their page is open while %s',
  async (_case, theirs, ours, merged) => {
    const story = await EditorStory.begin()
    const { model, answers, steps } = await story.open({ createMode: 'expert' })
    model.answer('hobbies', ['Bees', 'Boats'])
    const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    answers.onTopic({ key: 'hobbies', type: 'topic' })
    const page = opened.mock.lastCall![1] as Screens['CustomTopicPage']
    model.answer('hobbies', theirs)
    // The editor may open the other form meanwhile.
    steps.switchMode('quick')
    page.saveCallback!(ours)
    expect(model.forms.expert.answers.hobbies).toEqual(merged)
  },
)

test.each([
  ['', {}],
  [', also if the voice had no language', { dialogueStyle: { voice: 'calm' } }],
])(
  'words that waited on this phone don’t replace newer ones from another phone without a word%s',
  async (_case, saved) => {
    const story = await EditorStory.begin()
    const role = begunRole('expert')
    role.expert!.steps = saved
    story.user.works = [role]
    const { model } = await story.edit(role)
    model.answer('authorNote', 'phone')
    await story.restart()
    const { steps } = role.expert!
    const note = () => role.expert!.steps.publishSettings
    role.expert = {
      ...role.expert!,
      steps: { ...steps, publishSettings: { ...note(), authorNote: 'tablet' } },
    }
    const { drafts, alert } = await story.edit(role)
    await drafts.onSave()
    expect(note()).toMatchObject({ authorNote: 'tablet' })
    alert.onAlertConfirm()
    await story.pass()
    expect(note()).toMatchObject({ authorNote: 'phone' })
  },
)

test('words from another phone aren’t replaced unasked while nobody knows whether the role was submitted', async () => {
  const { story, role } = await beginWithRole()
  const { model, drafts, alert } = await story.edit(role)
  model.answer('authorNote', 'phone, earlier')
  story.sandbox.trouble.nextRequest('/api/character/getSelfCharacterList', 'lost')
  void drafts.save()
  await story.pass(15_000)
  model.answer('authorNote', 'phone')
  const tablet = await story.another().edit(role)
  tablet.model.answer('authorNote', 'tablet')
  await tablet.drafts.save()
  await drafts.onSave()
  expect([role.expert!.steps.publishSettings, alert.shown?.title]).toMatchObject([
    { authorNote: 'tablet' },
    t('common.title.replace_other'),
  ])
})

test.each(['phone', 'tablet'])(
  'both forms were changed on two phones: one question, the %s’s words stay',
  async chosen => {
    const story = await EditorStory.begin()
    const role = { ...begunRole('expert'), ...begunRole('quick') }
    story.user.works = [role]
    const write = async (phone: EditorStory, name: string) => {
      const { model, drafts } = await phone.open({ characterNo: role.characterNo })
      model.forms.quick.change({ roleSetting: name })
      model.forms.expert.change({ authorNote: name })
      return drafts
    }
    await write(story, 'phone')
    const tablet = await write(story.another(), 'tablet')
    await tablet.save('expert')
    await tablet.save('quick')
    const { alert, model } = story.editor
    void story.leave()
    alert.onAlertConfirm()
    await story.pass()
    alert[chosen === 'phone' ? 'onAlertConfirm' : 'onAlertCancel']()
    await story.pass()
    const { quick, expert } = model.forms
    expect([story.isOpen, quick.serverAnswers.roleSetting, expert.serverAnswers.authorNote]).toEqual([
      false,
      chosen,
      chosen,
    ])
  },
)

test.each([
  ['quick', 'phone'],
  ['quick', 'tablet'],
  ['expert', 'phone'],
  ['expert', 'tablet'],
] as const)(
  '"create" publishes no words from another phone unseen: %s form, the %s’s stay',
  async (mode, chosen) => {
    vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
    const story = await EditorStory.begin()
    const role = mode === 'quick' ? begunRole('quick') : dressedRole()
    story.user.works = [role]
    const key = mode === 'quick' ? 'name' : 'authorNote'
    const [here, there] = [await story.edit(role), await story.another().edit(role)]
    if (mode === 'quick') {
      await here.voices.onVoice('voice')
      here.voices.setSound(here.voices.soundList[2]!)
      story.type('roleSetting', 'A beekeeper.')
    }
    here.model.answer(key, 'phone')
    there.model.answer(key, 'tablet')
    await there.drafts.save()
    const publish = mode === 'quick' ? here.publishing.publishQuickCharacter : here.publishing.publishExpert
    const published = () => JSON.stringify(role.out?.steps ?? '').match(/phone|tablet/)?.[0]
    await publish()
    expect([published(), here.alert.shown?.message]).toEqual([undefined, t('common.text.other_version')])
    here.alert[chosen === 'phone' ? 'onAlertConfirm' : 'onAlertCancel']()
    await story.pass(60_000)
    // The other phone may have changed the price, too.
    expect([published(), here.model.answers[key]]).toEqual([undefined, chosen])
    expect(story.toasts.at(-1)).toBe(t('identitySelect.toast.save_success'))
    await publish()
    await story.pass(60_000)
    expect(published()).toBe(chosen)
  },
)

test.each<['expert' | 'quick', string, object, object]>([
  ['expert', 'a name', { name: 'Juni' }, { baseInfo_name: 'Sorrel' }],
  ['quick', 'a price', { name: 'Sorrel' }, { pricing: '20' }],
])(
  'what was only tried in the other form changes no published role: %s form, %s',
  async (mode, _tried, quick, expert) => {
    vi.spyOn(Router, 'gotoPage').mockImplementation((_name, _props, opened) => opened?.())
    const story = await EditorStory.begin()
    const role = { ...begunRole('expert'), ...begunRole('quick') }
    const [outfit] = role.outfits
    const { dialoguePortrait } = outfit!
    Object.assign(outfit!, { portrait: dialoguePortrait, avatar: dialoguePortrait })
    story.user.works = [role]
    const { model, drafts, steps, voices, publishing } = await story.edit(role)
    await voices.onVoice('voice')
    voices.setSound(voices.soundList[2]!)
    model.forms.quick.change({ roleSetting: 'A beekeeper.', ...quick })
    model.forms.expert.change(expert)
    await drafts.save('expert')
    await drafts.save('quick')
    if (mode === 'expert') {
      steps.switchMode('expert')
      steps.jumpTo(3)
      await story.pass()
    }
    await (mode === 'quick' ? publishing.publishQuickCharacter() : publishing.publishExpert())
    const published = structuredClone(role.out?.steps)
    expect([story.isOpen, JSON.stringify(published)]).toEqual([false, expect.stringContaining('Sorrel')])

    await story.pass(3 * DAY)
    const later = await story.edit(role)
    later.model.answer('authorNote', 'Hello')
    await later.publishing.publishExpert()
    expect(role.out!.steps).toMatchObject({
      characterProfile: published!.characterProfile,
      publishSettings: { authorNote: 'Hello', pricing: published!.publishSettings!.pricing },
    })
  },
)

test('no preview opens over the question which version stays', async () => {
  const opened = vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const { story, role } = await beginWithRole()
  const [here, there] = [await story.edit(role), await story.another().edit(role)]
  here.model.answer('authorNote', 'phone')
  there.model.answer('authorNote', 'tablet')
  await there.drafts.save()
  await story.pass(5000)
  void here.detailImages.onPreviewDetailPage()
  await story.pass(5000)
  expect([here.alert.shown?.message, opened.mock.calls]).toEqual([t('common.text.other_version'), []])
})

test('who reads that something is missing finds what another phone has filled in since', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('quick')
  story.user.works = [role]
  const [here, there] = [await story.edit(role), await story.another().edit(role)]
  const { voices } = there
  await voices.onVoice('voice')
  voices.setSound(voices.soundList[2]!)
  await there.drafts.save()
  await story.pass(60_000)
  expect(here.model.answers.voice).toBeFalsy()
  void here.publishing.publishQuickCharacter()
  await story.pass(6000)
  expect(here.model.answers.voice).toBe(there.model.answers.voice)
})

test('"create" opens a long form without a picture once, also if both phones wrote the same answer there', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('quick')
  story.user.works = [role]
  const { alert, steps, drafts, model } = await story.edit(role)
  await steps.onToggleCreationMode()
  model.answer('authorNote', 'phone')
  await steps.onToggleCreationMode()
  await drafts.save()
  const tablet = await story.another().edit(role)
  await tablet.steps.onToggleCreationMode()
  await tablet.fullBody.upload(await story.picture('whole'))
  tablet.model.answer('authorNote', 'tablet')
  await tablet.drafts.save()
  await tablet.fullBody.onDeleteImage()
  expect(await drafts.switchIfEditedElsewhere('expert')).toBe(true)
  await steps.onToggleCreationMode()
  expect(alert.shown?.message).toBe(t('common.text.other_version'))
  alert.onAlertConfirm()
  await story.pass()
  expect([model.creationMode, await drafts.switchIfEditedElsewhere('expert')]).toEqual(['quick', false])
})

test.each(['expert', 'quick'] as const)(
  '"create" in the %s form asks for nothing if another phone has sent the role off, and closes the editor',
  async mode => {
    const story = await EditorStory.begin()
    const drafts = { ...begunRole('expert'), ...begunRole('quick') }
    const [outfit] = drafts.outfits
    const { dialoguePortrait } = outfit!
    Object.assign(outfit!, { portrait: dialoguePortrait, avatar: dialoguePortrait })
    const role = { ...drafts, wasQuick: mode === 'quick' }
    story.user.works = [role]
    const { model, voices, publishing, alert } = await story.edit(role)
    if (mode === 'quick') {
      story.type('roleSetting', 'A beekeeper.')
      await voices.onVoice('voice')
      voices.setSound(voices.soundList[2]!)
    } else model.answer('authorNote', 'phone')
    role.wasQuick = false
    const tablet = await story.another().edit(role)
    tablet.model.answer('authorNote', 'tablet')
    await tablet.publishing.publishExpert()
    expect(role.isClosed).toBe(true)
    await (mode === 'quick' ? publishing.publishQuickCharacter() : publishing.publishExpert())
    expect([story.isOpen, alert.shown, story.toasts.at(-1)]).toEqual([
      false,
      undefined,
      t('roleCreate.toast.sent_off_already'),
    ])
  },
)

test('after a submission and two saves without a response nobody is asked about their own older words', async () => {
  const { story, role } = await beginWithRole()
  const { model, drafts, publishing, alert } = await story.edit(role)
  const note = (authorNote: string, path: string, mishap: 'late' | 'lost') => {
    model.answer('authorNote', authorNote)
    story.sandbox.trouble.nextRequest(`/api/character/${path}`, mishap)
  }
  note('first', 'updateCharacter', 'lost')
  void publishing.publishExpert()
  await story.pass(60_000)
  note('second', 'updateCharacterDraft', 'late')
  void drafts.onSave()
  await story.pass(31_000)
  note('third', 'updateCharacterDraft', 'lost')
  void drafts.onSave()
  await story.pass(60_000)
  expect(role.expert!.steps.publishSettings).toMatchObject({ authorNote: 'second' })
  model.answer('authorNote', 'last')
  await drafts.onSave()
  expect([alert.shown, role.expert!.steps.publishSettings]).toMatchObject([undefined, { authorNote: 'last' }])
})

test('a text that another phone has emptied doesn’t come back after a save without a response', async () => {
  const { story, role } = await beginWithRole()
  const { model, drafts } = await story.edit(role)
  model.answer('authorNote', 'phone')
  story.sandbox.trouble.nextRequest('/api/character/updateCharacterDraft', 'garbled')
  await drafts.onSave()
  // On return the words turn out to be saved.
  await story.away(10_000)
  await story.leave()
  const tablet = await story.another().edit(role)
  tablet.model.answer('authorNote', '')
  await tablet.drafts.onSave()
  expect((await story.edit(role)).model.answers.authorNote || '').toBe('')
})

test('words of a "create" that never arrived outlive a return to the app and its end', async () => {
  const { story, role } = await beginWithRole()
  const { model, publishing } = await story.edit(role)
  model.answer('authorNote', 'phone')
  story.sandbox.trouble.nextRequest('/api/character/updateCharacter', 'lost')
  void publishing.publishExpert()
  await story.pass(60_000)
  await story.away(240_000)
  await story.pass(1000)
  await story.restart()
  expect((await story.edit(role)).model.answers.authorNote).toBe('phone')
})

test('a price whose "create" went through without a response is no change in the next edit', async () => {
  const { story, role } = await beginWithRole()
  const { publishing } = await story.edit(role)
  story.type('pricing', '20')
  story.sandbox.trouble.nextRequest('/api/character/updateCharacter', 'late')
  void publishing.publishExpert()
  await story.pass(31_000)
  await story.leave()
  await story.pass(10_000)
  const { model } = await story.edit(role)
  await story.pass(100_000)
  expect([model.status, model.forms.expert.changes, story.toasts]).toEqual(['ready', undefined, []])
})

test('words for an edit are deleted with its draft', async () => {
  const { story, role } = await beginWithRole()
  const { model } = await story.edit(role)
  model.answer('authorNote', 'phone')
  await story.restart()
  await deleteWorks([{ characterNo: role.characterNo, publishStatus: PublishStatus.Draft }])
  expect((await story.edit(role)).model.answers.authorNote || '').toBe('')
})

test('words that the user has chosen over another phone’s are in the next edit after a lost "create"', async () => {
  const { story, role } = await beginWithRole()
  const { model, drafts, publishing, alert } = await story.edit(role)
  const lose = (name: string) => story.sandbox.trouble.nextRequest(`/api/character/${name}`, 'lost')
  model.answer('authorNote', 'phone')
  lose('updateCharacterDraft')
  void drafts.onSave()
  await story.pass(40_000)
  const tablet = await story.another().edit(role)
  tablet.model.answer('authorNote', 'tablet')
  await tablet.drafts.onSave()
  // Asks which version stays.
  void drafts.onSave()
  await story.pass(10_000)
  lose('updateCharacterDraft')
  alert.onAlertConfirm()
  await story.pass(40_000)
  lose('updateCharacter')
  void publishing.publishExpert()
  await story.pass(40_000)
  await story.restart()
  expect((await story.edit(role)).model.answers.authorNote).toBe('phone')
})
