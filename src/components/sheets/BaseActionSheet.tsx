import type { Ref } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { responsiveStyles } from '../../look/responsiveStyles'
import { isAndroid } from '../../native/platform'
import { safeArea as phone } from '../../native/safeArea'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import type { AdaptiveSheetProps } from './AdaptiveSheet'
import { Sheet } from './Sheet'

interface BaseActionSheetProps
  extends Pick<
    AdaptiveSheetProps,
    'children' | 'scrollable' | 'scaleContent' | 'keyboardHeight' | 'isLandscape'
  > {
  /** Lets it leave; its owner takes it away afterwards. */
  ref?: Ref<BaseModalHandle>
  /** People want it gone: a tap beside it, a pull, the back key. Its owner hides it. */
  onBackdropPress?: () => void
  /** Background and corners; it is dark unless told otherwise. */
  surfaceStyle?: StyleProp<ViewStyle>
  contentStyle?: StyleProp<ViewStyle>
  /** Keeps the content clear of the home bar. */
  safeArea?: boolean
  /** Android: stands above the navigation bar, with a strip of this colour under it. */
  avoidNavigationBar?: boolean
  navigationBarBackgroundColor?: string
  backdropOpacity?: number
  testID?: string
}

/** A sheet that is there as long as its owner draws it. */
export function BaseActionSheet({
  onBackdropPress,
  surfaceStyle = styles.dark,
  contentStyle,
  safeArea = false,
  avoidNavigationBar = false,
  navigationBarBackgroundColor,
  children,
  scaleContent = typeof children !== 'function',
  ...sheet
}: BaseActionSheetProps) {
  const bar = phone.getInsets().bottom
  const isAbove = avoidNavigationBar && isAndroid
  return (
    <Sheet
      {...sheet}
      surfaceStyle={surfaceStyle}
      scaleContent={scaleContent}
      onDismiss={onBackdropPress}
      footer={landscape =>
        isAbove && !landscape ? (
          <View style={{ height: bar, backgroundColor: navigationBarBackgroundColor }} />
        ) : null
      }
    >
      {box => (
        <View style={[safeArea && !isAbove && !box.landscape && { paddingBottom: bar }, contentStyle]}>
          {typeof children === 'function' ? children(box) : children}
        </View>
      )}
    </Sheet>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    dark: { borderTopLeftRadius: W(40), borderTopRightRadius: W(40), backgroundColor: Palette.card },
  }),
)
