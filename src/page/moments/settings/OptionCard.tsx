import type { ReactNode } from 'react'
import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { LEFT, RIGHT } from '../../../components/buttons/GradientButton'
import { GradientText } from '../../../components/GradientText'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

interface OptionCardProps {
  title: string
  /** Small text behind the title. */
  aside?: string
  note?: string
  isChosen: boolean
  /** Draws the title in a gradient. */
  isSpecial?: boolean
  /** Replaces the radio mark beside the title; the note then spans the card. */
  side?: ReactNode
  /** Without it the option is disabled. */
  onPress?(): void
  /** Controls of the option; pressing them doesn't choose it. */
  children?: ReactNode
  testID?: string
}

/** A radio option with a title and a note. */
export const OptionCard = ({
  title,
  aside,
  note,
  isChosen,
  isSpecial = false,
  side,
  onPress,
  children,
  testID,
}: OptionCardProps) => (
  <View style={[styles.card, isChosen && styles.chosen]}>
    <View style={styles.line}>
      <TouchableOpacity
        testID={testID}
        accessibilityRole="radio"
        accessibilityLabel={[title, aside, note].filter(Boolean).join(', ')}
        aria-checked={isChosen}
        disabled={!onPress}
        style={styles.words}
        onPress={onPress}
      >
        <View style={styles.names}>
          {isSpecial ? (
            <GradientText
              ignoreWhenInActive={false}
              colors={WARM}
              start={LEFT}
              end={RIGHT}
              text={title}
              textStyle={styles.title}
            />
          ) : (
            <Text style={styles.title}>{title}</Text>
          )}
          {!!aside && <Text style={styles.aside}>{aside}</Text>}
        </View>
        {!side && !!note && <Text style={styles.note}>{note}</Text>}
      </TouchableOpacity>
      {side ?? (
        <View style={[styles.mark, isChosen && styles.marked]}>
          {isChosen && <View style={styles.dot} />}
        </View>
      )}
    </View>
    {!!side && !!note && <Text style={[styles.note, styles.below]}>{note}</Text>}
    {children}
  </View>
)

const WARM = [Palette.gold, Palette.pink, Palette.sky]
const MARKED = '#A996FF'

const styles = responsiveStyles(() => ({
  card: {
    paddingVertical: W(22),
    paddingHorizontal: W(24),
    borderRadius: W(24),
    borderWidth: 1.5,
    borderColor: 'transparent',
    backgroundColor: alpha(Palette.accentText, 0.07),
  },
  chosen: { borderColor: Palette.chosen, backgroundColor: alpha(Palette.accent, 0.26) },
  line: { flexDirection: 'row', alignItems: 'center', gap: W(20) },
  words: { flex: 1, alignItems: 'flex-start' },
  names: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: W(12) },
  title: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  aside: { fontSize: W(22), lineHeight: W(32), color: Palette.textQuiet },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  below: { marginTop: W(8) },
  mark: {
    width: W(44),
    height: W(44),
    borderRadius: W(22),
    borderWidth: W(3),
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: alpha(Palette.light, 0.4),
  },
  marked: { borderColor: MARKED },
  dot: { width: W(20), height: W(20), borderRadius: W(10), backgroundColor: Palette.light },
}))
