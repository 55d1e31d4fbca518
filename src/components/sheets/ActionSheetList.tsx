import { Fragment, useRef } from 'react'
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import { borderWidth, responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { DiamondIcon } from '../DiamondIcon'
import { BaseActionSheet } from './BaseActionSheet'
import { SheetHandle } from './SheetHandle'

/** May have further fields: `onPress` receives the same object. */
export interface ActionSheetItem {
  title: string
  /** Price in diamonds; hidden if 0. */
  diamonds?: number
  subtitle?: string
  /** Hints for a good result, one per line. */
  wishes?: readonly string[]
  disabled?: boolean
  /** Shown below all other rows, apart from them. */
  isApart?: boolean
  textStyle?: StyleProp<TextStyle>
  containerStyle?: StyleProp<ViewStyle>
  testID?: string
}

interface ActionSheetListProps<Item extends ActionSheetItem> {
  data: readonly Item[]
  style?: StyleProp<ViewStyle>
  /** Rounds the upper corners. */
  radiusTop?: boolean
  /** Draws lines between the rows. */
  divider?: boolean
  /** Fires after the sheet has closed. */
  onPress?: (item: Item) => void
  /** Fires after the sheet has closed without a choice. */
  onClose?: () => void
}

/** A sheet with a list of actions. The owner removes it after either callback. */
export function ActionSheetList<Item extends ActionSheetItem>({
  data,
  style,
  radiusTop = true,
  divider = true,
  onPress,
  onClose,
}: ActionSheetListProps<Item>) {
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
        <Fragment key={index}>
          {item.isApart && <View style={styles.gap} />}
          <DebounceButton
            testID={item.testID}
            activeOpacity={0.6}
            disabled={item.disabled}
            style={[
              styles.row,
              divider && index < data.length - 1 && !data[index + 1]!.isApart && styles.line,
              item.disabled && styles.disabled,
              item.containerStyle,
            ]}
            onPress={() => sheet.current?.hide(() => onPress?.(item))}
          >
            <View style={styles.head}>
              <Text style={[styles.title, item.textStyle]}>{item.title}</Text>
              {!!item.diamonds && (
                <>
                  <DiamondIcon />
                  <Text style={styles.title}>{item.diamonds}</Text>
                </>
              )}
            </View>
            {!!item.subtitle && <Text style={styles.subtitle}>{item.subtitle}</Text>}
            {item.wishes?.map(wish => (
              <Text key={wish} style={[styles.subtitle, styles.wish]}>
                {wish}
              </Text>
            ))}
          </DebounceButton>
        </Fragment>
      ))}
    </BaseActionSheet>
  )
}

const WISH = '#FFB36B'

const styles = responsiveStyles(() => ({
  surface: { backgroundColor: Palette.card },
  rounded: { borderTopLeftRadius: W(40), borderTopRightRadius: W(40) },
  row: {
    minHeight: W(112),
    paddingVertical: W(24),
    paddingHorizontal: W(48),
    alignItems: 'center',
    justifyContent: 'center',
  },
  gap: { height: W(16), backgroundColor: Palette.well },
  line: { borderBottomWidth: borderWidth, borderBottomColor: alpha(Palette.light, 0.08) },
  disabled: { opacity: 0.4 },
  head: { flexDirection: 'row', alignItems: 'center', columnGap: W(8) },
  title: { flexShrink: 1, fontSize: W(32), lineHeight: W(46), textAlign: 'center', color: Palette.text },
  subtitle: {
    marginTop: W(4),
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.textQuiet,
  },
  wish: { color: WISH },
}))
