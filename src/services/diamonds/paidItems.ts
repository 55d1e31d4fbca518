import type { Id } from '../../core/ids'
import type { DrawingKind } from '../outfits/drawings'
import type { PropItem } from '../props/propUtil'
import { withoutSignature } from '../values/signedUrls'

/** Identifies something that costs diamonds, to recognise a repeated order. */
export interface PaidItem {
  /** Must not change between taps, nor when the app restarts. */
  name: string
  /** Names of cheaper things that the user already has: the same button sold them before. */
  insteadOf?: readonly string[]
  /** What the user can change before ordering again, such as text or a picture. */
  wish?: string
  /** Can be bought only once: a delivered order counts even if the wish has changed since. */
  isOneTime?: boolean
}

type SoldProp = { propId?: Id; propName?: string }

/**
 * Everything that costs diamonds. Add a row for each new thing; `Checkout.purchase` sells it. Pictures are identified by their
 * address without its signature, which changes.
 */
export const PAID_ITEMS = {
  photo: (photoId: Id): PaidItem => ({ name: `photo ${photoId}`, isOneTime: true }),
  /** A role made by another user. */
  role: (roleId: Id): PaidItem => ({ name: `unlock ${roleId}`, isOneTime: true }),

  ownRole: (characterNo: string): PaidItem => ({ name: `publish ${characterNo}`, isOneTime: true }),
  /** For an own role that is already published. The draft can be submitted once. */
  changeOfRole: (characterNo: string): PaidItem => ({ name: `change ${characterNo}`, isOneTime: true }),
  /** A picture for the role's page. */
  rolePicture: (type: 'portrait' | 'avatar', clothNo: string, wish: string): PaidItem => ({
    name: `${type} ${clothNo}`,
    wish,
  }),
  drawing: (kind: DrawingKind, clothNo: string, wish: string): PaidItem => ({
    name: `${kind} ${clothNo}`,
    wish,
  }),
  pictureTriedOn: (clothNo: string, picture: string): PaidItem => ({
    name: `taken ${clothNo}`,
    wish: withoutSignature(picture),
  }),
  betterPicture: (clothNo: string, picture: string, wish: string): PaidItem => ({
    name: `enhanced ${clothNo}`,
    wish: `${withoutSignature(picture)} ${wish}`,
  }),
  voice: (sample: string | number, wish: string): PaidItem => ({ name: `voice ${sample}`, wish }),

  /** The same name on every screen. */
  prop: ({ propId, propName }: SoldProp): PaidItem => ({ name: `prop ${propId ?? propName}` }),
  chatPass: (pass: SoldProp, lesser: readonly SoldProp[]): PaidItem => ({
    ...PAID_ITEMS.prop(pass),
    insteadOf: lesser.map(other => PAID_ITEMS.prop(other).name),
    isOneTime: true,
  }),
  /** Lets one role post moments by itself. */
  livingMoments: ({ propId }: PropItem, roleId: Id): PaidItem => ({
    name: `prop ${propId} ${roleId}`,
    isOneTime: true,
  }),
  raisedMoment: (libraryId?: Id, level?: Id): PaidItem => ({
    name: `moment ${libraryId} ${level}`,
    isOneTime: true,
  }),
  /** The time of the last redo is part of the wish: once a redo was delivered, the next order isn't mistaken for it. */
  momentAnew: (libraryId: Id, lastMadeAt: string): PaidItem => ({
    name: `redo ${libraryId}`,
    wish: lastMadeAt,
  }),

  selfie: (roleId: Id): PaidItem => ({ name: `selfie ${roleId}` }),
  pictureTogether: (roleId: Id, photoId: Id): PaidItem => ({
    name: `together ${roleId}`,
    wish: String(photoId),
  }),
  drama: (roleId: Id, order: object): PaidItem => ({ name: `drama ${roleId}`, wish: JSON.stringify(order) }),
}
