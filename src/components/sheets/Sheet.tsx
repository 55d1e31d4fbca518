import { type ComponentRef, type ReactNode, type Ref, useLayoutEffect, useRef, useState } from 'react'
import {
  Animated,
  Keyboard,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'
import { safeArea } from '../../native/safeArea'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Presence } from '../../navigation/Presence'
import { Announcement } from '../Announcement'
import { Backdrop } from '../buttons/Backdrop'
import { AdaptiveSheet, type AdaptiveSheetProps, SheetScroll } from './AdaptiveSheet'
import { useSheetDrag } from './useSheetDrag'

interface SheetProps extends AdaptiveSheetProps {
  ref?: Ref<BaseModalHandle>
  visible?: boolean
  /** From 0 to 1. */
  backdropOpacity?: number
  /** Fires for a tap beside the sheet, a swipe down, and the back key unless `onBackPress` is given. */
  onDismiss?: () => void
  onBackPress?: () => void
  /** Fires after the closing animation that `visible={false}` starts. */
  onClose?: () => void
  /** Background and upper corners. In landscape the lower corners get the same radius. */
  surfaceStyle?: StyleProp<ViewStyle>
  /** Shown below the surface. */
  footer?: (landscape: boolean) => ReactNode
  /** Covers the whole screen, above the sheet. */
  overlay?: ReactNode
  /** Name for screen readers, which say it when the sheet appears. */
  label?: string
  testID?: string
}

/** The base of all sheets: slides in from the bottom, and can be swiped down. */
export function Sheet({
  ref,
  visible,
  backdropOpacity = 0.5,
  onDismiss,
  onBackPress = onDismiss,
  onClose,
  surfaceStyle,
  footer,
  overlay,
  scrollable = false,
  children,
  scaleContent = typeof children !== 'function',
  label,
  testID,
  ...wishes
}: SheetProps) {
  const [presence] = useState(() => new Presence())
  const isStill = useReducedMotion()
  const window = useWindowDimensions()
  const [height, setHeight] = useState(0)
  const isLandscape = wishes.isLandscape ?? window.width > window.height
  // Points that the sheet travels: in landscape it is centred and has further to go.
  const distance = isLandscape ? window.height : height
  const surface = useRef<ComponentRef<typeof View>>(null)
  const scrolled = useRef(0)
  const dragging = useSheetDrag({
    presence,
    surface,
    distance,
    scrolled: scrollable ? scrolled : undefined,
    onDismiss,
  })
  // Without `surfaceStyle` the content draws its own surface, usually with this radius.
  const { borderTopLeftRadius, borderTopRightRadius } =
    StyleSheet.flatten(surfaceStyle ?? { borderTopLeftRadius: W(40), borderTopRightRadius: W(40) }) ?? {}
  const lower = { borderBottomLeftRadius: borderTopLeftRadius, borderBottomRightRadius: borderTopRightRadius }
  const translateY = presence.value.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] })
  const moving = isStill
    ? { opacity: presence.value }
    : { opacity: height ? 1 : 0, transform: [{ translateY }] }

  return (
    <BaseModal
      ref={ref}
      visible={visible}
      presence={presence}
      backdropColor={alpha(Palette.dark, backdropOpacity)}
      onBackPress={onBackPress}
      onClose={onClose}
    >
      <Announcement announceOnMount text={label} />
      <KeyboardLeaves />
      {onDismiss && <Backdrop testID="sheet-backdrop" onPress={onDismiss} />}
      <Animated.View style={[styles.fill, moving]}>
        <AdaptiveSheet {...wishes} scaleContent={scaleContent}>
          {box => {
            const content = typeof children === 'function' ? children(box) : children
            const room = box.maxHeight - (box.landscape ? 0 : safeArea.getInsets().top)
            return (
              <View
                ref={surface}
                role="dialog"
                accessibilityLabel={label}
                onAccessibilityEscape={onDismiss}
                testID={testID}
                style={styles.column}
                onLayout={event => setHeight(event.nativeEvent.layout.height)}
                {...dragging}
              >
                <View style={[styles.surface, surfaceStyle, box.landscape && lower]}>
                  {scrollable ? (
                    <SheetScroll
                      style={{ maxHeight: room }}
                      scrollEventThrottle={16}
                      onScroll={event => {
                        scrolled.current = event.nativeEvent.contentOffset.y
                      }}
                    >
                      {content}
                    </SheetScroll>
                  ) : (
                    content
                  )}
                </View>
                {footer?.(box.landscape)}
              </View>
            )
          }}
        </AdaptiveSheet>
      </Animated.View>
      {overlay}
    </BaseModal>
  )
}

/**
 * Closes the keyboard of the screen below, which would cover the sheet. Rendered before the sheet's content, whose
 * fields may open it again.
 */
function KeyboardLeaves() {
  useLayoutEffect(() => Keyboard.dismiss(), [])
  return null
}

const styles = StyleSheet.create({
  fill: { flex: 1, pointerEvents: 'box-none' },
  column: { width: '100%', maxHeight: '100%' },
  surface: { flexShrink: 1, overflow: 'hidden' },
})
