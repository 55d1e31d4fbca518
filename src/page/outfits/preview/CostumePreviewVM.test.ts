import { expect, onTestFinished, test, vi } from 'vitest'
import { prices } from '../../../../sandbox/prices'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import * as cutter from '../../../../sandbox/works/cutOut'
import { photoPicker } from '../../../native/pictures/photoPicker'
import { UserCenter } from '../../../services/account/UserCenter'
import { operationPrices } from '../../../services/CharacterOperateConfig'
import { CostumePreviewVM } from './CostumePreviewVM'

/** Previews the user's own picture for an outfit. */
async function tryingOn(figure = Uint8Array.of(1), isPriceKnown = true) {
  const story = await EditorStory.begin({ pace: 1 })
  vi.spyOn(cutter, 'cutOut').mockReturnValue(figure)
  vi.spyOn(story.sandbox.storage, 'read').mockReturnValue(Uint8Array.of(1))
  await story.open({ createMode: 'expert' })
  await story.editor.fullBody.upload(await story.picture('whole'))
  const [work] = story.user.works!
  const [outfit] = work!.outfits
  const { path } = await story.picture('coat')
  const list = operationPrices()
  if (isPriceKnown) await list.load()
  const calls = { onUploaded: vi.fn(), onOptimized: vi.fn(), onRecrop: vi.fn(), close: vi.fn() }
  const preview = new CostumePreviewVM(
    {
      characterNo: work!.characterNo,
      clothNo: outfit!.clothNo,
      imageUrl: `file://${path}`,
      localImagePath: path,
      croppedImageSize: { originalW: 600, originalH: 900 },
      generateKey: 'generate_dialogue_art',
      prices: list,
      wasBoughtMeanwhile: async () => false,
      ...calls,
    },
    calls.close,
  )
  const end = preview.start()
  onTestFinished(end)
  await story.pass()
  return { story, preview, outfit: outfit!, end, ...calls }
}

test('a picture is the outfit’s only when the servers have accepted it, and what worked is not sent again', async () => {
  const { story, preview, outfit, onUploaded, close } = await tryingOn()
  await story.pass(9000)
  expect(preview.tryOn.status).toBe('success')
  preview.onResultImageLoad()
  story.sandbox.trouble.refuse('/api/character/generateCharacterClothing', 2046)
  await preview.onConfirm()
  expect([preview.alert.isShown, onUploaded.mock.calls, close.mock.calls]).toEqual([false, [], []])
  expect(story.toasts).toHaveLength(1)
  const { diamonds } = story.user
  story.sandbox.trouble.refuse('/api/character/uploadSelfCharacterPicture', 500)
  await preview.onConfirm()
  expect([onUploaded.mock.calls.length, close.mock.calls.length]).toEqual([1, 1])
  expect(story.user.diamonds).toBe(diamonds - 10)
  expect(outfit.dialoguePortrait?.cutout).toContain('try-on')
})

test('who leaves in the middle costs the servers nothing, and nobody is kept by servers that are away', async () => {
  const { story, preview, outfit, onRecrop, close } = await tryingOn()
  expect(outfit.tryOn).toBeDefined()
  const again = () => {
    preview.requestBack()
    preview.alert.onAlertConfirm()
    return story.pass()
  }
  story.sandbox.trouble.refuse('/api/character/cancelClothingPreviewTask', 500)
  await again()
  expect(close).not.toHaveBeenCalled()
  story.sandbox.trouble.refuse('/api/character/cancelClothingPreviewTask', 500)
  await again()
  expect([close.mock.calls.length, onRecrop.mock.calls.length]).toEqual([1, 1])
})

test.each<[string, string, number, (preview: CostumePreviewVM) => Promise<unknown>]>([
  ['who can’t leave', 'cancelClothingPreviewTask', 500, preview => preview.submitting(preview.finish)],
  [
    'who can’t pay for a picture as it is',
    'generateCharacterClothing',
    2046,
    preview => preview.skip(preview.skipPrice),
  ],
])('%s gets the preview after all', async (_case, path, code, leave) => {
  const { story, preview, close } = await tryingOn()
  story.sandbox.trouble.refuse(`/api/character/${path}`, code)
  await leave(preview)
  expect(close).not.toHaveBeenCalled()
  await story.pass(9000)
  expect(preview.tryOn.status).toBe('success')
})

test.each(['begins anew', 'can be left'])(
  'a preview that the servers have lost has failed, and %s',
  async then => {
    const { story, preview, onRecrop } = await tryingOn()
    for (const name of ['queryClothingPreview', 'cancelClothingPreviewTask'])
      story.sandbox.trouble.refuse(`/api/character/${name}`, 404)
    await story.pass(3000)
    expect(preview.hasFailed).toBe(true)
    if (then === 'can be left') {
      preview.requestBack()
      preview.alert.onAlertConfirm()
      await story.pass()
      return expect(onRecrop).toHaveBeenCalled()
    }
    preview.again()
    await story.pass(9000)
    expect(preview.tryOn.status).toBe('success')
  },
)

test('nothing is kept of a preview that came to nothing', async () => {
  const { story, preview } = await tryingOn(null!)
  expect(preview.tryOn.result.originImageUrl).toBeDefined()
  await story.pass(9000)
  expect([preview.hasFailed, preview.tryOn.result]).toEqual([true, {}])
})

test('a skipped preview takes the picture as it is', async () => {
  const { story, preview, outfit, close } = await tryingOn()
  await preview.skip(preview.skipPrice)
  expect(close).toHaveBeenCalled()
  expect(outfit.dialoguePortrait).toMatchObject({ picture: '/storage/pictures/coat.jpg', cutout: undefined })
  expect(outfit.tryOn).toBeUndefined()
  expect(story.toasts).toEqual([])
})

