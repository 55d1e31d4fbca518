import { ApiClient } from '../requests/ApiClient'
import { ClothingScene, ClothTaskStatus } from '../roles/RoleCreateEnums'
import { ImageUrlUtil } from '../values/ImageUrlUtil'
import type { CharacterCloth, ClothImageTask } from './CharacterCloth'

type Api = Pick<typeof ApiClient, 'query' | 'mutate'>

/** `dialogue` is the portrait shown in the chat, `outfit` the full-body picture. */
export type DrawingKind = 'dialogue' | 'outfit'

export const taskOf = (cloth: CharacterCloth | undefined, kind: DrawingKind) =>
  kind === 'dialogue' ? cloth?.dialoguePortrait : cloth?.costumeDesign

export const isGenerated = (task?: ClothImageTask) => task?.status === ClothTaskStatus.Generated

export const hasFailed = (task?: ClothImageTask) => task?.status === ClothTaskStatus.Failed

export const isBeingDrawn = (task?: ClothImageTask) =>
  task?.status === ClothTaskStatus.Pending || task?.status === ClothTaskStatus.Handling

/** True if neither picture is being generated. */
export const isDrawn = ({ costumeDesign, dialoguePortrait }: CharacterCloth) =>
  !isBeingDrawn(costumeDesign) && !isBeingDrawn(dialoguePortrait)

/** Removes pictures that are being generated: the new one may appear under the old address. */
export const withoutUnfinished = (cloth: CharacterCloth): CharacterCloth => ({
  ...cloth,
  ...(isBeingDrawn(cloth.dialoguePortrait) && { dialoguePortrait: undefined }),
  ...(isBeingDrawn(cloth.costumeDesign) && { costumeDesign: undefined }),
})

/** Empty until the picture is generated. */
export const drawingUrl = (task?: ClothImageTask): string =>
  (isGenerated(task) && (task?.compressionClothFileUrl || task?.clothFileUrl)) || ''

/** Loads the role's outfits. */
export async function queryOutfits(
  characterNo: string,
  api: Api = ApiClient,
  signal?: AbortSignal,
): Promise<CharacterCloth[]> {
  const size = ImageUrlUtil.getCompressParams(260)
  const question = { characterNo, preImageSize: size, dialogueImageSize: size }
  const url = '/api/character/queryCharacterClothList'
  const { data } = await api.query<CharacterCloth[]>(url, question, { signal })
  return Array.isArray(data) ? data : []
}

/** Returns the operation's name in the price list. */
export const operationOf = (kind: DrawingKind, task?: ClothImageTask) =>
  `${isGenerated(task) ? 'regenerate' : 'generate'}_${kind === 'dialogue' ? 'dialogue' : 'concept'}_art`

export interface DrawingOrder {
  characterNo: string
  clothNo: string
  clothingName: string
  /** The operation's name in the price list, and the price that the user was shown, if any. */
  key: string
  diamondValue?: number
}

/** Resolves once the server has accepted the order. `queryOutfits` shows its progress. */
export async function orderDrawing(
  order: DrawingOrder,
  kind: DrawingKind,
  source: { createType: 0 | 1; clothingDesc?: string; [detail: string]: unknown },
  api: Api = ApiClient,
): Promise<void> {
  await api.mutate('/api/character/generateCharacterClothing', {
    scene: ClothingScene.Define,
    clothingType: kind === 'dialogue' ? 2 : 1,
    clothingDesc: '',
    ...order,
    ...source,
  })
}
