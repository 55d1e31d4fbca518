import { expect, test, vi } from 'vitest'
import type { Sandbox } from '../../../../sandbox/Sandbox'
import { cropPictures } from '../../../../sandbox/testing/cropPictures'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { begunRole, dressedRole, madeRole } from '../../../../sandbox/testing/madeRole'
import type { Work } from '../../../../sandbox/works/Work'
import { MINUTE, SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { storage } from '../../../native/files/storage'
import { Router } from '../../../navigation/Router'
import { UserCenter } from '../../../services/account/UserCenter'
import { ApiClient } from '../../../services/requests/ApiClient'
import { ClothingTag } from '../../../services/roles/RoleCreateEnums'
import { RemoteConfigCache } from '../../../services/saved/RemoteConfigCache'

async function fillQuickForm(story: EditorStory) {
  story.type('Name', 'Juniper')
  story.type('roleSetting', 'A quiet beekeeper by the sea. She owns three books.')
  await story.editor.voices.onVoice('voice')
  story.editor.voices.setSound(story.editor.voices.soundList[2]!)
}

async function takePortrait(story: EditorStory) {
  cropPictures()
  await story.editor.portrait.crop(await story.picture('bees'))
  await story.pass()
}

test('a picture, a name, a voice and a few words make a role that talks', async () => {
  const opened = vi.spyOn(Router, 'gotoPage').mockImplementation(() => {})
  const story = await EditorStory.begin({ pace: 1 })
  const { model, prices, publishing, portrait } = await story.open()
  expect([model.isQuickMode, prices.quickCost, prices.isQuickFirstCreate]).toEqual([true, 60, true])
  await publishing.publishQuickCharacter()
  expect(story.toasts).toEqual(['Name is missing'])
  await fillQuickForm(story)
  await publishing.publishQuickCharacter()
  expect(story.toasts.at(-1)).toBe('Please upload a dialogue portrait')
  await takePortrait(story)
  expect(portrait.quickDialogueClothingImageUrl).toContain('/storage/pictures/bees.jpg')
  expect(story.editor.answers.text('name')).toBe('Juniper')

  await publishing.publishQuickCharacter()
  expect(opened).toHaveBeenLastCalledWith('MyWorkPage', {}, story.editor.close)
  expect(story.user.diamonds).toBe(140)
  const { sandbox } = story
  expect(sandbox.cast.find(model.characterNo)).toBeUndefined()
  await story.pass(60_000)
  const role = sandbox.cast.find(model.characterNo)!
  expect(role).toMatchObject({ name: { en: 'Juniper' }, gender: 'female', voice: 'newcomer-deep' })
  expect(role.interests.map(({ topic }) => topic)).toEqual(expect.arrayContaining(['sea', 'books']))
  expect(role.lines.some(({ id }) => id === 'cool-hello')).toBe(true)

  // Only the first role had a discount.
  await story.open()
  expect([story.editor.prices.quickCost, story.editor.prices.isQuickFirstCreate]).toEqual([120, false])
})

test.each([
  ['quick', 'bees', 'bees'],
  ['quick', 'bees', 'hives'],
  ['expert', 'whole', 'whole'],
] as const)(
  'a picture that was just sent belongs to the role, though a server is behind: %s, %s, then %s',
  async (creationMode, first, last) => {
    cropPictures()
    const story = await EditorStory.begin()
    const { model, portrait, fullBody, drafts } = await story.open({ creationMode })
    story.sandbox.trouble.habits = ['behind']
    for (const name of new Set([first, last])) {
      const picture = await story.picture(name)
      const isSaved = (model.isQuickMode ? portrait.crop(picture) : fullBody.upload(picture)).then(
        drafts.onSave,
      )
      await story.pass(2 * SECOND)
      await isSaved
    }
    expect(new Set(story.toasts)).toEqual(new Set([t('identitySelect.toast.save_success')]))
    expect(portrait.quickDialogueClothingImage || model.fullBodyImageUrl).toContain(`pictures/${last}.jpg`)
  },
)

test('nobody reads that the role they have just begun is gone, though one of the servers is behind', async () => {
  const story = await EditorStory.begin()
  const { fullBody, outfits } = await story.open({ createMode: 'expert' })
  const { trouble } = story.sandbox
  trouble.latency = 100
  void fullBody.upload(await story.picture('whole'))
  // The first server is answering.
  await story.pass(250)
  trouble.refuse('/api/character/queryCharacterClothList', 404)
  await story.pass(5 * SECOND)
  expect([story.toasts, outfits.clothList.length]).toEqual([[], 1])
})

test.each([
  ['a finished one', 'Her name is Sorrel.'],
  ['one that failed', 'Her name is Sorrel. #unsafe'],
])('after %s a persona is written from new notes, though a server is behind', async (_case, earlier) => {
  const story = await EditorStory.begin({ pace: 1 })
  story.user.works = [begunRole('expert')]
  const { model, persona } = await story.open({ characterNo: story.user.works[0]!.characterNo })
  for (const notes of [earlier, 'Her name is Hazel.']) {
    persona.setText(notes)
    persona.onTextGenerate()
    await persona.onGenerateModalConfirm()
    await story.pass(MINUTE)
    story.sandbox.trouble.habits = ['behind']
  }
  expect([persona.state, model.answers.baseInfo_name]).toEqual(['idle', 'Hazel'])

  // One that is called off changes nothing, whether or not the server has the notes by then.
  for (const isBegun of [false, true]) {
    persona.setText('Her name is Iris.')
    const begun = persona.onGenerateModalConfirm()
    if (isBegun) await begun
    persona.onGenerateModalClose()
    await begun
    await story.pass(MINUTE)
  }
  expect([persona.state, model.answers.baseInfo_name]).toEqual(['idle', 'Hazel'])
})

test('what the servers refuse is named, marked and gone to', async () => {
  const story = await EditorStory.begin()
  await story.open()
  await fillQuickForm(story)
  await takePortrait(story)
  story.type('roleSetting', 'Keeps #unsafe bees.')
  await story.editor.publishing.publishQuickCharacter()
  const { overlays, model } = story.editor
  expect(overlays.open).toMatchObject({ kind: 'tip', title: 'Save failed' })
  expect(model.inputErrors).toEqual({ roleSetting: 'Content violation' })
  story.type('roleSetting', 'Keeps bees.')
  expect(model.inputErrors).toEqual({})

  story.user.diamonds = 10
  await story.editor.publishing.publishQuickCharacter()
  expect(story.editor.alert.shown?.message).toContain('Not enough diamonds')
  story.sandbox.trouble.refuse('/api/character/publishQuickCharacter', 30002, 'The price has changed.')
  await story.editor.publishing.publishQuickCharacter()
  expect(story.toasts.at(-1)).toBe('The price has changed.')
})

test('nobody loses words to one tap on "back"', async () => {
  const story = await EditorStory.begin()
  const { alert } = await story.open()
  await story.leave()
  expect(story.isOpen).toBe(false)

  await story.open()
  story.type('roleSetting', 'A long story.')
  void story.leave()
  expect(story.editor.alert.shown?.title).toBe('Leave without saving?')
  story.editor.alert.onAlertCancel()
  await story.pass()
  expect(story.isOpen).toBe(true)
  await takePortrait(story)
  const { characterNo } = story.editor.model
  // Text in the other mode counts as unsaved, too.
  await story.editor.steps.onToggleCreationMode()
  story.editor.model.answer('authorNote', 'Hello.')
  void story.leave()
  expect(story.editor.alert.shown?.title).toBe('Leave without saving?')
  story.editor.alert.onAlertConfirm()
  await story.pass()
  expect(story.isOpen).toBe(false)
  expect(alert.shown).toBeUndefined()

  await story.open({ characterNo })
  expect([story.editor.model.isQuickMode, story.editor.answers.text('roleSetting')]).toEqual([
    true,
    'A long story.',
  ])
})

test('a role whose drafts cannot be read is not written over', async () => {
  const story = await EditorStory.begin()
  await story.open()
  await takePortrait(story)
  const { characterNo } = story.editor.model
  story.sandbox.trouble.refuse('/api/character/queryQuickCharacterDraft', 500, 'Back at noon')
  const { model, load } = await story.open({ characterNo })
  expect(model).toMatchObject({ status: 'failed', reason: 'Back at noon' })
  await load()
  expect(model).toMatchObject({ status: 'ready', reason: '' })
})

test('who can’t be told of an earlier submission, since the phone can’t read it, may try again', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('quick')
  story.user.works = [role]
  const read = vi.spyOn(storage, 'getItem').mockRejectedValue(new Error('disk'))
  const { model, retry } = await story.open(role)
  read.mockRestore()
  const { status } = model
  retry()
  await story.pass()
  expect([status, model.status]).toEqual(['failed', 'ready'])
})

