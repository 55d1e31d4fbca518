import { type ComponentRef, useEffect, useRef } from 'react'
import { Image, type ImageSourcePropType, ScrollView } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { LEFT, RIGHT } from '../buttons/GradientButton'
import { GradientText } from '../GradientText'

interface TextTabsProps<Value extends string | number> {
  tabs: readonly { title: string; value: Value; icon?: ImageSourcePropType }[]
  selected?: Value
  /** Larger, for tabs that serve as the screen's title. */
  isTitle?: boolean
  /** Makes all tabs equally wide. */
  isEven?: boolean
  onTab(value: Value): void
}

/** Tabs that select which part of a list is shown. */
export function TextTabs<Value extends string | number>({
  tabs,
  selected,
  isTitle = false,
  isEven = false,
  onTab,
}: TextTabsProps<Value>) {
  const row = useRef<ComponentRef<typeof ScrollView>>(null)
  const places = useRef(new Map<Value, number>()).current
  // Scrolls to a tab that was selected elsewhere and is out of view.
  useEffect(() => {
    const place = selected === undefined ? undefined : places.get(selected)
    if (place !== undefined) row.current?.scrollTo({ x: Math.max(0, place - W(BEFORE)) })
  }, [selected, places])
  return (
    <ScrollView
      ref={row}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      style={isTitle ? styles.titles : styles.tabs}
      contentContainerStyle={[styles.row, !isTitle && styles.margin, isEven && styles.whole]}
    >
      {tabs.map(({ title, value, icon }) => {
        const isSelected = value === selected
        return (
          <TouchableOpacity
            key={value}
            testID={`tab-${value}`}
            accessibilityRole="tab"
            accessibilityLabel={title}
            aria-selected={isSelected}
            activeOpacity={0.7}
            style={[styles.tab, isEven && styles.even]}
            onLayout={({ nativeEvent }) => places.set(value, nativeEvent.layout.x)}
            onPress={() => onTab(value)}
          >
            {icon && <Image source={icon} style={styles.icon} />}
            {isSelected ? (
              <GradientText active text={title} textStyle={[styles.chosen, isTitle && styles.large]} />
            ) : (
              <Text style={styles.title}>{title}</Text>
            )}
            {isSelected && isTitle && (
              <LinearGradient colors={UNDERLINE} start={LEFT} end={RIGHT} style={styles.underline} />
            )}
          </TouchableOpacity>
        )
      })}
    </ScrollView>
  )
}

/** Design units of the previous tab that stay visible, to show that there is one. */
const BEFORE = 120
const UNDERLINE = [Palette.accentLight, alpha(Palette.accentLight, 0)]

const styles = responsiveStyles(() => ({
  tabs: { flexGrow: 0, flexShrink: 0 },
  titles: { flex: 1 },
  row: { alignItems: 'center', columnGap: W(36) },
  margin: { paddingHorizontal: W(42) },
  tab: { minHeight: W(72), flexDirection: 'row', alignItems: 'center', gap: W(8) },
  whole: { width: '100%', columnGap: 0 },
  even: { flex: 1, justifyContent: 'center' },
  icon: { width: W(24), height: W(24), opacity: 0.6 },
  title: { fontSize: W(28), lineHeight: W(40), color: Palette.textQuiet },
  chosen: { fontSize: W(32), lineHeight: W(46), fontWeight: '700' },
  large: { fontSize: W(36), lineHeight: W(52) },
  underline: {
    position: 'absolute',
    left: 0,
    bottom: W(4),
    width: W(40),
    height: W(6),
    borderRadius: W(3),
  },
}))
