import type { ExpertStep } from '../../src/services/roles/form/RoleForm'
import type { ClothingTag } from '../../src/services/roles/RoleCreateEnums'

/** Something that is drawn to order. */
export interface Drawing {
  /** A media file, or "/storage/…" for what was uploaded. */
  picture: string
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
  /** Absent as long as nobody has been in expert mode. */
  expert?: { fullBody?: string; steps: Steps }
  /** Nothing is being written. */
  isClosed?: boolean
  outfits: WorkOutfit[]
  /** Notes that a persona is made of. */
  notes?: { text: string; taskId: number; readyAt: number }
  out?: PublishedWork
}

/** What the world knows of it. */
export interface PublishedWork {
  steps: Steps
  portrait: string
  isQuick: boolean
  outfits: { id: number; name: string }[]
  /** The servers are at work until then. */
  readyAt: number
  /** It was there before, and stays while it is changed. */
  isAgain: boolean
}
