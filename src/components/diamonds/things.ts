import type { Id } from '../../core/ids'
import type { DrawingKind } from '../../services/outfits/drawings'
import type { PropItem } from '../../services/props/propUtil'
import { withoutSignature } from '../../services/values/signedAnew'

/** Something that costs diamonds, as far as it tells whether two orders are the same. */
export interface Thing {
  /** The same whenever people press for it, also when the app was started anew. */
  name: string
  /** What an older app called it: it may have left an order without an answer. */
  formerly?: string
  /** Names of lesser ones that the user has by now: the same button sold them before. */
  insteadOf?: readonly string[]
  /** What they can change before they press again: words, a picture. */
  wish?: string
  /** There is one and no second: whoever has paid for it has it, whatever they wish by now. */
  isOnly?: boolean
}

type SoldProp = { propId?: Id; propName?: string }

/**
 * Everything that costs diamonds: what is new gets its row here, and `Till.spend` sells it. Pictures of the user's own are
 * told apart by their place on the phone.
 */
export const THINGS = {
  photo: (photoId: Id): Thing => ({ name: `photo ${photoId}`, isOnly: true }),
  /** Somebody else's. */
  role: (roleId: Id): Thing => ({ name: `unlock ${roleId}` }),

  ownRole: (characterNo: string): Thing => ({ name: `publish ${characterNo}`, isOnly: true }),
  /** Of an own role that is out. */
  changeOfRole: (characterNo: string, answers: string): Thing => ({
    name: `change ${characterNo}`,
    wish: answers,
  }),
  /** For its own page. */
  rolePicture: (type: 'portrait' | 'avatar', clothNo: string, wish: string): Thing => ({
    name: `${type} ${clothNo}`,
    wish,
  }),
  drawing: (kind: DrawingKind, clothNo: string, wish: string): Thing => ({
    name: `${kind} ${clothNo}`,
    wish,
  }),
  pictureTriedOn: (clothNo: string, picture: string): Thing => ({
    name: `taken ${clothNo} ${withoutSignature(picture)}`,
    formerly: `taken ${clothNo} ${picture}`,
    isOnly: true,
  }),
  betterPicture: (clothNo: string, picture: string, wish: string): Thing => ({
    name: `enhanced ${clothNo} ${withoutSignature(picture)}`,
    formerly: `enhanced ${clothNo} ${picture}`,
    wish,
  }),
  voice: (sample: string | number, wish: string): Thing => ({ name: `voice ${sample}`, wish }),

  /** The same wherever it is sold. In a role's settings, packs once had the role in their name. */
  prop: ({ propId, propName }: SoldProp, roleId?: Id): Thing => ({
    name: `prop ${propId ?? propName}`,
    formerly: `prop ${propId} ${roleId}`,
  }),
  chatPass: (pass: SoldProp, lesser: readonly SoldProp[]): Thing => ({
    ...THINGS.prop(pass),
    insteadOf: lesser.map(other => THINGS.prop(other).name),
  }),
  /** With them a role posts by itself. */
  livingMoments: ({ propId }: PropItem, roleId: Id): Thing => ({
    name: `prop ${propId} ${roleId}`,
    isOnly: true,
  }),
  raisedMoment: (libraryId?: Id, level?: Id): Thing => ({
    name: `moment ${libraryId} ${level}`,
    isOnly: true,
  }),
  /** The last making is part of the wish: an order that has become one is told, and not taken for the next. */
  momentAnew: (libraryId: Id, lastMadeAt: string): Thing => ({
    name: `redo ${libraryId}`,
    wish: lastMadeAt,
  }),

  selfie: (roleId: Id): Thing => ({ name: `selfie ${roleId}` }),
  pictureTogether: (roleId: Id, photoId: Id): Thing => ({
    name: `together ${roleId}`,
    wish: String(photoId),
  }),
  drama: (roleId: Id, order: object): Thing => ({ name: `drama ${roleId}`, wish: JSON.stringify(order) }),
}
