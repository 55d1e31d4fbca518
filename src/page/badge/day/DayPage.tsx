import type { ComponentProps, ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { PillButton } from '../../../components/buttons/PillButton'
import { TitledPage } from '../../../components/TitledPage'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

// Pages that connect a badge are light, like the system's settings.

const GROUND = '#F3F1FA'
const LINE = '#ECEAF4'
const BUTTON = '#ECE6FF'

/** Screen options of a light page. */
export const DAY = {
  statusBar: { style: 'dark' as const },
  layout: { componentBackgroundColor: GROUND },
}

type DayPageProps = Pick<ComponentProps<typeof TitledPage>, 'title' | 'children' | 'over'>

export const DayPage = (page: DayPageProps) => (
  <TitledPage
    {...page}
    bar={{ titleColor: Palette.ink, backIconColor: Palette.ink }}
    ground={{ style: { backgroundColor: GROUND } }}
  />
)

/** A white card. Its rows draw the lines between them. */
export function DayCard({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  return (
    <View style={[styles.card, style]}>
      <View style={styles.lineless}>{children}</View>
    </View>
  )
}

export const DayRow = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.row, style]}>{children}</View>
)

export const DayHeading = ({ children }: { children: string }) => (
  <Text role="heading" style={styles.heading}>
    {children}
  </Text>
)

/** The small button of a row. */
export const DayButton = (props: ComponentProps<typeof PillButton>) => (
  <PillButton {...props} buttonStyle={styles.button} textStyle={styles.buttonText} />
)

const styles = responsiveStyles(() => ({
  card: { borderRadius: W(24), overflow: 'hidden', backgroundColor: Palette.paper },
  lineless: { marginTop: -PIXEL },
  row: {
    minHeight: W(112),
    marginLeft: W(28),
    paddingRight: W(24),
    paddingVertical: W(20),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(20),
    borderTopWidth: PIXEL,
    borderColor: LINE,
  },
  heading: {
    marginTop: W(40),
    marginBottom: W(18),
    fontSize: W(28),
    lineHeight: W(40),
    fontWeight: '700',
    color: Palette.ink,
  },
  button: { height: W(60), paddingHorizontal: W(30), borderWidth: 0, backgroundColor: BUTTON },
  buttonText: { fontSize: W(26), fontWeight: '600', color: Palette.inkAccent },
}))
