import { MINUTE, SECOND } from '../src/core/time'
import type { Cast } from './Cast'
import { debit } from './Ledger'
import type { Person, Records } from './Records'
import type { Viewpoint } from './Viewpoint'
import type { Role } from './world/types'

type Offer = Person['offers'][number]

/** Milliseconds for which a photo is still offered after the user has looked at it. */
const REMINDS = MINUTE

/** Photos that roles offer for diamonds: blurred until they are paid. */
export class PaidPhotos {
  readonly #cast: Cast
  readonly #records: Records

  constructor(cast: Cast, records: Records) {
    this.#cast = cast
    this.#records = records
  }

  /** True if the role can offer a photo. Guests have no diamonds. */
  hasMore = (person: Person, role: Role): boolean =>
    !person.isGuest && (this.#left(person, role) !== undefined || this.#next(person, role) !== undefined)

  /** Returns the photo that is offered but not paid, else offers the next one. */
  offer(person: Person, role: Role): Offer | undefined {
    if (!this.hasMore(person, role)) return
    const left = this.#left(person, role)
    if (left) {
      delete left.seenAt
      return left
    }
    const offer: Offer = {
      id: this.#records.nextId(),
      role: role.id,
      index: this.#next(person, role)!,
      at: Date.now(),
      isUnlocked: false,
    }
    person.offers.push(offer)
    return offer
  }

  /** Returns the unpaid photo while it is still offered. */
  pending(person: Person, role: Role): Offer | undefined {
    const left = this.#left(person, role)
    return left && Date.now() < (left.seenAt ?? Date.now()) + REMINDS ? left : undefined
  }

  markSeen(person: Person, id: string) {
    const offer = person.offers.find(known => String(known.id) === id)
    if (offer) offer.seenAt ??= Date.now()
    return offer
  }

  #left = (person: Person, role: Role) =>
    person.offers.findLast(offer => offer.role === role.id && !offer.isUnlocked)

  #next(person: Person, role: Role): number | undefined {
    const index = person.offers.filter(offer => offer.role === role.id).length
    return role.photos?.[index] && index
  }

  /** Pays for a photo; without enough diamonds it stays locked. */
  unlock(person: Person, id: string): Offer | undefined {
    const offer = person.offers.find(known => String(known.id) === id)
    if (!offer || offer.isUnlocked) return offer
    const { price } = this.#photo(offer)
    if (price > person.diamonds) return offer
    debit(person, price, { en: 'A photo', zh: '解锁照片', es: 'Una foto', ja: '写真', ko: '사진' })
    offer.isUnlocked = true
    return offer
  }

  record(offer: Offer, view: Viewpoint) {
    const { blurred, clear, price } = this.#photo(offer)
    return {
      photoId: offer.id,
      roleId: offer.role,
      messageId: offer.id,
      unlocked: offer.isUnlocked,
      blurUrl: this.#cast.address(blurred, view),
      hdUrl: offer.isUnlocked ? this.#cast.address(clear, view) : '',
      origPriceDiamond: price,
      finalPriceDiamond: price,
      discountRate: 100,
      pushedAt: offer.at,
      pillDismissSeconds: REMINDS / SECOND,
    }
  }

  #photo = ({ role, index }: Offer) => this.#cast.find(role)!.photos![index]!
}
