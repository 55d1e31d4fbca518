/** What making roles costs, in diamonds. */
export const OPERATION_PRICES: Record<string, number> = {
  first_quick_character: 60,
  nonfirst_quick_character: 120,
  costume_creation: 30,
  second_cg_video: 60,
  zero_cg_video: 0,
  generate_dialogue_art: 10,
  regenerate_dialogue_art: 10,
  generate_concept_art: 10,
  regenerate_concept_art: 10,
  generate_portrait: 10,
  regenerate_portrait: 15,
  generate_avatar: 5,
  regenerate_avatar: 8,
  generate_details: 15,
}
