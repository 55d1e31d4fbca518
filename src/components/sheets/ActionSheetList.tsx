import { useRef } from 'react'
import { type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from 'react-native'
import { borderWidth, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { BaseActionSheet } from './BaseActionSheet'
import { SheetHandle } from './SheetHandle'

/** An owner may put more into an item: it gets the item itself back. */
interface ActionSheetItem {
  title: string
  subtitle?: string
  disabled?: boolean
  textStyle?: StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
}

interface ActionSheetListProps<Item extends ActionSheetItem> {
  data: readonly Item[]
  style?: StyleProp<ViewStyle>
  /** Rounded upper corners. */
  radiusTop?: boolean
  /** A line between the rows. */
  divider?: boolean
  /** A row was chosen, and the sheet has gone. */
  onPress?: (item: Item) => void
  /** The sheet has gone without a choice. */
  onClose?: () => void
}

/** Offers a few things to choose from. Its owner takes it away when it has spoken. */
export function ActionSheetList<Item extends ActionSheetItem>({
  data,
  style,
  radiusTop = true,
  divider = true,
  onPress,
  onClose,
}: ActionSheetListProps<Item>) {
  useLayoutScaleWidth()
  const sheet = useRef<BaseModalHandle>(null)
  const close = () => sheet.current?.hide(onClose)
  return (
    <BaseActionSheet
      ref={sheet}
      safeArea
      scrollable
      testID="ActionSheetList"
      surfaceStyle={[styles.surface, radiusTop && styles.rounded, style]}
      onBackdropPress={close}
    >
      <SheetHandle />
      {data.map((item, index) => (
        <DebounceButton
          key={index}
          activeOpacity={0.6}
          disabled={item.disabled}
          style={[
            styles.row,
            divider && index < data.length - 1 && styles.line,
            item.disabled && styles.disabled,
            item.containerStyle,
          ]}
          onPress={() => sheet.current?.hide(() => onPress?.(item))}
        >
          <Text style={[styles.title, item.textStyle]}>{item.title}</Text>
          {!!item.subtitle && <Text style={styles.subtitle}>{item.subtitle}</Text>}
        </DebounceButton>
      ))}
    </BaseActionSheet>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    surface: { backgroundColor: Palette.card },
    rounded: { borderTopLeftRadius: W(40), borderTopRightRadius: W(40) },
    row: {
      minHeight: W(112),
      paddingVertical: W(24),
      paddingHorizontal: W(48),
      alignItems: 'center',
      justifyContent: 'center',
    },
    line: { borderBottomWidth: borderWidth, borderBottomColor: alpha(Palette.light, 0.08) },
    disabled: { opacity: 0.4 },
    title: { fontSize: W(32), lineHeight: W(46), textAlign: 'center', color: Palette.text },
    subtitle: {
      marginTop: W(4),
      fontSize: W(24),
      lineHeight: W(34),
      textAlign: 'center',
      color: Palette.textQuiet,
    },
  }),
)
