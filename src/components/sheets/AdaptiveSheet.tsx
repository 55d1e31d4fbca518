import type { ComponentProps, ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { getLayoutScaleWidth } from '../../look/LayoutScale'
import { SafeAreaLayout } from '../safeArea/SafeAreaLayout'
import { useAndroidInsets } from '../safeArea/useAndroidInsets'
import { type SheetWishes, sheetLayout } from './sheetLayout'

interface SheetBox {
  width: number
  maxHeight: number
  landscape: boolean
  /** Set if the content has to leave room for the navigation bar itself. */
  bottomPadding?: number
}

type SheetContent = ReactNode | ((box: SheetBox) => ReactNode)

export interface AdaptiveSheetProps extends SheetWishes {
  children?: SheetContent
  /** In points; on Android the sheet measures it itself. */
  keyboardHeight?: number
  scrollable?: boolean
}

/** Places the content of a sheet as `sheetLayout` computes it. Touches beside it reach the views below. */
export function AdaptiveSheet({
  children,
  keyboardHeight = 0,
  scrollable = false,
  scaleContent = typeof children !== 'function',
  ...wishes
}: AdaptiveSheetProps) {
  const android = useAndroidInsets()
  return (
    <SafeAreaLayout pointerEvents="box-none">
      {({ width, height, insets }) => {
        const { box, frame, scale, centered, ...content } = sheetLayout(
          {
            width,
            height,
            insets: android.insets ?? insets,
            keyboard: android.insets?.keyboard ?? keyboardHeight,
            scaleWidth: getLayoutScaleWidth(),
          },
          { ...wishes, isLandscape: wishes.isLandscape ?? android.insets?.landscape, scaleContent },
        )
        const child = typeof children === 'function' ? children(content) : children
        return (
          <>
            {android.watch}
            <View style={[styles.box, box]}>
              <View
                style={[
                  styles.frame,
                  frame,
                  centered && styles.centred,
                  scale !== 1 && { transform: [{ scale }] },
                ]}
              >
                {scrollable ? <SheetScroll>{child}</SheetScroll> : child}
              </View>
            </View>
          </>
        )
      }}
    </SafeAreaLayout>
  )
}

/** Grows with its content, and scrolls once it has no more room. */
export const SheetScroll = (props: ComponentProps<typeof ScrollView>) => (
  <ScrollView
    bounces={false}
    overScrollMode="never"
    contentInsetAdjustmentBehavior="never"
    keyboardShouldPersistTaps="handled"
    showsVerticalScrollIndicator={false}
    {...props}
    style={[styles.scroll, props.style]}
  />
)

const styles = StyleSheet.create({
  box: { position: 'absolute', alignItems: 'center', justifyContent: 'center', pointerEvents: 'box-none' },
  frame: { flexShrink: 0, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  centred: { justifyContent: 'center' },
  scroll: { flexGrow: 0, flexShrink: 1 },
})
