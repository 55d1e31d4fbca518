import { type ReactNode, useContext } from 'react'
import { Image, type StyleProp, type TextStyle, View } from 'react-native'
import borderedBack from '../assets/common/icon_nav_back_border.png'
import { t } from '../i18n/KeyedI18n'
import { FitStr } from '../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { Res } from '../look/Res'
import { isAndroid } from '../native/platform'
import { safeArea as phone } from '../native/safeArea'
import { ScreenContext } from '../navigation/toolkit/Layers'
import { Text } from './basic/Text'
import { TouchableOpacity } from './basic/TouchableOpacity'
import { DebounceButton } from './buttons/DebounceButton'
import { SafeArea } from './safeArea/SafeArea'

interface ActionBarProps {
  /** Adds the top inset; false where the screen adds it itself. */
  safeArea?: boolean
  /** A source text; it is translated here. */
  title?: string
  titleColor?: string
  titlePress?: () => void
  backgroundColor?: string
  hideBackNav?: boolean
  borderBackBtn?: boolean
  backIconColor?: string
  /**
   * Replaces closing the screen, for going back a step inside it. Questions and saving before closing belong in the
   * screen's `leave`.
   */
  backPress?: () => void
  /** Shown after the back button. */
  leftCustomNode?: ReactNode
  /** Shown at the right end. */
  menuNodes?: ReactNode
  showRightBtn?: boolean
  /** A source text; it is translated here. */
  btnText?: string
  btnTextStyle?: StyleProp<TextStyle>
  btnPress?: () => void
}

/** The top bar of a screen: back button, title and actions. */
export function ActionBar({
  safeArea = true,
  title,
  titleColor = Palette.text,
  titlePress,
  backgroundColor,
  hideBackNav = false,
  borderBackBtn = false,
  backIconColor,
  backPress,
  leftCustomNode,
  menuNodes,
  showRightBtn = false,
  btnText,
  btnTextStyle,
  btnPress,
}: ActionBarProps) {
  const screen = useContext(ScreenContext)
  const statusBar = isAndroid ? phone.getInsets().top : 0
  const heading = title ? (
    <Text
      role="heading"
      numberOfLines={1}
      suppressHighlighting
      style={[styles.title, { color: titleColor }]}
      onPress={titlePress}
    >
      {FitStr(title)}
    </Text>
  ) : null
  const bar = (
    <View style={[styles.bar, { marginTop: statusBar, backgroundColor }]}>
      {heading}
      <View style={styles.left}>
        {!hideBackNav && (
          <TouchableOpacity
            testID="back"
            accessibilityLabel={t('common.btn.return')}
            hitSlop={borderBackBtn ? styles.borderedReach : styles.reach}
            onPress={backPress ?? (() => screen?.instance?.leave?.())}
          >
            {borderBackBtn ? (
              <Image source={borderedBack} style={styles.borderedBack} />
            ) : (
              <Image
                source={Res.icon.back}
                style={[styles.back, backIconColor ? { tintColor: backIconColor } : null]}
              />
            )}
          </TouchableOpacity>
        )}
        {leftCustomNode}
      </View>
      <View style={styles.right}>
        {menuNodes}
        {showRightBtn && (
          <DebounceButton activeOpacity={0.7} meaning={btnText} onPress={btnPress}>
            <Text style={[styles.action, btnTextStyle]}>{FitStr(btnText)}</Text>
          </DebounceButton>
        )}
      </View>
    </View>
  )
  return safeArea ? <SafeArea edges={['top', 'left', 'right']}>{bar}</SafeArea> : bar
}

const styles = responsiveStyles(() => ({
  bar: {
    height: W(96),
    paddingHorizontal: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  left: {
    position: 'absolute',
    left: W(24),
    top: 0,
    bottom: 0,
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
  },
  right: {
    position: 'absolute',
    right: W(32),
    top: 0,
    bottom: 0,
    flexDirection: 'row',
    alignItems: 'center',
  },
  /** Leaves room for the back button and an action. */
  title: { maxWidth: '70%', fontSize: W(32), lineHeight: W(46), fontWeight: '700', textAlign: 'center' },
  back: { width: W(40), height: W(40) },
  borderedBack: { width: W(52), height: W(52) },
  action: { height: W(56), lineHeight: W(56), fontSize: W(28), fontWeight: '400', color: Palette.dark },
  reach: { top: W(32), bottom: W(32), left: W(42), right: W(42) },
  borderedReach: { top: W(32), bottom: W(32), left: W(32), right: W(24) },
}))
