/** Advertising card among the roles. */
export interface SquareAd {
  url?: string
  jumpUrl?: string
  /** Position in the first page of the category, from 0. */
  index?: number | string | null
  category?: string
}

/** Inserts the advertisements at their positions. Leaves out those without a picture, and those beyond the end. */
export function withAds<Role>(roles: readonly Role[], ads: readonly SquareAd[], category: string) {
  const cards: (Role | SquareAd)[] = [...roles]
  const placed = ads
    .filter(ad => ad.category === category && ad.index !== undefined && ad.url)
    .map(ad => ({ ad, place: Number(ad.index) }))
    .filter(({ place }) => Number.isInteger(place) && place >= 0)
    .sort((one, other) => one.place - other.place)
  for (const { ad, place } of placed) if (place <= cards.length) cards.splice(place, 0, ad)
  return cards
}
