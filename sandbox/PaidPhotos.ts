import type { Cast } from './Cast'
import { debit } from './Ledger'
import type { Person, Records } from './Records'
import type { Viewpoint } from './Viewpoint'
import type { Role } from './world/types'

type Offer = Person['offers'][number]

/** Pictures that roles offer for diamonds: blurred until somebody pays. */
export class PaidPhotos {
  readonly #cast: Cast
  readonly #records: Records

  constructor(cast: Cast, records: Records) {
    this.#cast = cast
    this.#records = records
  }

  /** The role's next picture; nothing when it has no more. */
  offer(person: Person, role: Role): Offer | undefined {
    const index = person.offers.filter(offer => offer.role === role.id).length
    if (!role.photos?.[index]) return
    const offer = { id: this.#records.nextId(), role: role.id, index, at: Date.now(), isUnlocked: false }
    person.offers.push(offer)
    return offer
  }

  pending = (person: Person, role: Role): Offer | undefined =>
    person.offers.findLast(offer => offer.role === role.id && !offer.isUnlocked)

  /** Takes the diamonds, if there are enough. */
  unlock(person: Person, id: string): Offer | undefined {
    const offer = person.offers.find(known => String(known.id) === id)
    if (!offer || offer.isUnlocked) return offer
    const { price } = this.#photo(offer)
    if (price > person.diamonds) return offer
    debit(person, price, { en: 'A photo', zh: '解锁照片' })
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
      pillDismissSeconds: 60,
    }
  }

  #photo = ({ role, index }: Offer) => this.#cast.find(role)!.photos![index]!
}
