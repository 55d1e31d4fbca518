/*
 * Draws labels as wrapping chips that can be chosen, either one or several at a time. It keeps no
 * selection: presses go to the parent, which passes the new `selList` back. `isSingle` changes
 * only the roles told to screen readers, so the parent has to drop the earlier choice itself.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'

interface CheckBoxGroupProps {
  /** Labels in the order shown. */
  list?: readonly string[]
  /** The selected labels. */
  selList: readonly string[]
  /** Single choice; the default is multiple choice. */
  isSingle?: boolean
  style?: StyleProp<ViewStyle>
  /**
   * Called for chips that are already selected, too; the parent decides whether that deselects
   * them.
   */
  onPress: (chip: { title: string; index: number }) => void
}

export function CheckBoxGroup({ list = [], selList, isSingle = false, style, onPress }: CheckBoxGroupProps) {
  if (!list.length) return null
  return (
    <View role={isSingle ? 'radiogroup' : undefined} style={[styles.chips, style]}>
      {list.map((title, index) => {
        // Compared by label: two equal labels are checked together, and only `index` tells their
        // presses apart.
        const isChosen = selList.includes(title)
        return (
          <TouchableOpacity
            key={index}
            accessibilityRole={isSingle ? 'radio' : 'checkbox'}
            aria-checked={isChosen}
            accessibilityLabel={title}
            style={[styles.chip, isChosen && styles.chosen]}
            onPress={() => onPress({ title, index })}
          >
            <Text style={styles.title}>{title}</Text>
          </TouchableOpacity>
        )
      })}
    </View>
  )
}

/**
 * A chip with one line stays at the minimum of 64, as 34 + 2 × 12 is 58; a second line makes it
 * grow to 92.
 */
const styles = responsiveStyles(() => ({
  chips: { width: W(600), flexDirection: 'row', flexWrap: 'wrap', gap: W(16) },
  chip: {
    minHeight: W(64),
    paddingHorizontal: W(28),
    paddingVertical: W(12),
    borderRadius: W(32),
    justifyContent: 'center',
    backgroundColor: Palette.field,
  },
  chosen: { backgroundColor: Palette.accent },
  title: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
}))
