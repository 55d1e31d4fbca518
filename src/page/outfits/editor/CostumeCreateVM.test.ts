import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { MINUTE, SECOND } from '../../../core/time'
import { photoPicker } from '../../../native/pictures/photoPicker'
import { systemPicker } from '../../../native/pictures/systemPicker'
import { UserCenter } from '../../../services/account/UserCenter'
import { queryOutfits } from '../../../services/outfits/drawings'
import { ClothingTag, ClothTaskStatus, OperatorSource } from '../../../services/roles/RoleCreateEnums'
import { CostumeCreateVM } from './CostumeCreateVM'

/** Opens the outfit editor of a role with one outfit, for that outfit or a new one. */
async function dressing({ isNew = false } = {}) {
  const story = await EditorStory.begin()
  await story.open({ createMode: 'expert' })
  await story.editor.fullBody.upload(await story.picture('whole'))
  const work = story.user.works![0]!
  const outfit = Object.assign(work.outfits[0]!, { name: 'Apron', scene: 'At work' })
  const close = vi.fn()
  const { characterNo } = work
  const clothNo = isNew ? undefined : outfit.clothNo
  const page = new CostumeCreateVM({ characterNo, clothNo }, close)
  onTestFinished(page.start())
  page.appeared()
  await story.pass()
  return { story, work, outfit, page, close }
}

test.each([
  ['here', 'unanswered', MINUTE],
  ['here at once, while a server is behind', 'garbled', 100],
  ['after the app was ended', 'unanswered', MINUTE],
  ['after the app was ended before the answer came', 'slow', SECOND],
] as const)(
  'a new outfit whose first answer got lost is made once: pressed again %s',
  async (where, mishap, waited) => {
    const { story, work, page } = await dressing({ isNew: true })
    page.onNameChange('Coat')
    page.onScenesChange('In the rain')
    const { trouble } = story.sandbox
    trouble.habits = ['behind']
    trouble.nextRequest('/api/character/saveCharacterClothing', mishap)
    void page.saveFirst()
    await story.pass(waited)
    expect(page.isEditMode).toBe(false)
    UserCenter.drafts.captureOpenForms()
    const again = where.startsWith('here')
      ? page
      : new CostumeCreateVM({ characterNo: work.characterNo }, vi.fn())
    if (again !== page) onTestFinished(again.start())
    again.onNameChange('Raincoat')
    const made = again.saveFirst()
    await story.pass(5 * SECOND)
    expect(await made).toBe(true)
    expect(work.outfits.map(({ name }) => name)).toEqual(['Apron', 'Raincoat'])
  },
)

test('a picture for which the phone ended the app is drawn for no other outfit', async () => {
  const { work, page } = await dressing()
  const albumFor = async ({ drawings }: CostumeCreateVM) => {
    const open = vi
      .spyOn(systemPicker, 'openLibrary')
      .mockReset()
      .mockReturnValue(new Promise(() => {}))
    await drawings.prices.ensureLoaded()
    void drawings.onUpload('outfit')
    drawings.askForSource!('album')
    await vi.waitFor(() => expect(open).toHaveBeenCalled())
  }
  await albumFor(page)
  const waiting = { uri: 'file:///apron.jpg', width: 900, height: 1600 }
  vi.spyOn(systemPicker, 'takeWaiting').mockResolvedValueOnce(waiting)
  await albumFor(new CostumeCreateVM({ characterNo: work.characterNo, clothNo: 'coat' }, vi.fn()))
})

test('only a text that was changed here is written over what another phone has saved', async () => {
  const { work, outfit, page, close } = await dressing()
  Object.assign(outfit, { name: 'Blue apron', scene: 'At sea' })
  page.onScenesChange('At home')
  await page.onSubmit()
  expect(work.outfits[0]).toMatchObject({ scene: 'At sea' })
  page.alert.onAlertConfirm()
  await vi.waitFor(() => expect(close).toHaveBeenCalledTimes(1))
  expect(work.outfits[0]).toMatchObject({ name: 'Blue apron', scene: 'At home' })
})

test.each([
  ['a published one', OperatorSource.Edit, ClothingTag.None, false],
  ['a published one that was changed', OperatorSource.Edit, ClothingTag.Modified, false],
  ['a new one', OperatorSource.Edit, ClothingTag.New, true],
  ['one of a role that isn’t published', OperatorSource.Create, ClothingTag.None, true],
])('no outfit is deleted that a published role wears: %s', async (_case, operatorSource, tag, canBe) => {
  const { story, work, outfit } = await dressing()
  outfit.tag = tag
  const { characterNo } = work
  const page = new CostumeCreateVM({ characterNo, clothNo: outfit.clothNo, operatorSource }, vi.fn())
  onTestFinished(page.start())
  page.appeared()
  await story.pass()
  page.onDeleteCloth()
  expect(page.alert.isShown).toBe(canBe)
})

/** Opens an outfit's page once more after the phone has ended the app. */
async function startAgain(story: EditorStory, { characterNo, clothNo }: CostumeCreateVM) {
  UserCenter.drafts.captureOpenForms()
  const page = new CostumeCreateVM({ characterNo, clothNo }, vi.fn())
  onTestFinished(page.start())
  page.appeared()
  await story.pass()
  return page
}

