import { Image, type ImageProps } from 'react-native'
import diamond from '../assets/common/diamond.png'
import { W } from '../look/LayoutScale'

type DiamondIconProps = Omit<ImageProps, 'source'> & {
  /** In points. */
  size?: number
}

/** The symbol of the app's currency, for use beside a number. */
export const DiamondIcon = ({ size = W(32), style, ...image }: DiamondIconProps) => (
  <Image {...image} source={diamond} style={[{ width: size, height: size }, style]} />
)
