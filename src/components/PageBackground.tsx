import type { ReactNode } from 'react'
import {
  Animated,
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import commonBackground from '../assets/background/common.png'
import gift from '../assets/background/gift.png'
import giftGlow from '../assets/background/gift_glow.png'
import glow from '../assets/background/glow.png'
import homeBackground from '../assets/background/home.png'
import leftLight from '../assets/background/light_left.png'
import rightLight from '../assets/background/light_right.png'
import meteor from '../assets/background/meteor.png'
import roleHeader from '../assets/background/role_set.png'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Theme } from '../look/Theme'
import { isIOS } from '../native/platform'
import { SafeArea } from './safeArea/SafeArea'

interface PageBackgroundProps {
  /** A `backgroundColor` replaces the default picture. */
  style?: StyleProp<ViewStyle>
  /** Adds the safe area's padding on iOS. */
  safeArea?: boolean
  useHomePageBg?: boolean
  userTopRightLightStyle?: boolean
  userTopLeftLightStyle?: boolean
  roleSetStyle?: boolean
  showMeteor?: boolean
  showTopRightLight?: boolean
  showGiftBox?: boolean
  /** Scroll offset of the content, in points. The gift box fades while text moves over it. */
  scrolled?: Animated.Value
  children?: ReactNode
}

const FADING = { inputRange: [0, 40], outputRange: [1, 0], extrapolate: 'clamp' } as const

const Cover = ({ source }: { source: ImageSourcePropType }) => (
  <Image source={source} resizeMode="cover" style={styles.cover} />
)

/** The dark background of a page. */
export function PageBackground({
  style,
  safeArea = false,
  useHomePageBg = false,
  userTopRightLightStyle = false,
  userTopLeftLightStyle = false,
  roleSetStyle = false,
  showMeteor = false,
  showTopRightLight = false,
  showGiftBox = false,
  scrolled,
  children,
}: PageBackgroundProps) {
  const isCommon =
    !useHomePageBg &&
    !userTopRightLightStyle &&
    !userTopLeftLightStyle &&
    !StyleSheet.flatten(style)?.backgroundColor
  return (
    <View style={[styles.page, style]}>
      <View pointerEvents="none" style={StyleSheet.absoluteFill}>
        {useHomePageBg && <Cover source={homeBackground} />}
        {isCommon && <Cover source={commonBackground} />}
        {userTopRightLightStyle && <Cover source={rightLight} />}
        {userTopLeftLightStyle && <Cover source={leftLight} />}
        {roleSetStyle && <Image source={roleHeader} resizeMode="stretch" style={styles.roleHeader} />}
        {showMeteor && <Image source={meteor} style={styles.meteor} />}
        {showTopRightLight && <Image source={glow} style={styles.glow} />}
        {showGiftBox && (
          <Animated.View style={[styles.giftBox, { opacity: scrolled?.interpolate(FADING) }]}>
            <Image source={giftGlow} resizeMode="contain" style={styles.cover} />
            <Image source={gift} resizeMode="contain" style={styles.gift} />
          </Animated.View>
        )}
      </View>
      {safeArea && isIOS ? <SafeArea style={styles.content}>{children}</SafeArea> : children}
    </View>
  )
}

const styles = responsiveStyles(() => ({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Theme.of().surface },
  content: { flex: 1 },
  cover: { position: 'absolute', width: '100%', height: '100%' },
  roleHeader: { position: 'absolute', left: 0, top: 0, width: '100%', height: W(843) },
  meteor: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: '100%',
    height: undefined,
    aspectRatio: 750 / 517,
  },
  glow: { position: 'absolute', right: -W(110), top: -W(158), width: W(582), height: W(582) },
  giftBox: {
    position: 'absolute',
    right: 0,
    top: W(119),
    width: W(354),
    height: W(337),
    justifyContent: 'center',
  },
  gift: { alignSelf: 'flex-end', marginRight: W(52), width: W(186), height: W(189) },
}))
