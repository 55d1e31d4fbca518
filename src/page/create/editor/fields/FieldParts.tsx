import type { ComponentProps, ReactNode } from 'react'
import { View } from 'react-native'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { DarkChoice } from '../../../../components/inputs/DarkField'
import { responsiveStyles, W } from '../../../../look/LayoutScale'
import { Palette } from '../../../../look/Palette'
import type { RoleFormField } from '../../../../services/roles/form/RoleForm'

interface FieldFrameProps {
  field: RoleFormField
  /** Typed and allowed characters, such as "12/20". */
  count?: string
  error?: string
  /** Why the field can't be answered yet. */
  hint?: string
  children: ReactNode
}

/** A field with its label above and its error below. */
export const FieldFrame = ({ field, count, error, hint, children }: FieldFrameProps) => (
  <View style={[styles.frame, field.width === 'half' && styles.half]}>
    {!!field.label && (
      <View style={styles.head}>
        <Text style={styles.label}>
          {field.label}
          {field.required ? '*' : ''}
        </Text>
        {!!field.subLabel && <Text style={[styles.label, styles.aside]}>{field.subLabel}</Text>}
        {!!count && <Text style={[styles.label, styles.count]}>{count}</Text>}
      </View>
    )}
    {!!field.description && field.type !== 'radio' && <Text style={styles.note}>{field.description}</Text>}
    {children}
    {!!error && <Text style={styles.error}>{error}</Text>}
    {!!hint && <Text style={styles.note}>{hint}</Text>}
  </View>
)

type ChoiceRowProps = Omit<ComponentProps<typeof DarkChoice>, 'label' | 'isLabelHidden' | 'testID'> & {
  field: RoleFormField
}

/** Shows the chosen value, and opens the choices. */
export const ChoiceRow = ({ field, ...choice }: ChoiceRowProps) => (
  <DarkChoice isLabelHidden testID={`field-${field.key}`} label={field.label ?? ''} {...choice} />
)

interface LongTextProps {
  /** Read by screen readers before the text. */
  label?: string
  text: string
  placeholder?: string
  /** In design units. */
  height: number
  onPress(): void
  testID: string
}

/** In design units: the padding above and below the text, and the line height. */
const PADDING = 18
const LINE = 40
/** Characters shown. More never fit, and laying out a very long text would slow down typing. */
const MAX_SHOWN = 2000

/**
 * Shows the beginning of a text that is edited in a modal. The whole text could push the other fields off the screen.
 */
export const LongText = ({
  label,
  text: whole,
  placeholder = '',
  height,
  onPress,
  testID,
}: LongTextProps) => {
  const text = whole.slice(0, MAX_SHOWN)
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={[label, text || placeholder].filter(Boolean).join(', ')}
      activeOpacity={0.8}
      style={[styles.box, { minHeight: W(height) }]}
      onPress={onPress}
    >
      <Text
        numberOfLines={text ? Math.max(2, Math.floor((height - 2 * PADDING) / LINE)) : undefined}
        style={[styles.input, !text && styles.aside]}
      >
        {text || placeholder}
      </Text>
    </DebounceButton>
  )
}

const NOTE = '#FFA94D'

export const styles = responsiveStyles(() => ({
  frame: { width: '100%', marginTop: W(32) },
  half: { width: '47.5%' },
  head: { marginBottom: W(12), flexDirection: 'row', flexWrap: 'wrap', columnGap: W(12) },
  label: { flexShrink: 1, fontSize: W(24), lineHeight: W(34), color: Palette.text },
  aside: { color: Palette.textQuiet },
  count: { marginLeft: 'auto', color: Palette.textQuiet },
  note: { marginVertical: W(8), fontSize: W(24), lineHeight: W(34), color: NOTE },
  error: { marginTop: W(8), fontSize: W(24), lineHeight: W(34), color: Palette.danger },
  box: {
    width: '100%',
    paddingHorizontal: W(24),
    paddingVertical: W(PADDING),
    borderRadius: W(20),
    backgroundColor: Palette.field,
  },
  input: { fontSize: W(28), lineHeight: W(LINE), color: Palette.text },
  priced: { paddingHorizontal: W(60) },
  diamond: { position: 'absolute', right: W(24), top: W(24) },
  segments: { width: '100%', marginTop: 0 },
  chips: { width: '100%' },
  extra: { marginTop: W(16) },
}))
