import type { ClothingTag, ClothTaskStatus } from '../roles/RoleCreateEnums'

/** A picture of an outfit that the server generates. */
export interface ClothImageTask {
  status?: ClothTaskStatus
  clothFileUrl?: string
  /** The same picture in the requested size. */
  compressionClothFileUrl?: string
  /** The uploaded reference picture. */
  originImageUrl?: string
  /** The description that the picture was generated from. */
  clothingDesc?: string
}

/** An outfit of one of the user's own roles. */
export interface CharacterCloth {
  clothNo: string
  clothingName?: string
  /** The occasions for wearing it. */
  applicableScene?: string
  clothingDesc?: string
  modifyTag?: ClothingTag
  /** The portrait shown in the chat. */
  dialoguePortrait?: ClothImageTask
  /** The full-body picture. */
  costumeDesign?: ClothImageTask
  /** Object key and address of the reference picture for the last full-body drawing. */
  userDefinePicPath?: string
  ugcDefinePicUrl?: string
  /** The same for the portrait. */
  dialogueUserDefinePicPath?: string
  dialogueUgcDefinePicUrl?: string
  location?: { size?: { originalW?: number; originalH?: number } }
}