test('what a drawing is to show waits for its writer, who sees it at once, with its picture', async () => {
  const { story, outfit, page } = await dressing()
  outfit.costumeDesign = { picture: 'apron.png', reference: 'apron.jpg', readyAt: 0 }
  page.appeared()
  await story.pass()
  page.drawings.onDescribe('outfit')
  page.drawings.write({ drawing: 'outfit', words: 'A green coat' })
  vi.spyOn(photoPicker, 'openLibrary').mockResolvedValue(await story.picture('coat'))
  page.drawings.onPickReference()
  page.drawings.askForSource!('album')
  await story.pass(SECOND)
  const { reference } = page.drawings
  const again = await startAgain(story, page)
  const { sheet, description } = again.drawings
  expect([sheet, description('outfit')]).toEqual([{ kind: 'describe', drawing: 'outfit' }, 'A green coat'])
  expect(reference?.key).toContain('coat')
  expect(again.drawings.reference).toEqual(reference)
})

test('words whose drawing was ordered as the app was left aren’t offered once more after the phone has ended it', async () => {
  const { story, outfit, page } = await dressing()
  const { drawings } = page
  await drawings.prices.ensureLoaded()
  drawings.onDescribe('outfit')
  // Out of sight no sheet moves, and none has closed.
  drawings.describing = { hide: () => {} }
  drawings.write({ drawing: 'outfit', words: 'A green coat' })
  void drawings.onGenerate('outfit', 'A green coat')
  await story.pass(5 * SECOND)
  expect(outfit.costumeDesign?.description).toBe('A green coat')
  const again = await startAgain(story, page)
  expect(again.drawings.sheet).toBeUndefined()
})

test('a picture that takes the place of a failed drawing shows at once, until its own drawing fails', async () => {
  const { story, outfit, page } = await dressing()
  const failed = { picture: '', readyAt: 0, isFailed: true }
  outfit.dialoguePortrait = failed
  page.appeared()
  await story.pass()
  page.drawings.takeUpload({ url: 'mine.jpg', key: 'mine' })
  expect(page.drawings.url('dialogue')).toBe('mine.jpg')
  // The answer is older than the order.
  page.appeared()
  await story.pass()
  expect(page.drawings.url('dialogue')).toBe('mine.jpg')
  outfit.dialoguePortrait = { ...failed, origin: '/storage/mine.jpg', readyAt: Date.now() + SECOND }
  page.appeared()
  await story.pass()
  expect(page.drawings.url('dialogue')).toBe('mine.jpg')
  await story.pass(3 * SECOND)
  expect(page.drawings.url('dialogue')).toBe('')
})

test.each(['answered', 'late'] as const)(
  'a portrait from words is ordered at once while one’s own picture is being drawn, and takes its place: %s',
  async fate => {
    const { story, outfit, page } = await dressing()
    const { drawings } = page
    outfit.dialoguePortrait = { picture: 'mine.png', readyAt: Date.now() + MINUTE }
    drawings.takeUpload({ url: 'mine.jpg', key: 'mine' })
    page.appeared()
    await story.pass()
    await drawings.onDrawing('dialogue')
    drawings.onDescribe('dialogue')
    await story.pass(2 * MINUTE)
    if (fate === 'late') story.sandbox.trouble.nextRequest('/api/character/generateCharacterClothing', fate)
    void drawings.onGenerate('dialogue', 'A blue coat')
    await story.pass(2 * MINUTE)
    page.appeared()
    await story.pass(5 * SECOND)
    expect(outfit.dialoguePortrait.description).toBe('A blue coat')
    expect(drawings.url('dialogue')).toContain(outfit.dialoguePortrait.picture)
  },
)

test('who waits for a drawing hears once that nobody can say how far it is, and again the next time', async () => {
  const { story, outfit, page } = await dressing()
  // The role editor below asks for its new outfit twice.
  await story.pass(5 * SECOND)
  outfit.costumeDesign = { picture: '', readyAt: Date.now() + MINUTE }
  page.pollDrawings()
  await story.pass()
  const refuse = () => story.sandbox.trouble.refuse('/api/character/queryCharacterClothList', 500, 'Busy')
  refuse()
  refuse()
  await story.pass(9 * SECOND)
  expect(story.toasts).toEqual(['Busy'])
  refuse()
  await story.pass(3 * SECOND)
  expect(story.toasts).toEqual(['Busy', 'Busy'])
})

test.each([
  ['keeps its address', ClothTaskStatus.Generated],
  ['has another address once it was drawn anew, whatever its name', ClothTaskStatus.Handling],
])('a drawing %s', async (_case, status) => {
  const { story, outfit, work } = await dressing()
  outfit.dialoguePortrait = { picture: 'apron.png', readyAt: 0 }
  const { characterNo } = work
  const [cloth] = await queryOutfits(characterNo)
  const { clothNo, dialoguePortrait } = cloth!
  const clothData = { ...cloth!, dialoguePortrait: { ...dialoguePortrait, status } }
  const page = new CostumeCreateVM({ characterNo, clothNo, clothData }, () => {})
  onTestFinished(page.start())
  page.appeared()
  await story.pass()
  const url = page.drawings.url('dialogue')
  expect(url).toContain('apron.png?')
  expect(url === dialoguePortrait!.compressionClothFileUrl).toBe(status === ClothTaskStatus.Generated)
})