test('a draft opens with “next” ready to be pressed, and with voices that nobody waits for', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('expert')
  story.user.works = [role]
  story.sandbox.trouble.latency = 250
  const { model, steps, outfits, voices, overlays, appeared } = await story.open({
    characterNo: role.characterNo,
  })
  while (model.status === 'loading') await story.pass(10)
  // The page has come in, and asks for the outfits once more.
  appeared()
  await story.pass()
  expect([steps.canGoOn, outfits.isKnown]).toEqual([true, false])
  await story.pass(SECOND)
  expect([steps.canGoOn, outfits.isKnown]).toEqual([true, true])
  void voices.onVoice('voice')
  await story.pass()
  expect(overlays.open?.kind).toBe('voices')
})

test('who reaches the last step before the outfits are listed keeps the one chosen for the pictures', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('expert')
  role.outfits.push({ ...role.outfits[0]!, clothNo: '2', name: 'Coat' })
  story.user.works = [role]
  story.sandbox.trouble.refuse('/api/character/queryCharacterClothList', 500)
  const { steps, detailImages } = await story.open({ characterNo: role.characterNo })
  detailImages.setDetailImageCloth('2')
  steps.jumpTo(3)
  await story.pass(5 * SECOND)
  expect([detailImages.clothNo, story.editor.outfits.selectedClothIds]).toEqual(['2', ['1', '2']])
})

