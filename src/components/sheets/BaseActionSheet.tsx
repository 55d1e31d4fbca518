import type { ComponentProps, Ref } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import { safeArea as phone } from '../../native/safeArea'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { Sheet } from './Sheet'

interface BaseActionSheetProps
  extends Pick<
    ComponentProps<typeof Sheet>,
    'children' | 'scrollable' | 'scaleContent' | 'keyboardHeight' | 'isLandscape' | 'label'
  > {
  /** `hide` closes the sheet; the owner removes it afterwards. */
  ref?: Ref<BaseModalHandle>
  /** Fires for a tap beside the sheet, a swipe down and the back key; the owner has to hide the sheet. */
  onBackdropPress?: () => void
  /** Background and corners; dark by default. */
  surfaceStyle?: StyleProp<ViewStyle>
  contentStyle?: StyleProp<ViewStyle>
  /** Adds padding for the home bar. */
  safeArea?: boolean
  /** Android only: ends the sheet above the navigation bar, whose background gets `navigationBarBackgroundColor`. */
  avoidNavigationBar?: boolean
  navigationBarBackgroundColor?: string
  backdropOpacity?: number
  testID?: string
}

/** A sheet that is open as long as it is mounted. */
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
        <View
          style={[
            styles.content,
            safeArea && !isAbove && !box.landscape && { paddingBottom: bar },
            contentStyle,
          ]}
        >
          {typeof children === 'function' ? children(box) : children}
        </View>
      )}
    </Sheet>
  )
}

const styles = responsiveStyles(() => ({
  // On a low screen a list in it gets smaller, not the room for the button below.
  content: { flexShrink: 1 },
  dark: { borderTopLeftRadius: W(40), borderTopRightRadius: W(40), backgroundColor: Palette.card },
}))
