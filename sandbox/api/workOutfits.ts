import { debit } from '../Ledger'
import { prices } from '../prices'
import type { Drawing, WorkOutfit } from '../works/Work'
import { drawnAs, due, isReady, stored, workOf } from '../works/works'
import { badRequest, type Call, fromReplica, gone, priceChanged, type Routes } from './Call'

/** 1 being drawn, 2 done, 3 failed; 0, waiting, doesn't occur here. */
const statusOf = (drawing: Drawing) => (!isReady(drawing) ? 1 : drawing.isFailed ? 3 : 2)

function task(call: Call, drawing?: Drawing) {
  if (!drawing) return
  const status = statusOf(drawing)
  const address = (file?: string) => file && call.sandbox.cast.address(file, call.view)
  const url = status === 2 ? address(drawing.picture) : undefined
  return {
    status,
    clothFileUrl: url,
    compressionClothFileUrl: url,
    originImageUrl: address(drawing.origin),
    clothingDesc: drawing.description,
  }
}

/** Returns key and URL of the pictures that the last drawings were based on. */
function references({ view }: Call, { dialoguePortrait, costumeDesign }: WorkOutfit) {
  const address = (key?: string) => key && view.origin + stored(key)
  return {
    userDefinePicPath: costumeDesign?.reference,
    ugcDefinePicUrl: address(costumeDesign?.reference),
    dialogueUserDefinePicPath: dialoguePortrait?.reference,
    dialogueUgcDefinePicUrl: address(dialoguePortrait?.reference),
  }
}

export function outfitOf(call: Call): WorkOutfit {
  const clothNo = call.text('clothNo')
  const outfit = workOf(call).outfits.find(known => known.clothNo === clothNo)
  if (!outfit) throw gone('outfit')
  return outfit
}

/** Pays for a drawing; throws if its price has changed. */
export function payDrawing(call: Call) {
  const key = call.text('key')
  const price = prices.making[key]
  if (price === undefined) throw badRequest('key names no operation')
  if (call.number('diamondValue') !== price) throw priceChanged()
  debit(call.user, price, { en: 'A drawing', zh: '绘制图片' })
}

/** Requests about the outfits of roles in the making, and the pictures of their detail pages. */
export const workOutfits: Routes = {
  '/api/character/queryCharacterClothList': fromReplica(call =>
    workOf(call).outfits.map(outfit => ({
      clothNo: outfit.clothNo,
      clothingName: outfit.name,
      applicableScene: outfit.scene,
      clothingDesc: '',
      modifyTag: outfit.tag || (call.sandbox.trouble.isSparse ? undefined : 0),
      dialoguePortrait: task(call, outfit.dialoguePortrait),
      costumeDesign: task(call, outfit.costumeDesign),
      ...references(call, outfit),
      location: { size: outfit.dialoguePortrait?.size },
    })),
  ),
  '/api/character/queryCharacterClothImageList': fromReplica(call =>
    workOf(call)
      .outfits.filter(({ portrait, avatar }) => portrait && avatar)
      .map(({ clothNo }) => ({ clothNo })),
  ),
  '/api/character/queryCharacterClothImage': fromReplica(call => {
    const { portrait, avatar } = outfitOf(call)
    const address = (drawing?: Drawing) =>
      drawing && isReady(drawing) ? call.sandbox.cast.address(drawing.picture, call.view) : undefined
    return {
      appImageStatus: portrait && statusOf(portrait),
      appImageUrl: address(portrait),
      avatarImageStatus: avatar && statusOf(avatar),
      avatarImageUrl: address(avatar),
    }
  }),
  '/api/character/generateCharacterDetailImage': call => {
    const outfit = outfitOf(call)
    payDrawing(call)
    const isUpload = call.number('createType') === 1
    const picture = isUpload
      ? stored(call.text('filePath'))
      : (outfit.dialoguePortrait?.picture ?? drawnAs(workOf(call)))
    const drawing = due(call, picture)
    // 1 portrait, 2 avatar, 0 both.
    const type = call.number('visualImageType')
    if (type !== 2) outfit.portrait = drawing
    if (type !== 1) outfit.avatar = drawing
  },
  '/api/character/queryCharacterPreViewImage': fromReplica(call => {
    const { expert } = workOf(call)
    const { portrait } = outfitOf(call)
    const { characterProfile = {}, characterAppearance, publishSettings } = expert?.steps ?? {}
    const { baseInfo, characterProfileCustom: custom } = characterProfile as Record<
      string,
      Record<string, string>
    >
    return {
      characterName: custom?.nameCustom || baseInfo?.name,
      gender: (characterAppearance?.appearanceSetting as { gender?: number } | undefined)?.gender,
      ageGroup: custom?.ageCustom || baseInfo?.age,
      occupation: custom?.occupationCustom || baseInfo?.occupation,
      characterDescription: publishSettings?.authorNote || custom?.roleSetting,
      appImageUrl: portrait && call.sandbox.cast.address(portrait.picture, call.view),
    }
  }),
}