test('the first guide interrupts nobody who writes: it comes with the next role', async () => {
  const story = await EditorStory.begin()
  story.sandbox.remote.roleCreateAlertMessage = 'Here is how.'
  story.sandbox.trouble.latency = 2000
  const { overlays, alert } = await story.open()
  overlays.show({ kind: 'text', value: () => '', onChangeText() {} })
  await story.pass(5000)
  expect(alert.isShown).toBe(false)
  await story.open()
  await story.pass(5000)
  expect(story.editor.alert.shown?.message).toBe('Here is how.')
  // Cached for five minutes, also for the next test.
  RemoteConfigCache.primeCache({ roleCreateAlertMessage: '' })
})

/** Completes all four steps of the expert form, up to the publish button. */
async function fillExpertForm(story: EditorStory, outfit: string) {
  const { fullBody, steps, outfits, model, persona, detailImages, voices } = story.editor
  expect(steps.canGoOn).toBe(false)
  await fullBody.upload(await story.picture('whole'))
  expect(outfits.clothList).toHaveLength(1)
  await steps.onNext()
  expect(model.stepIndex).toBe(1)

  persona.setText('Her name is Sorrel, 31 years old. She mends lamps. She is lively.')
  persona.onTextGenerate()
  await persona.onGenerateModalConfirm()
  await story.pass(3000)
  expect([story.editor.overlays.open, story.editor.answers.text('baseInfo_name')]).toEqual([
    undefined,
    'Sorrel',
  ])
  // A second press during the save doesn't skip a step.
  await Promise.all([steps.onNext(), steps.onNext()])
  expect(model.stepIndex).toBe(2)
  await steps.onNext()
  expect(story.toasts.at(-1)).toBe('Voice is missing')
  await voices.onVoice('voice')
  voices.setSound(voices.soundList[1]!)
  await steps.onNext()
  await story.pass()

  expect([model.stepIndex, detailImages.clothTitle]).toEqual([3, outfit])
  story.type('authorNote', 'Ask about the lamp.')
  story.type('pricing', '050')
  expect(story.editor.answers.text('pricing')).toBe('50')
  for (const type of ['portrait', 'avatar'] as const) await detailImages.onConfirmGenerateDetailImage(type)
  await story.pass(3000)
}

