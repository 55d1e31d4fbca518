import type { CharacterCloth } from '../../outfits/CharacterCloth'
import { ClothingTag } from '../RoleCreateEnums'
import type { CgVideoOption, RoleForm } from './RoleForm'

export const NO_FILMS = 'zero_cg_video'
export const OUTFIT_OPERATION = 'costume_creation'

/** By operation. One that isn't listed costs nothing. */
export type OperationPrices = Readonly<Record<string, number>>

/** How many films can be made together with a role. */
export function filmOptions(form?: Pick<RoleForm, 'publishSettings'>): CgVideoOption[] {
  const card = form?.publishSettings.find(({ key }) => key === 'creationSettlement')
  const field = card?.fields.find(({ type }) => type === 'cgVideoSelection')
  return (field?.options ?? []) as unknown as CgVideoOption[]
}

/** The first choice with films in it. */
export const usualFilms = (options: readonly CgVideoOption[]): CgVideoOption | undefined =>
  options.find(({ diamondKey }) => diamondKey !== NO_FILMS)

/** Only outfits that are new or changed cost anything. */
export const isPaid = (tag?: ClothingTag) => tag === ClothingTag.New || tag === ClothingTag.Modified

/** The bill of a role as the servers check it. */
export function settle(
  prices: OperationPrices,
  outfits: readonly CharacterCloth[],
  /** Numbers of the outfits that go along. */
  chosen: readonly string[],
  { diamondKey = '', count = 0 }: Partial<Pick<CgVideoOption, 'diamondKey' | 'count'>> = {},
) {
  const outfitPrice = prices[OUTFIT_OPERATION] ?? 0
  const useClothingList = chosen.map(clothNo => ({
    clothNo,
    clothingAmount: outfitPrice,
    clothingTag: outfits.find(cloth => cloth.clothNo === clothNo)?.modifyTag ?? ClothingTag.None,
  }))
  const paid = useClothingList.filter(({ clothingTag }) => isPaid(clothingTag))
  const videoAmount = prices[diamondKey] ?? 0
  return {
    clothingOperateKey: OUTFIT_OPERATION,
    useClothingList,
    operateKey: diamondKey,
    videoNumber: count,
    videoAmount,
    totalAmount: outfitPrice * paid.length + videoAmount,
  }
}
