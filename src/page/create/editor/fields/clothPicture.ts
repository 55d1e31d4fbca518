import type { CharacterCloth } from '../../../../services/outfits/CharacterCloth'

/** The smaller copies first. */
export const pictureOf = ({ dialoguePortrait, costumeDesign }: CharacterCloth): string =>
  dialoguePortrait?.compressionClothFileUrl ||
  costumeDesign?.compressionClothFileUrl ||
  dialoguePortrait?.clothFileUrl ||
  costumeDesign?.clothFileUrl ||
  ''
