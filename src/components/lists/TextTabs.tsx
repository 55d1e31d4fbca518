import { ScrollView, StyleSheet } from 'react-native'
import { W } from '../../look/LayoutScale'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { GradientText } from '../GradientText'

interface TextTabsProps<Value extends string | number> {
  tabs: readonly { title: string; value: Value }[]
  selected: Value
  onTab(value: Value): void
}

/** Which part of a list is shown. */
export function TextTabs<Value extends string | number>({ tabs, selected, onTab }: TextTabsProps<Value>) {
  useLayoutScaleWidth()
  return (
    <ScrollView
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={styles.tabs}
      contentContainerStyle={styles.row}
    >
      {tabs.map(({ title, value }) => (
        <DebounceButton
          key={value}
          testID={`tab-${value}`}
          accessibilityRole="tab"
          accessibilityLabel={title}
          aria-selected={value === selected}
          activeOpacity={0.7}
          style={styles.tab}
          onPress={() => onTab(value)}
        >
          {value === selected ? (
            <GradientText active text={title} textStyle={styles.chosen} />
          ) : (
            <Text style={styles.title}>{title}</Text>
          )}
        </DebounceButton>
      ))}
    </ScrollView>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    tabs: { flexGrow: 0 },
    row: { paddingHorizontal: W(42), columnGap: W(36) },
    tab: { minHeight: W(72), justifyContent: 'center' },
    title: { fontSize: W(28), lineHeight: W(40), color: 'rgba(255, 255, 255, 0.6)' },
    chosen: { fontSize: W(32), lineHeight: W(46), fontWeight: '700' },
  }),
)
