import type { ReactNode } from 'react'
import { View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { DashedLine } from './DashedLine'
import { momentDay } from './momentTime'

interface DayCardProps {
  time: string | undefined
  children: ReactNode
}

/** A card headed by a day. */
export const DayCard = ({ time, children }: DayCardProps) => (
  <View testID="day" style={styles.card}>
    <View style={styles.chip}>
      <Text role="heading" numberOfLines={1} style={styles.day}>
        {momentDay(time)}
      </Text>
    </View>
    <View style={styles.body}>
      <DashedLine style={styles.line} />
      <View style={styles.content}>{children}</View>
    </View>
  </View>
)

const styles = responsiveStyles(() => ({
  card: { marginBottom: W(32) },
  chip: {
    alignSelf: 'flex-start',
    height: W(48),
    paddingHorizontal: W(24),
    borderRadius: W(24),
    borderWidth: 1,
    justifyContent: 'center',
    borderColor: alpha(Palette.light, 0.4),
    backgroundColor: alpha(Palette.light, 0.1),
  },
  day: { fontSize: W(24), lineHeight: W(34), color: Palette.text },
  body: { marginTop: W(12), flexDirection: 'row' },
  line: { marginLeft: W(36), marginRight: W(24) },
  content: { flex: 1, paddingVertical: W(12) },
}))