test.each([
  ['and pays for outfits and films', false, 'First outfit', 90],
  ['also when the servers leave out what they may', true, 'Outfit1', 60],
])('an expert goes through four steps, %s', async (_case, isSparse, outfit, price) => {
  const story = await EditorStory.begin()
  if (isSparse) story.sandbox.trouble.habits = ['sparse']
  await story.open({ createMode: 'expert' })
  await fillExpertForm(story, outfit)
  const { steps, prices, model } = story.editor
  expect([story.user.diamonds, prices.createRoleCost]).toEqual([185, price])
  // A change from another phone.
  Object(story.user.works![0]!.expert!.steps.characterProfile).baseInfo.age = '32'
  await steps.onNext()
  expect([story.isOpen, story.user.diamonds]).toEqual([false, 185 - price])
  const role = story.sandbox.cast.find(model.characterNo)!
  expect(role).toMatchObject({ name: { en: 'Sorrel' }, age: '32' })
  expect(role.lines.some(({ id }) => id === 'lively-hello')).toBe(true)
})

test.each([
  ['is being made', 60_000],
  ['is out', 0],
])('a role that another phone has sent off, and that %s, isn’t paid again', async (_case, wait) => {
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const story = await EditorStory.begin({ pace: 1 })
  await story.open()
  await fillQuickForm(story)
  await takePortrait(story)
  const { out } = madeRole()
  story.user.works![0]!.out = { ...out!, readyAt: Date.now() + wait }
  await story.editor.publishing.publishQuickCharacter()
  expect([story.user.diamonds, story.isOpen]).toEqual([200, false])
})

test('a price that is changed and saved twice isn’t taken for one from another phone', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('expert')
  story.user.works = [role]
  const { drafts, overlays } = await story.edit(role)
  for (const price of ['12', '15']) {
    story.type('pricing', price)
    await drafts.onSave()
  }
  expect(overlays.open).toBeUndefined()
  expect(role.expert!.steps.publishSettings).toMatchObject({ pricing: 15 })
})

test('a role that another phone has sent off isn’t paid again though the server can’t say so', async () => {
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const story = await EditorStory.begin()
  // The first role has a price of its own.
  story.user.works = [madeRole()]
  const { drafts, model, publishing } = await story.open()
  await fillQuickForm(story)
  await takePortrait(story)
  await drafts.save()
  const other = await story.another().open({ characterNo: model.characterNo })
  await other.publishing.publishQuickCharacter()
  story.user.diamonds = 1000
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (url: string, request: RequestInit) =>
    url.endsWith(LIST) ? new Response('busy', { status: 503 }) : fetch(url, request),
  )
  await publishing.publishQuickCharacter()
  expect(story.user.diamonds).toBe(1000)
})

/** What happens between a submission without a response and its outcome. */
const MEANWHILE: [string, (story: EditorStory) => unknown][] = [
  ['waits', () => {}],
  [
    'leaves, and comes back',
    async story => {
      const { characterNo } = story.editor.model
      await story.leave()
      await story.open({ characterNo })
    },
  ],
  [
    'restarts the app',
    async story => {
      const { characterNo } = story.editor.model
      await story.restart()
      await story.open({ characterNo })
    },
  ],
]

test.each(
  MEANWHILE.flatMap(([who, act]) => [
    [who, 'arrives late', 'late', act] as const,
    [who, 'is lost', 'lost', act] as const,
  ]),
)(
  'nobody writes into a draft that a submission may still close: who %s while it %s',
  async (_who, _what, mishap, act) => {
    vi.spyOn(Router, 'gotoPage').mockImplementation((_name, _props, opened) => opened?.())
    const story = await EditorStory.begin()
    const { publishing, steps } = await story.open({ createMode: 'expert' })
    steps.onStep(1)
    story.type('baseInfo_nickname', 'Juni')
    await steps.onToggleCreationMode()
    await fillQuickForm(story)
    await takePortrait(story)
    story.sandbox.trouble.nextRequest('/api/character/publishQuickCharacter', mishap)
    void publishing.publishQuickCharacter()
    await story.pass(mishap === 'late' ? 31_000 : 12_000)
    await act(story)
    // The notice says it all.
    expect([story.editor.model.status, story.toasts]).toEqual(['sent', []])
    await story.pass(100_000)
    const [work] = story.user.works!
    if (mishap === 'late') return expect([story.isOpen, story.user.diamonds]).toEqual([false, 140])
    expect([story.isOpen, story.user.diamonds, work!.out]).toEqual([true, 200, undefined])
    expect(story.toasts).toEqual([t('roleCreate.alert.create_failed')])
    const { quick, expert } = story.editor.model.forms
    expect([quick.answers.name, expert.answers.baseInfo_nickname]).toEqual(['Juniper', 'Juni'])
    await story.editor.publishing.publishQuickCharacter()
    expect([story.isOpen, story.user.diamonds]).toEqual([false, 140])
  },
)

