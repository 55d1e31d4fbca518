import type { ExpertStep } from '../../src/services/roles/form/RoleForm'
import type { ClothingTag } from '../../src/services/roles/RoleCreateEnums'

/** Something that is drawn to order. */
export interface Drawing {
  /** A media file, or "/storage/…" for what was uploaded. */
  picture: string
  readyAt: number
  /** Nothing came of it. */
  isFailed?: boolean
  /** What an outfit's drawing was ordered with. */
  description?: string
  reference?: string
  /** The uploaded picture itself, and who stands on it. */
  origin?: string
  cutout?: string
  size?: PictureSize
}

export interface PictureSize {
  originalW: number
  originalH: number
}

/** A look at how a picture would stand in a scene. Files as in `Drawing`. */
export interface TryOn {
  taskId: number
  origin: string
  /** Absent if there was nobody on the picture. */
  cutout?: string
  readyAt: number
}

/** An outfit of a role that somebody makes. */
export interface WorkOutfit {
  clothNo: string
  name: string
  /** When it is worn. */
  scene: string
  tag: ClothingTag
  /** The role as it talks, and from head to foot. */
  dialoguePortrait?: Drawing
  costumeDesign?: Drawing
  tryOn?: TryOn
  /** For the role's own page. */
  portrait?: Drawing
  avatar?: Drawing
}

export type Steps = Partial<Record<ExpertStep, Record<string, unknown>>>

/** A role that somebody makes: what is being written, and what is out already. */
export interface Work {
  /** The role's id, once it is out. */
  id: number
  characterNo: string
  changedAt: number
  /** 1 new, 2 a copy, 3 a change of what is out. */
  source: 1 | 2 | 3
  /** What is written in quick mode. */
  quick?: { portrait: string; answers?: Record<string, unknown> }
  /** In which mode it was saved last. */
  wasQuick?: boolean
  /** Absent as long as nobody has been in expert mode. */
  expert?: { fullBody?: string; steps: Steps }
  /** Nothing is being written. */
  isClosed?: boolean
  outfits: WorkOutfit[]
  /** Notes that a persona is made of. */
  notes?: { text: string; taskId: number; readyAt: number }
  out?: PublishedWork
}

export interface PublishedOutfit {
  id: number
  name: string
  /** The dialogue drawing, and the role alone out of it. */
  picture?: string
  cutout?: string
}

/** What the world knows of it. */
export interface PublishedWork {
  steps: Steps
  portrait: string
  isQuick: boolean
  outfits: PublishedOutfit[]
  /** The servers are at work until then. */
  readyAt: number
  /** It was there before, and stays while it is changed. */
  isAgain: boolean
}
