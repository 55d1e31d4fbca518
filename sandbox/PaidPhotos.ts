import { MINUTE, SECOND } from '../src/core/time'
import type { Cast } from './Cast'
import { debit } from './Ledger'
import type { Person, Records } from './Records'
import type { Viewpoint } from './Viewpoint'
import type { Role } from './world/types'

type Offer = Person['offers'][number]

/** Whoever has looked at a picture and left it is reminded of it for so long. */
const REMINDS = MINUTE

/** Pictures that roles offer for diamonds: blurred until somebody pays. */
export class PaidPhotos {
  readonly #cast: Cast
  readonly #records: Records

  constructor(cast: Cast, records: Records) {
    this.#cast = cast
    this.#records = records
  }

  /** Guests have no diamonds. */
  hasMore = (person: Person, role: Role): boolean =>
    !person.isGuest && (this.#left(person, role) !== undefined || this.#next(person, role) !== undefined)

  /** The picture that nobody has paid for yet, else the role's next one; nothing when it has no more. */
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

  /** What the role still waits with. */
  pending(person: Person, role: Role): Offer | undefined {
    const left = this.#left(person, role)
    return left && Date.now() < (left.seenAt ?? Date.now()) + REMINDS ? left : undefined
  }

  saw(person: Person, id: string) {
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

  /** Takes the diamonds, if there are enough. */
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