/** Edits a published role and changes its author's note. */
async function changesRole(authorNote: string) {
  const story = await EditorStory.begin()
  const role = dressedRole()
  role.out!.steps.publishSettings!.authorNote = 'Hello'
  story.user.works = [role]
  await story.edit(role)
  story.type('authorNote', authorNote)
  const publish = async () => {
    void story.editor.publishing.publishExpert()
    await story.pass(60_000)
  }
  return { story, role, publish, note: () => role.out!.steps.publishSettings!.authorNote }
}

test('who writes while another phone sends the role off finds their words at the next edit', async () => {
  const { story, role } = await changesRole('One')
  role.isClosed = true
  void story.leave()
  story.editor.alert.onAlertConfirm()
  await story.pass()
  expect([story.isOpen, story.toasts]).toEqual([false, [t('roleCreate.toast.sent_off_before')]])
  await story.edit(role)
  expect(story.editor.answers.text('authorNote')).toBe('One')
})

/** Another phone, which edits the same role, changes the author's note, perhaps the nickname, and publishes it. */
function publishElsewhere(role: Work, authorNote: string, nickname?: string) {
  const steps = structuredClone(role.expert!.steps)
  steps.publishSettings!.authorNote = authorNote
  if (nickname) Object(steps.characterProfile!.baseInfo).nickname = nickname
  Object.assign(role, { expert: { ...role.expert, steps }, out: { ...role.out, steps }, isClosed: true })
}

const LIST = '/api/character/getSelfCharacterList'

/** Nothing tells whether the role was submitted, however often the editor asks. */
function loseList({ trouble }: Sandbox) {
  for (let request = 0; request < 20; request++) trouble.nextRequest(LIST, 'lost')
}

test.each<[string, string | undefined, (story: EditorStory) => unknown]>([
  ['saves', undefined, ({ editor }) => editor.drafts.onSave()],
  ['saves a nickname', 'Sorry', ({ editor }) => editor.drafts.onSave()],
  ['writes a nickname and leaves', 'Sorry', () => {}],
  ['publishes a nickname', 'Sorry', ({ editor }) => editor.publishing.publishExpert()],
  [
    'publishes a nickname, which is lost,',
    'Sorry',
    ({ editor, sandbox }) => {
      sandbox.trouble.nextRequest('/api/character/updateCharacter', 'lost')
      return editor.publishing.publishExpert()
    },
  ],
])(
  'who %s after another phone has published the role keeps its newer words, and their own',
  async (_case, nickname, act) => {
    const { story, role } = await changesRole('Hello')
    publishElsewhere(role, 'Newer')
    if (nickname) story.editor.model.answer('baseInfo_nickname', nickname)
    void act(story)
    await story.pass(60_000)
    await leaveAndSave(story)
    const { answers } = (await story.edit(role)).model
    expect([answers.authorNote, answers.baseInfo_nickname]).toEqual(['Newer', nickname])
  },
)

/** Leaves the editor, and agrees to save if asked. */
async function leaveAndSave(story: EditorStory) {
  void story.leave()
  await story.pass()
  if (story.isOpen) story.editor.alert.onAlertConfirm()
  await story.pass(60_000)
  expect(story.isOpen).toBe(false)
}

/** The phone ends the app, and the user opens the role again. */
async function restart(story: EditorStory, role: Work) {
  await UserCenter.drafts.persist()
  story.close()
  UserCenter.drafts.clear()
  await UserCenter.setup()
  await story.edit(role)
}

