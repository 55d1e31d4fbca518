// Status codes of the role editor's requests. A member that is undefined stands for an absent field.

type Values<Table> = Table[keyof Table]

/** Result of the check of an uploaded picture. */
export const ImageUploadStatus = {
  UNKNOW: -1,
  FAILED: 0,
  SUCCESS: 1,
  /** Violates the content rules. */ VIOLATED: 2,
} as const
export type ImageUploadStatus = Values<typeof ImageUploadStatus>

/** Status of the task that draws an outfit. */
export const ClothTaskStatus = {
  None: undefined,
  Pending: 0,
  Handling: 1,
  Generated: 2,
  Failed: 3,
} as const
export type ClothTaskStatus = Values<typeof ClothTaskStatus>

/** Roles also have 4: their videos are still being generated. */
export const PublishStatus = {
  /** Only as a filter of lists. */
  All: -1,
  Draft: 0,
  Generating: 1,
  Published: 2,
  UnderReview: 3,
} as const
export type PublishStatus = Values<typeof PublishStatus>

/** Roles also have 3: visible to everybody with the link. */
export const PrivateStatus = { Public: 1, Private: 2 } as const

/** Status of the task that generates a persona from notes. */
export const FileTaskStatus = {
  Unknow: undefined,
  None: 0,
  Handling: 1,
  Success: 2,
  Failed: 3,
  Cancel: 4,
} as const
export type FileTaskStatus = Values<typeof FileTaskStatus>

/** Status of a cloned voice. */
export const VoiceStatus = { Doing: 1, Success: 2, Failed: 3 } as const
export type VoiceStatus = Values<typeof VoiceStatus>

export const AppearanceImageType = { FullBody: 1, Headshot: 2, Cloth: 3 } as const
export type AppearanceImageType = Values<typeof AppearanceImageType>

/** Which part of the app orders a drawing. */
export const ClothingScene = { Reference: 'ugc_reference', Define: 'ugc_define' } as const
export type ClothingScene = Values<typeof ClothingScene>

/** Status of the task that draws a role's portrait and avatar in an outfit. */
export const DetailImageStatus = {
  None: undefined,
  Pending: 0,
  Handling: 1,
  Success: 2,
  Failed: 3,
  Cancel: 4,
} as const
export type DetailImageStatus = Values<typeof DetailImageStatus>

/** How the editor was opened. */
export const OperatorSource = { Unknown: 0, Create: 1, Copy: 2, Edit: 3 } as const
export type OperatorSource = Values<typeof OperatorSource>

/** What was done with an outfit since the role was published. */
export const ClothingTag = {
  None: 0,
  New: 1,
  Modified: 2,
  /** Changes were discarded. */ Abandon: 3,
} as const
export type ClothingTag = Values<typeof ClothingTag>
