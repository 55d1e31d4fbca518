import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

interface DayButtonProps {
  title: string
  /** Height of the system's bar below the button. */
  inset: number
  /** Looks disabled, but can be pressed: the press tells what is missing. */
  isDim?: boolean
  onPress: () => void
  testID?: string
}

/** The main button at the bottom of a light page. */
export function DayButton({ title, inset, isDim = false, onPress, testID }: DayButtonProps) {
  return (
    <DebounceButton
      testID={testID}
      activeOpacity={0.8}
      style={[styles.button, isDim && styles.dim, { marginBottom: Math.max(inset, 20) }]}
      onPress={() => onPress()}
    >
      <Text numberOfLines={1} style={[styles.title, isDim && styles.dimTitle]}>
        {title}
      </Text>
    </DebounceButton>
  )
}

const BUTTON = '#7152F3'
const DIM = '#CCC1FF'
const DIM_TITLE = '#453585'

const styles = responsiveStyles(() => ({
  button: {
    height: W(104),
    marginTop: W(20),
    alignSelf: 'center',
    width: '87.2%',
    /** In landscape the button keeps its portrait width. */
    maxWidth: W(654),
    borderRadius: W(52),
    alignItems: 'center',
    justifyContent: 'center',
    // Darker than the accent colour, for contrast with the white text.
    backgroundColor: BUTTON,
  },
  dim: { backgroundColor: DIM },
  title: { fontSize: W(32), lineHeight: W(46), fontWeight: '500', color: Palette.text },
  dimTitle: { color: DIM_TITLE },
}))