test.each<[string, (story: EditorStory, role: Work) => unknown]>([
  ['leaves', () => {}],
  ['saves again', ({ editor }) => editor.drafts.onSave()],
  ['publishes', ({ editor }) => editor.publishing.publishExpert()],
  ['opens the role after a restart', restart],
])(
  'who saved while the list of roles couldn’t be had, and %s, keeps what another phone has saved since',
  async (_case, act) => {
    const { story, role } = await changesRole('Hello')
    story.editor.model.answer('baseInfo_nickname', 'Old')
    loseList(story.sandbox)
    void story.editor.drafts.onSave()
    await story.pass(60_000)
    Object(role.expert!.steps.characterProfile!.baseInfo).nickname = 'New'
    void act(story, role)
    await story.pass(60_000)
    if (story.isOpen) await leaveAndSave(story)
    await story.edit(role)
    expect(story.editor.model.answers.baseInfo_nickname).toBe('New')
  },
)

test.each<[string, (story: EditorStory) => unknown]>([
  ['the list of roles was slow', ({ sandbox }) => sandbox.trouble.nextRequest(LIST, 'slow')],
  ['the list of roles was late', ({ sandbox }) => sandbox.trouble.nextRequest(LIST, 'late')],
  ['the list of roles was lost', ({ sandbox }) => sandbox.trouble.nextRequest(LIST, 'lost')],
  ['the list of roles can’t be had', ({ sandbox }) => loseList(sandbox)],
])('who has saved is asked nothing when they leave, though %s', async (_case, prepare) => {
  const { story } = await changesRole('One')
  await prepare(story)
  void story.editor.drafts.onSave()
  await story.pass(60_000)
  void story.leave()
  await story.pass()
  expect(story.isOpen).toBe(false)
})

test.each([
  ['was lost, and another phone has published the role', 'lost', undefined, 'Sorry'],
  ['went through, and another phone has changed the nickname since', 'late', 'New', 'New'],
] as const)(
  'a nickname was published without an answer: if that %s, the next edit has the right one',
  async (_case, mishap, theirs, expected) => {
    const { story, role, publish } = await changesRole('Hello')
    story.editor.model.answer('baseInfo_nickname', 'Sorry')
    story.sandbox.trouble.nextRequest('/api/character/updateCharacter', mishap)
    await publish()
    publishElsewhere(role, 'Newer', theirs)
    await leaveAndSave(story)
    await story.edit(role)
    const { authorNote, baseInfo_nickname } = story.editor.model.answers
    expect([authorNote, baseInfo_nickname]).toEqual(['Newer', expected])
  },
)

test.each(['lost', 'unanswered'] as const)(
  'a draft is saved though the list of roles is %s',
  async mishap => {
    const { story, role } = await changesRole('One')
    story.sandbox.trouble.nextRequest(LIST, mishap)
    void story.editor.drafts.onSave()
    await story.pass(5000)
    expect([story.toasts, role.expert!.steps.publishSettings!.authorNote]).toEqual([
      [t('identitySelect.toast.save_success')],
      'One',
    ])
  },
)

test('a published role keeps the outfit whose changes were discarded', async () => {
  const { story, role, publish } = await changesRole('One')
  role.outfits.push({ ...role.outfits[0]!, clothNo: '2', tag: ClothingTag.Abandon })
  await story.edit(role)
  // Published outfits can't be left out.
  story.editor.outfits.onClothSelect('1')
  await publish()
  expect(role.outfits.map(({ clothNo }) => clothNo)).toEqual(['1', '2'])
})

test('an outfit that a server has lost sight of stops the publication, and stays the role’s', async () => {
  const { story, role, publish } = await changesRole('One')
  const [apron] = role.outfits
  role.outfits = [apron!, { ...apron!, clothNo: '2' }]
  const { outfits } = role
  await story.edit(role)
  role.outfits = [apron!]
  await publish()
  expect([story.isOpen, story.toasts]).toEqual([true, [t('roleCreate.toast.outfit_not_exist')]])
  role.outfits = outfits
  await publish()
  expect([story.isOpen, role.outfits.length]).toEqual([false, 2])
})

