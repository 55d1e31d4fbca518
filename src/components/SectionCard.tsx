import { type ReactNode, useState } from 'react'
import {
  type LayoutRectangle,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native'
import { FitStr } from '../i18n/SourceTextI18n'
import { responsiveStyles, useLayoutScaleWidth, W } from '../look/LayoutScale'
import { Palette } from '../look/Palette'
import { Text } from './basic/Text'

type SectionCardProps = Omit<ViewProps, 'style'> & {
  styles?: StyleProp<ViewStyle>
  /** Source texts, translated here. */
  title?: string
  subTitle?: string
  titleStyle?: StyleProp<TextStyle>
  /** Lays the content out in a row; the title is hidden. */
  row?: boolean
  /** Puts the subtitle below the title. */
  headerColumn?: boolean
  /** A translucent white background instead of an opaque one. */
  opacity?: boolean
  opacityValue?: number
  opacityStyles?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A titled section of a form or detail screen. */
export function SectionCard({
  styles: style,
  title,
  subTitle,
  titleStyle,
  row = false,
  headerColumn = false,
  opacity = false,
  opacityValue = 0.2,
  opacityStyles,
  onLayout,
  children,
  ...view
}: SectionCardProps) {
  useLayoutScaleWidth()
  const [layout, setLayout] = useState<LayoutRectangle>()
  const borderRadius = StyleSheet.flatten(style)?.borderRadius ?? W(12)
  return (
    <>
      {opacity && layout && (
        <View
          pointerEvents="none"
          style={[
            styles.film,
            { left: layout.x, top: layout.y, width: layout.width, height: layout.height },
            { borderRadius, opacity: opacityValue },
            opacityStyles,
          ]}
        />
      )}
      <View
        {...view}
        style={[styles.card, row && styles.row, opacity && styles.clear, style]}
        onLayout={event => {
          if (opacity) setLayout(event.nativeEvent.layout)
          onLayout?.(event)
        }}
      >
        {!row && title ? (
          <View style={[styles.header, headerColumn && styles.headerColumn]}>
            <Text style={[styles.title, titleStyle]}>{FitStr(title)}</Text>
            {subTitle ? <Text style={styles.subTitle}>{FitStr(subTitle)}</Text> : null}
          </View>
        ) : null}
        {children}
      </View>
    </>
  )
}

const SUBTITLE = '#8A8E97'

const styles = responsiveStyles(() => ({
  card: { borderRadius: W(12), backgroundColor: Palette.paper },
  row: { flexDirection: 'row' },
  clear: { backgroundColor: 'transparent' },
  film: { position: 'absolute', backgroundColor: Palette.paper },
  header: { flexDirection: 'row', alignItems: 'center', gap: W(12) },
  headerColumn: { flexDirection: 'column', alignItems: 'flex-start', gap: 0 },
  title: { fontSize: W(28), fontWeight: 'bold', color: Palette.text },
  subTitle: { fontSize: W(24), color: SUBTITLE },
}))