test.each([
  ['changed', true],
  ['come', false],
])('who skips the preview pays no price that has %s since the press', async (_how, isKnown) => {
  const { making } = prices
  onTestFinished(() => void Object.assign(prices, { making }))
  const { story, preview } = await tryingOn(undefined, isKnown)
  const { diamonds } = story.user
  preview.requestSkip()
  Object.assign(prices, { making: { ...making, generate_dialogue_art: 17 } })
  await preview.request.prices!.load()
  preview.alert.onAlertConfirm()
  await story.pass()
  expect([story.user.diamonds, preview.hasFailed]).toEqual([diamonds, false])
})

test('who takes the picture as it is, and can’t leave at once, pays once', async () => {
  const { story, preview, close } = await tryingOn()
  const { diamonds } = story.user
  story.sandbox.trouble.refuse('/api/character/cancelClothingPreviewTask', 500)
  await preview.skip(preview.skipPrice)
  expect([close.mock.calls.length, story.user.diamonds]).toEqual([0, diamonds - 10])
  await preview.skip(preview.skipPrice)
  expect([close.mock.calls.length, story.user.diamonds]).toEqual([1, diamonds - 10])
})

test('a portrait that was confirmed without an answer can be confirmed again, and is paid once', async () => {
  const { story, preview: first, outfit, end, onOptimized } = await tryingOn()
  end()
  const imageUrl = outfit.dialoguePortrait!.picture
  const { diamonds } = story.user
  const confirm = async () => {
    const close = vi.fn()
    const request = { ...first.request, imageUrl, localImagePath: undefined, sourceImageUrl: imageUrl }
    const preview = new CostumePreviewVM(request, close)
    const leave = preview.start()
    await story.pass(9000)
    preview.onResultImageLoad()
    void preview.onConfirm()
    await story.pass(60_000)
    leave()
    return [close.mock.calls.length, story.user.diamonds]
  }
  story.sandbox.trouble.nextRequest('/api/character/generateCharacterClothing', 'late')
  expect(await confirm()).toEqual([0, diamonds - 10])
  // The editor shows what the server has, no longer an earlier picture of the user's own.
  expect(onOptimized).toHaveBeenCalledTimes(1)
  expect(await confirm()).toEqual([1, diamonds - 10])
})

test.each([
  ['the picture that was just tried on', 'pictures/coat.jpg', 'success'],
  [
    'the same picture, named by its address in another size',
    'http://localhost:8080/storage/pictures/coat.jpg?x-oss-process=image',
    'success',
  ],
  ['another picture than the one tried on before', 'pictures/whole.jpg', 'loading'],
])('%s', async (_case, sourceImageUrl, status) => {
  const { story, preview: first, end } = await tryingOn()
  await story.pass(9000)
  end()
  const request = { ...first.request, imageUrl: 'shown', localImagePath: undefined, sourceImageUrl }
  const preview = new CostumePreviewVM(request, vi.fn())
  onTestFinished(preview.start())
  await story.pass()
  expect(preview.tryOn.status).toBe(status)
  await story.pass(9000)
  expect(sourceImageUrl).toContain(preview.tryOn.result.originImageObjectKey)
})

test('a better picture is drawn out of the one that is seen, once it is paid for', async () => {
  const { story, preview, outfit, onOptimized, close } = await tryingOn()
  await story.pass(9000)
  preview.onResultImageLoad()
  const { enhancement, alert } = preview
  await enhancement.open()
  const { diamonds } = story.user
  story.user.diamonds = 3
  await enhancement.generate('A blue coat')
  // The sheet with the typed text stays open below the alert.
  expect([alert.isShown, enhancement.isOpen, close.mock.calls]).toEqual([true, true, []])
  story.user.diamonds = diamonds
  await enhancement.generate('A blue coat')
  expect([onOptimized.mock.calls.length, close.mock.calls.length]).toEqual([1, 1])
  expect(story.user.diamonds).toBe(diamonds - 10)
  expect(outfit.dialoguePortrait).toMatchObject({
    description: 'A blue coat',
    reference: 'pictures/coat.jpg',
  })
})

test('words for a better picture wait for their writer after the phone has ended the app, until they are ordered', async () => {
  const { story, preview: first } = await tryingOn()
  const reopened = async () => {
    const preview = new CostumePreviewVM(first.request, vi.fn())
    onTestFinished(preview.start())
    await story.pass(9000)
    preview.onResultImageLoad()
    await preview.enhancement.open()
    return preview.enhancement
  }
  const sheet = await reopened()
  sheet.write('A blue coat')
  UserCenter.drafts.captureOpenForms()
  const again = await reopened()
  expect(again.written).toBe('A blue coat')
  await again.generate('A blue coat')
  sheet.closed()
  UserCenter.drafts.captureOpenForms()
  expect((await reopened()).written).toBeUndefined()
})

test('an album that a dialog has closed without a word can be opened again, and the sheet can be closed', async () => {
  const { story, preview } = await tryingOn()
  await story.pass(9000)
  preview.onResultImageLoad()
  const { enhancement } = preview
  await enhancement.open()
  const open = vi.spyOn(photoPicker, 'openLibrary').mockReturnValueOnce(new Promise(() => {}))
  void enhancement.pickReference()
  await story.pass(1000)
  open.mockResolvedValue(await story.picture('scarf'))
  await enhancement.pickReference()
  expect(enhancement.referenceUrl).toContain('scarf')
  preview.requestBack()
  expect(enhancement.isOpen).toBe(false)
})