test('whoever leaves out the outfit of the public pictures can publish', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('expert')
  const [apron] = role.outfits
  const picture = apron!.dialoguePortrait
  role.outfits = [
    { ...apron!, portrait: picture, avatar: picture },
    { ...apron!, clothNo: '2' },
  ]
  story.user.works = [role]
  const { outfits, publishing, detailImages } = await story.edit(role)
  outfits.onClothSelect('1')
  expect(detailImages.clothNo).toBe('1')
  await publishing.publishExpert()
  expect([story.isOpen, role.outfits.map(({ clothNo }) => clothNo)]).toEqual([false, ['2']])
})

test('an outfit from another phone is paid only once its price has been seen', async () => {
  const story = await EditorStory.begin()
  const role = begunRole('expert')
  const apron = role.outfits[0]!
  apron.portrait = apron.avatar = apron.dialoguePortrait
  story.user.works = [role]
  const { publishing } = await story.edit(role)
  role.outfits = [apron, { ...apron, clothNo: '2', tag: ClothingTag.New }]
  await publishing.publishExpert()
  expect([story.isOpen, story.toasts]).toEqual([true, [t('common.text.price_arrived')]])
  await publishing.publishExpert()
  expect(story.isOpen).toBe(false)
})

test('an outfit that was open on its own page shows what was drawn there, also at the same address', async () => {
  const { story, role } = await changesRole('One')
  vi.spyOn(Router, 'gotoPage').mockReturnValue(undefined)
  const address = () => story.editor.outfits.clothList[0]!.dialoguePortrait!.clothFileUrl
  const before = address()
  await story.pass(1000)
  story.editor.appeared()
  await story.pass()
  expect(address()).toBe(before)
  story.editor.outfits.onEditCloth(story.editor.outfits.clothList[0]!)
  story.editor.appeared()
  await story.pass()
  expect([address() === before, role.outfits.length]).toEqual([false, 1])
})

test.each([
  ['went through', 'late', false],
  ['was lost', 'lost', true],
] as const)(
  'who left before the outcome of a change was known hears of it at the next edit only if it failed: it %s',
  async (_case, mishap, hasFailed) => {
    const { story, role } = await changesRole('One')
    story.sandbox.trouble.nextRequest('/api/character/updateCharacter', mishap)
    void story.editor.publishing.publishExpert()
    await story.pass(31_000)
    await story.leave()
    await story.pass(10_000)
    expect(role.isClosed).toBe(!hasFailed)
    const { model } = await story.edit(role)
    expect(model.status).toBe('sent')
    await story.pass(100_000)
    const told = hasFailed ? [t('roleCreate.alert.create_failed')] : []
    expect([model.status, model.answers.authorNote, story.toasts]).toEqual(['ready', 'One', told])
  },
)

test('a change whose answer got lost is on its way, and its editor closes', async () => {
  const { story, publish, note } = await changesRole('One')
  story.sandbox.trouble.nextRequest('/api/character/updateCharacter', 'garbled')
  await publish()
  expect([story.isOpen, story.toasts, note()]).toEqual([
    false,
    [t('roleCreate.toast.generating_role')],
    'One',
  ])
})

test('an outfit that was just made on its own page is listed, though a server is behind', async () => {
  const story = await EditorStory.begin()
  story.user.works = [begunRole('expert')]
  const [{ characterNo }] = story.user.works as [Work]
  const { outfits, appeared } = await story.open({ characterNo })
  story.sandbox.trouble.habits = ['behind']
  const params = { characterNo, clothingName: 'Coat', applicableScene: 'Walks' }
  await ApiClient.mutate('/api/character/saveCharacterClothing', params)
  appeared()
  await story.pass(MINUTE)
  expect(outfits.clothList.map(outfits.nameOf)).toContain('Coat')
})

test('a voice that was just made stays in the picker, though an older answer comes after it', async () => {
  const story = await EditorStory.begin()
  const { voices } = await story.open()
  const older = Promise.withResolvers<{ code: number; data: never }>()
  const answer = (...data: object[]) => ({ code: 0, data: data as never })
  vi.spyOn(ApiClient, 'query')
    .mockReturnValueOnce(older.promise)
    .mockResolvedValueOnce(answer({ ttsValue: 'mine' }))
  void voices.loadClones()
  await voices.loadClones()
  older.resolve(answer())
  await story.pass()
  expect(voices.cloneVoiceList).toHaveLength(1)
})
