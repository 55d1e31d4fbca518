/** A card among the roles that leads elsewhere. */
export interface SquareAd {
  url?: string
  jumpUrl?: string
  /** Its place in the first page of a category. */
  index?: number | string | null
  category?: string
}

/** Each ad stands at its own place in the final list; one without a picture or whose place doesn't exist is left out. */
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
