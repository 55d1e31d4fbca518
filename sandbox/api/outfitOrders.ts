import { sameId } from '../../src/core/ids'
import { credit } from '../Ledger'
import { lookOf } from '../lookOf'
import { cutOut } from '../works/cutOut'
import type { Drawing, PictureSize, TryOn, WorkOutfit } from '../works/Work'
import { drawnIn } from '../works/wardrobe'
import { due, isReady, moderate, newOutfit, stored, workOf } from '../works/works'
import { badRequest, type Call, fromReplica, Refusal, type Routes } from './Call'
import { outfitOf, payDrawing } from './workOutfits'

const NEW = 1
const MODIFIED = 2
const EDITED = 3

const sizeOf = ({ body }: Call) => (body.location as { size?: PictureSize } | undefined)?.size

/** Marks an outfit of a published role as modified: publishing it again costs diamonds. */
function touch(call: Call, outfit: WorkOutfit) {
  const work = workOf(call)
  work.changedAt = Date.now()
  if (work.source === EDITED && outfit.tag !== NEW) outfit.tag = MODIFIED
}

/** Returns the drawing that was ordered: the uploaded picture itself, or one from the wardrobe. */
function ordered(call: Call, outfit: WorkOutfit): Drawing {
  const work = workOf(call)
  const key = call.optional('picPath')
  if (call.number('createType') === 1) {
    // Without an upload, the user has confirmed the current drawing.
    const before = outfit.dialoguePortrait
    const picture = call.sandbox.storage.has(key) ? stored(key) : before?.picture
    if (!picture) throw badRequest('picPath names no uploaded picture')
    const cutout = call.optional('transparentImageObjectKey')
    return {
      ...due(call, picture),
      origin: picture,
      cutout: cutout ? stored(cutout) : undefined,
      size: sizeOf(call),
    }
  }
  const description = call.optional('garmentPrompt') || call.optional('clothingDesc')
  const reference = call.optional('userDefinePicPath')
  // A portrait can be drawn from the outfit alone, if a facial expression is given.
  if (!description && !reference && !call.optional('dialogueExpression'))
    throw badRequest('there is neither clothingDesc nor userDefinePicPath')
  // Enhancing a drawing keeps its clothes, unless the prompt names others.
  const before = call.body.prefixMode ? (outfit.dialoguePortrait?.description ?? '') : ''
  const seen = call.sandbox.storage.read(reference)
  const picture = drawnIn(work, [description, before], work.outfits.indexOf(outfit), seen && lookOf(seen))
  // For demonstrations: such a drawing fails.
  return { ...due(call, picture), description, reference, isFailed: description.includes('#unsafe') }
}

/** Stores a picture for download and returns its key. */
function keep({ sandbox }: Call, bytes: Uint8Array, type: string): string {
  const key = `try-on/${sandbox.records.nextId()}.${type}`
  sandbox.storage.write(key, bytes)
  return key
}

/** Cuts the figure out of a picture, which is named by its key or URL. */
async function tryOn(call: Call, source: string): Promise<TryOn> {
  const { sandbox, view } = call
  const [, isStored, name = source] = /^https?:\/\/[^/]+\/(storage\/|media\/)([^?]+)/.exec(source) ?? []
  const taskId = sandbox.records.nextId()
  if (isStored === 'media/') {
    // The world's own figures are cut out already, so there is nothing to wait for.
    const figure = sandbox.cast.files.read(name)
    if (!figure) throw badRequest('sourceImageUrl names no picture')
    const key = keep(call, figure, 'webp')
    return { taskId, readyAt: Date.now(), origin: key, cutout: key }
  }
  const picture = await sandbox.darkroom.read(name)
  if (!picture) throw badRequest(`sourceImageUrl names no picture on ${view.origin}`)
  const { originalW: width, originalH: height } = sizeOf(call) ?? { originalW: 3, originalH: 4 }
  const figure = cutOut(picture, { width, height })
  const { readyAt } = due(call, '')
  return { taskId, readyAt, origin: name, cutout: figure && keep(call, figure, 'png') }
}

function tryOnState({ view }: Call, { taskId, origin, cutout, ...task }: TryOn) {
  const address = (key: string) => view.origin + stored(key)
  const source = { taskId, originImageUrl: address(origin), originImageObjectKey: origin }
  if (!isReady(task)) return { ...source, status: 'in_progress' }
  if (!cutout) return { taskId, status: 'failed_retry' }
  return {
    ...source,
    status: 'success',
    paddedImageObjectKey: origin,
    transparentImageObjectKey: cutout,
    transparentImageUrl: address(cutout),
  }
}

const tasksOf = ({ user }: Call) => (user.works ?? []).flatMap(({ outfits }) => outfits)

/** Requests for naming, drawing, trying on and deleting outfits. */
export const outfitOrders: Routes = {
  '/api/character/saveCharacterClothing': call => {
    const work = workOf(call)
    const [name, scene] = [call.text('clothingName'), call.text('applicableScene')]
    moderate(
      call,
      { clothing: { name, scene } },
      new Map([
        ['name', name],
        ['scene', scene],
      ]),
    )
    if (call.optional('clothNo')) {
      const outfit = outfitOf(call)
      if (outfit.name !== name || outfit.scene !== scene) touch(call, outfit)
      Object.assign(outfit, { name, scene })
      return { clothNo: outfit.clothNo }
    }
    const outfit = newOutfit(call, { name, scene })
    work.outfits = [...work.outfits, outfit]
    work.changedAt = Date.now()
    return { clothNo: outfit.clothNo }
  },
  '/api/character/deleteClothing': call => {
    const [work, outfit] = [workOf(call), outfitOf(call)]
    if (work.source === EDITED && outfit.tag !== NEW)
      throw new Refusal(10506, { en: 'Published outfits stay.', zh: '已发布的服饰不能删除' })
    work.outfits = work.outfits.filter(other => other !== outfit)
  },
  '/api/character/generateCharacterClothing': call => {
    const outfit = outfitOf(call)
    const drawing = ordered(call, outfit)
    payDrawing(call)
    if (drawing.isFailed)
      credit(call.user, call.number('diamondValue'), { en: 'A drawing that failed', zh: '绘制失败退还' })
    if (call.number('clothingType') === 2) outfit.dialoguePortrait = drawing
    else outfit.costumeDesign = drawing
    // The preview belongs to the old drawing.
    if (!drawing.cutout) outfit.tryOn = undefined
    touch(call, outfit)
  },

  '/api/character/previewClothing': async call => {
    const outfit = outfitOf(call)
    outfit.tryOn = await tryOn(call, call.text('sourceImageUrl'))
    return { taskId: outfit.tryOn.taskId }
  },
  '/api/character/queryClothingPreview': fromReplica(call => {
    const { taskId } = call.body
    if (taskId === undefined) {
      const { tryOn } = outfitOf(call)
      return tryOn && isReady(tryOn) && tryOn.cutout ? tryOnState(call, tryOn) : {}
    }
    const task = tasksOf(call).find(({ tryOn }) => sameId(tryOn?.taskId, taskId))?.tryOn
    return task ? tryOnState(call, task) : { taskId, status: 'failed_retry' }
  }),
  '/api/character/cancelClothingPreviewTask': call => {
    const taskId = call.id('taskId')
    for (const outfit of tasksOf(call)) if (sameId(outfit.tryOn?.taskId, taskId)) outfit.tryOn = undefined
  },
}
