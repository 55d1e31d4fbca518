/*
 * Shows a list of options over the screen, placed by the measured position of the field it belongs
 * to. The room above and below that field decides the side and the greatest height, and longer
 * lists scroll. The parent holds the state: a press only reports the row's index, and the backdrop
 * or the back button only asks to close.
 */
import { Image, ScrollView, useWindowDimensions, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { Colors } from '../../look/Colors'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Typography } from '../../look/Typography'
import { safeArea } from '../../native/safeArea'
import { BaseModal } from '../../navigation/BaseModal'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { Backdrop } from '../buttons/Backdrop'
import { useKeyboardHeight } from '../keyboard/useKeyboardHeight'

export interface DropdownRow {
  /**
   * May repeat, since the list adds the index to it.
   */
  key: string
  /** The text that the field receives. */
  value: string
  /** The text shown in the list. */
  name: string
}

interface AnchoredDropdownListProps {
  data: readonly DropdownRow[]
  /**
   * An index outside `data`, such as -1, leaves all rows unchecked.
   */
  checkedIndex: number
  /** Position and size of the field, relative to the window. */
  anchor: { x: number; y: number; width: number; height: number }
  /**
   * Receives a position in `data`, so the parent has to look it up in the same array. The list
   * doesn't close itself afterwards.
   */
  onDropdownSelected: (index: number) => void
  onDropdownClose: () => void
}

const HEIGHT = 420
/**
 * Sets the height of a row and also the estimate of the room needed, so the two can't drift apart.
 */
const ROW = 100

/** A dropdown list below a field, or above it if there is no room below. */
export function AnchoredDropdownList({
  data,
  checkedIndex,
  anchor: { x, y, width, height },
  onDropdownSelected,
  onDropdownClose,
}: AnchoredDropdownListProps) {
  const window = useWindowDimensions()
  const keyboardHeight = useKeyboardHeight(true, { needsHelp: true })
  const insets = safeArea.getInsets()
  const above = y - insets.top
  // An open keyboard covers the bottom inset, so the larger of the two counts, not their sum.
  const below = window.height - Math.max(insets.bottom, keyboardHeight) - y - height
  // The list goes above only if it doesn't fit below and there is more room above. Say W(100) is
  // 50 and W(420) is 210: three rows need 150, so with 120 below and 300 above it opens upwards.
  // With 120 below and 90 above it stays below and scrolls.
  const isAbove = below < Math.min(W(HEIGHT), data.length * W(ROW)) && below < above
  // Upwards, the panel is fixed by its bottom edge, at the top of the field. A short list
  // therefore still touches the field, whatever its height.
  const place = {
    ...(isAbove ? { bottom: window.height - y } : { top: y + height }),
    maxHeight: Math.min(W(HEIGHT), isAbove ? above : below),
  }
  // The backdrop comes before the panel, so the panel lies on top and gets its own touches.
  // Persisting taps lets the first press choose a row even while the keyboard is open.
  return (
    <BaseModal onBackPress={onDropdownClose}>
      <Backdrop accessibilityLabel={t('common.title.cancel')} onPress={onDropdownClose} />
      <View role="radiogroup" testID="dropdown" style={[styles.panel, place, { left: x, width }]}>
        <ScrollView showsVerticalScrollIndicator={false} keyboardShouldPersistTaps="always">
          {data.map(({ key, name }, index) => {
            const isChecked = index === checkedIndex
            return (
              <TouchableOpacity
                key={`${key} ${index}`}
                accessibilityRole="radio"
                aria-checked={isChecked}
                style={[styles.row, isChecked && styles.checked]}
                onPress={() => onDropdownSelected(index)}
              >
                <Text numberOfLines={1} style={[Typography.text, styles.name, isChecked && styles.chosen]}>
                  {name}
                </Text>
                {isChecked && <Image source={Res.icon.selected} style={styles.mark} />}
              </TouchableOpacity>
            )
          })}
        </ScrollView>
      </View>
    </BaseModal>
  )
}

const CHOSEN_GROUND = '#F8F2FE'

const styles = responsiveStyles(() => ({
  panel: {
    position: 'absolute',
    borderWidth: 1,
    borderColor: Colors.dividingLine,
    borderRadius: W(24),
    overflow: 'hidden',
    backgroundColor: Palette.paper,
    // Sets the list off from the page, which is white, too.
    boxShadow: `0 8px 28px ${alpha(Palette.night, 0.18)}`,
  },
  row: {
    height: W(ROW),
    paddingHorizontal: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  checked: { borderRadius: W(24), backgroundColor: CHOSEN_GROUND },
  name: { flexShrink: 1, color: Palette.ink },
  chosen: { color: Palette.accent },
  mark: { width: W(40), height: W(40), tintColor: Palette.accent },
}))
