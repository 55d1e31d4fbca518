import type { ClothingTag, ClothTaskStatus } from '../roles/RoleCreateEnums'

/** A drawing that the servers make of an outfit. */
export interface ClothImageTask {
  status?: ClothTaskStatus
  clothFileUrl?: string
  /** The same as large as it was asked for. */
  compressionClothFileUrl?: string
  /** What was uploaded for it. */
  originImageUrl?: string
  /** What it was drawn from. */
  clothingDesc?: string
}

/** One outfit of one of the user's own roles. */
export interface CharacterCloth {
  clothNo: string
  clothingName?: string
  /** When it is worn. */
  applicableScene?: string
  clothingDesc?: string
  modifyTag?: ClothingTag
  /** The role as it talks. */
  dialoguePortrait?: ClothImageTask
  /** From head to foot. */
  costumeDesign?: ClothImageTask
  /** Object key and address of the picture that the last full-body drawing was made from. */
  userDefinePicPath?: string
  ugcDefinePicUrl?: string
  /** The same of the portrait. */
  dialogueUserDefinePicPath?: string
  dialogueUgcDefinePicUrl?: string
  location?: { size?: { originalW?: number; originalH?: number } }
}
