import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { Text } from '../basic/Text'

interface AskCardProps {
  title: string
  /** Explains the question. */
  note?: string
  /** Its answer isn't known yet: nothing can be changed. */
  isPending?: boolean
  children?: ReactNode
}

/** One thing that a role wants to know, or that can be told it. */
export function AskCard({ title, note, isPending = false, children }: AskCardProps) {
  useLayoutScaleWidth()
  return (
    <View
      aria-busy={isPending}
      pointerEvents={isPending ? 'none' : undefined}
      style={[styles.card, isPending && styles.pending]}
    >
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {!!note && <Text style={styles.note}>{note}</Text>}
      {children}
    </View>
  )
}

const styles = responsiveStyles(() =>
  StyleSheet.create({
    card: {
      marginBottom: W(24),
      paddingTop: W(28),
      paddingHorizontal: W(32),
      paddingBottom: W(32),
      borderRadius: W(24),
      backgroundColor: Palette.card,
    },
    pending: { opacity: 0.72 },
    title: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
    note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  }),
)
