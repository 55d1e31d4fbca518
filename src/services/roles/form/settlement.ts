import type { OperationPrices } from '../../CharacterOperateConfig'
import type { CharacterCloth } from '../../outfits/CharacterCloth'
import { ClothingTag } from '../RoleCreateEnums'
import type { CgVideoOption, RoleForm } from './RoleForm'

export const NO_FILMS = 'zero_cg_video'
export const OUTFIT_OPERATION = 'costume_creation'

/** Returns how many videos can be ordered with a new role, with their prices. */
export function filmOptions(form?: Pick<RoleForm, 'publishSettings'>): CgVideoOption[] {
  const card = form?.publishSettings.find(({ key }) => key === 'creationSettlement')
  const field = card?.fields.find(({ type }) => type === 'cgVideoSelection')
  return (field?.options ?? []) as unknown as CgVideoOption[]
}

/** Default choice: the first option with videos. */
export const usualFilms = (options: readonly CgVideoOption[]): CgVideoOption | undefined =>
  options.find(({ diamondKey }) => diamondKey !== NO_FILMS)

export const isPaid = (tag?: ClothingTag) => tag === ClothingTag.New || tag === ClothingTag.Modified

/** Returns the role's bill. The server checks each amount. */
export function calculateBill(
  prices: OperationPrices,
  outfits: readonly CharacterCloth[],
  /** `clothNo` of the outfits that are published with the role. */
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
