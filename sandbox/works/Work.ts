import type { ExpertStep } from '../../src/services/roles/form/RoleForm'
import type { ClothingTag } from '../../src/services/roles/RoleCreateEnums'

/** A picture that is being drawn or is ready. */
export interface Drawing {
  /** File in the world's media, or "/storage/…" for uploads. */
  picture: string
  readyAt: number
  isFailed?: boolean
  /** Prompt and reference picture of the order. */
  description?: string
  reference?: string
  /** For uploads: the original picture, and the figure cut out of it. */
  origin?: string
  cutout?: string
  size?: PictureSize
}

export interface PictureSize {
  originalW: number
  originalH: number
}

/** A preview of an uploaded picture in a scene. Files as in `Drawing`. */
export interface TryOn {
  taskId: number
  origin: string
  /** Absent if no figure was found in the picture. */
  cutout?: string
  readyAt: number
}

/** An outfit of a role in the making. */
export interface WorkOutfit {
  clothNo: string
  name: string
  /** The occasion for the outfit, in the user's words. */
  scene: string
  tag: ClothingTag
  /** The upper body for conversations, and the full figure. */
  dialoguePortrait?: Drawing
  costumeDesign?: Drawing
  tryOn?: TryOn
  /** Pictures for the role's detail page. */
  portrait?: Drawing
  avatar?: Drawing
}

export type Steps = Partial<Record<ExpertStep, Record<string, unknown>>>

/** A role that a user creates: its draft and its published version. */
export interface Work {
  /** Id of the role once it is published. */
  id: number
  characterNo: string
  changedAt: number
  /** Origin of the draft: 1 new, 2 copy, 3 update of the published version. */
  source: 1 | 2 | 3
  /** Draft in quick mode. */
  quick?: { portrait: string; answers?: Record<string, unknown> }
  /** True if the draft was last saved in quick mode. */
  wasQuick?: boolean
  /** Draft in expert mode. */
  expert?: { fullBody?: string; steps: Steps }
  /** True if there is no draft. */
  isClosed?: boolean
  outfits: WorkOutfit[]
  /** Notes from which the server writes a persona. */
  notes?: { text: string; taskId: number; readyAt: number }
  out?: PublishedWork
}

export interface PublishedOutfit {
  id: number
  name: string
  /** The drawing for conversations, and the figure cut out of it. */
  picture?: string
  cutout?: string
}

/** The published version of a role. */
export interface PublishedWork {
  steps: Steps
  portrait: string
  isQuick: boolean
  outfits: PublishedOutfit[]
  /** Time at which publishing is finished. */
  readyAt: number
  /** True for an update: the role stays available while it is processed. */
  isAgain: boolean
}
