import { Image, type ImageProps } from 'react-native'
import diamond from '../assets/common/diamond.png'
import { W } from '../look/LayoutScale'

type DiamondIconProps = Omit<ImageProps, 'source'> & {
  /** Its side, in points. */
  size?: number
}

/** The app's currency, beside a number. */
export const DiamondIcon = ({ size = W(32), style, ...image }: DiamondIconProps) => (
  <Image {...image} source={diamond} style={[{ width: size, height: size }, style]} />
)
