import type { ImageSourcePropType } from 'react-native'
import dialogue from '../../assets/common/icon_conversation_pack.png'
import exchangeCard from '../../assets/common/icon_exchange_card.png'
import image from '../../assets/common/icon_image_pack.png'
import fallback from '../../assets/common/icon_item.png'
import trialCard from '../../assets/common/icon_trial_card.png'
import video from '../../assets/common/icon_video_pack.png'
import type { CommonPropIconType } from '../../services/props/PropTypes'

const ICONS: Record<CommonPropIconType, ImageSourcePropType> = {
  dialogue,
  image,
  video,
  exchangeCard,
  trialCard,
  fallback,
}

/** Returns the icon of a prop that works with all roles. */
export const getCommonPropIconSource = (iconType?: CommonPropIconType): ImageSourcePropType =>
  ICONS[iconType ?? 'fallback'] ?? fallback
