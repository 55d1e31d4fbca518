import type { CharacterCloth } from '../../../../services/outfits/CharacterCloth'

/** Prefers the smaller copies. */
export const pictureOf = ({ dialoguePortrait, costumeDesign }: CharacterCloth): string =>
  dialoguePortrait?.compressionClothFileUrl ||
  costumeDesign?.compressionClothFileUrl ||
  dialoguePortrait?.clothFileUrl ||
  costumeDesign?.clothFileUrl ||
  ''
