import type { ReactNode } from 'react'
import { View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Text } from '../basic/Text'

interface AskCardProps {
  /** Omitted on a card with several questions, each in an `AskField`. */
  title?: string
  /** Explains the question. */
  note?: string
  /** Blocks input until the current answer has loaded. */
  isPending?: boolean
  /** Shown to the right of title and note. */
  side?: ReactNode
  children?: ReactNode
}

/** A card with a question and its input. */
export function AskCard({ title, note, isPending = false, side, children }: AskCardProps) {
  return (
    <View
      aria-busy={isPending}
      pointerEvents={isPending ? 'none' : undefined}
      style={[styles.card, isPending && styles.pending]}
    >
      {!!title && (
        <View style={styles.head}>
          <View style={styles.words}>
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
            {!!note && <Text style={styles.note}>{note}</Text>}
          </View>
          {side}
        </View>
      )}
      {children}
    </View>
  )
}

interface AskFieldProps {
  title: string
  note: string
  children: ReactNode
}

/** One of several questions on a card. */
export function AskField({ title, note, children }: AskFieldProps) {
  return (
    <View style={styles.field}>
      <View style={styles.fieldHead}>
        <Text role="heading" style={styles.fieldTitle}>
          {title}
        </Text>
        <Text style={styles.note}>{note}</Text>
      </View>
      {children}
    </View>
  )
}

const styles = responsiveStyles(() => ({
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
  head: { flexDirection: 'row', alignItems: 'center', gap: W(24) },
  words: { flex: 1 },
  field: { paddingVertical: W(16) },
  fieldHead: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: W(16) },
  fieldTitle: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
}))
