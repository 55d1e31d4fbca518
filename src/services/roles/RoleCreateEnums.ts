// The numbers by which the servers tell how far a role, its outfits, pictures and voices are. A member without a value
// stands for a field that is absent.

type Values<Table> = Table[keyof Table]

/** Of a picture that was handed in. */
export const ImageUploadStatus = {
  UNKNOW: -1,
  FAILED: 0,
  SUCCESS: 1,
  /** Against the rules. */ VIOLATED: 2,
} as const
export type ImageUploadStatus = Values<typeof ImageUploadStatus>

/** Of an outfit's drawing. */
export const ClothTaskStatus = {
  None: undefined,
  Pending: 0,
  Handling: 1,
  Generated: 2,
  Failed: 3,
} as const
export type ClothTaskStatus = Values<typeof ClothTaskStatus>

/** A role may also have 4: its films are still being made. */
export const PublishStatus = {
  /** Only a filter. */
  All: -1,
  Draft: 0,
  Generating: 1,
  Published: 2,
  UnderReview: 3,
} as const
export type PublishStatus = Values<typeof PublishStatus>

/** A role may also have 3: whoever has the link sees it. */
export const PrivateStatus = { Public: 1, Private: 2 } as const
export type PrivateStatus = Values<typeof PrivateStatus>

/** Of the task that writes a persona out of somebody's notes. */
export const FileTaskStatus = {
  Unknow: undefined,
  None: 0,
  Handling: 1,
  Success: 2,
  Failed: 3,
  Cancel: 4,
} as const
export type FileTaskStatus = Values<typeof FileTaskStatus>

/** Of a cloned voice. */
export const VoiceStatus = { Doing: 1, Success: 2, Failed: 3 } as const
export type VoiceStatus = Values<typeof VoiceStatus>

export const AppearanceImageType = { FullBody: 1, Headshot: 2, Cloth: 3 } as const
export type AppearanceImageType = Values<typeof AppearanceImageType>

/** Where an order for a drawing comes from. */
export const ClothingScene = { Reference: 'ugc_reference', Define: 'ugc_define' } as const
export type ClothingScene = Values<typeof ClothingScene>

/** Of a role's portrait and avatar in an outfit. */
export const DetailImageStatus = {
  None: undefined,
  Pending: 0,
  Handling: 1,
  Success: 2,
  Failed: 3,
  Cancel: 4,
} as const
export type DetailImageStatus = Values<typeof DetailImageStatus>

/** Why a role is in the editor. */
export const OperatorSource = { Unknown: 0, Create: 1, Copy: 2, Edit: 3 } as const
export type OperatorSource = Values<typeof OperatorSource>

/** What became of an outfit while a published role is edited. */
export const ClothingTag = {
  None: 0,
  New: 1,
  Modified: 2,
  /** Its changes were dropped. */ Abandon: 3,
} as const
export type ClothingTag = Values<typeof ClothingTag>
