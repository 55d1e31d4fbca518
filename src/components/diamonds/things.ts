import type { Id } from '../../core/ids'
import type { DrawingKind } from '../../services/outfits/drawings'
import type { PropItem } from '../../services/props/propUtil'
import { withoutSignature } from '../../services/values/signedAnew'

/** Identifies something that costs diamonds, to recognise a repeated order. */
export interface Thing {
  /** Must not change between taps, nor when the app restarts. */
  name: string
  /** The name in older app versions, which may have left an order without a response. */
  formerly?: string
  /** Names of cheaper things that the user already has: the same button sold them before. */
  insteadOf?: readonly string[]
  /** What the user can change before ordering again, such as text or a picture. */
  wish?: string
  /** Can be bought only once: a delivered order counts even if the wish has changed since. */
  isOnly?: boolean
}

type SoldProp = { propId?: Id; propName?: string }

/**
 * Everything that costs diamonds. Add a row for each new thing; `Till.spend` sells it. Pictures are identified by their
 * address without its signature, which changes.
 */
export const THINGS = {
  photo: (photoId: Id): Thing => ({ name: `photo ${photoId}`, isOnly: true }),
  /** A role made by another user. */
  role: (roleId: Id): Thing => ({ name: `unlock ${roleId}` }),

  ownRole: (characterNo: string): Thing => ({ name: `publish ${characterNo}`, isOnly: true }),
  /** For an own role that is already published. */
  changeOfRole: (characterNo: string): Thing => ({ name: `change ${characterNo}` }),
  /** A picture for the role's page. */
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

  /** The same name on every screen. Older versions added the role's id in a role's settings. */
  prop: ({ propId, propName }: SoldProp, roleId?: Id): Thing => ({
    name: `prop ${propId ?? propName}`,
    formerly: `prop ${propId} ${roleId}`,
  }),
  chatPass: (pass: SoldProp, lesser: readonly SoldProp[]): Thing => ({
    ...THINGS.prop(pass),
    insteadOf: lesser.map(other => THINGS.prop(other).name),
  }),
  /** Lets one role post moments by itself. */
  livingMoments: ({ propId }: PropItem, roleId: Id): Thing => ({
    name: `prop ${propId} ${roleId}`,
    isOnly: true,
  }),
  raisedMoment: (libraryId?: Id, level?: Id): Thing => ({
    name: `moment ${libraryId} ${level}`,
    isOnly: true,
  }),
  /** The time of the last redo is part of the wish: once a redo was delivered, the next order isn't mistaken for it. */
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
