/** Values of the server's `propType`. */
export const PropTypes = {
  /** More chat turns, with every role. */
  DIALOGUE_PACK: 1,
  EXCLUSIVE_STORY: 2,
  /** Unlocks a role. */
  CHARACTER_REDEEM: 3,
  /** Pictures or seconds of film for moments. */
  DYNAMIC_PACK: 4,
  /** Unlocks a role for a limited time. */
  ROLE_EXPERIENCE_CARD: 5,
  /** Lets one role post moments by itself. */
  DYNAMIC_LIFE: 6,
} as const

/** Icons of props that work with every role. */
const CommonPropIconTypes = {
  DIALOGUE: 'dialogue',
  IMAGE: 'image',
  VIDEO: 'video',
  EXCHANGE_CARD: 'exchangeCard',
  TRIAL_CARD: 'trialCard',
  FALLBACK: 'fallback',
} as const
export type CommonPropIconType = (typeof CommonPropIconTypes)[keyof typeof CommonPropIconTypes]

/** Returns the icon of a pack for moments. Only its Chinese name tells pictures from films. */
function packIcon(name: unknown): CommonPropIconType {
  const words = typeof name === 'string' ? name : ''
  if (words.includes('图片')) return CommonPropIconTypes.IMAGE
  return words.includes('视频') ? CommonPropIconTypes.VIDEO : CommonPropIconTypes.FALLBACK
}

export function getCommonPropIconType(propType: unknown, propName?: unknown): CommonPropIconType {
  switch (Number(propType)) {
    case PropTypes.DIALOGUE_PACK:
      return CommonPropIconTypes.DIALOGUE
    case PropTypes.CHARACTER_REDEEM:
      return CommonPropIconTypes.EXCHANGE_CARD
    case PropTypes.DYNAMIC_PACK:
      return packIcon(propName)
    case PropTypes.ROLE_EXPERIENCE_CARD:
      return CommonPropIconTypes.TRIAL_CARD
    default:
      return CommonPropIconTypes.FALLBACK
  }
}
