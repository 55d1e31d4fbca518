import type { ReactNode } from 'react'
import { View } from 'react-native'
import { Text } from '../../components/basic/Text'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'

export const InvitationCard = ({ title, children }: { title?: string; children: ReactNode }) => (
  <View style={styles.card}>
    {title !== undefined && (
      <Text role="heading" style={styles.heading}>
        {title}
      </Text>
    )}
    {children}
  </View>
)

const LINK = '#C6B8FF'
const CARD = '#2C244F'

export const cardTexts = responsiveStyles(() => ({
  words: { fontSize: W(28), lineHeight: W(40), color: Palette.textSoft },
  note: { fontSize: W(24), lineHeight: W(36), color: alpha(Palette.text, 0.7) },
  link: { fontSize: W(26), color: LINK },
}))

const styles = responsiveStyles(() => ({
  card: { padding: W(32), borderRadius: W(40), gap: W(24), backgroundColor: CARD },
  heading: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
}))
