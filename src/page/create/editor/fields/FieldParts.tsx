import type { ReactNode } from 'react'
import { Image, StyleSheet, View } from 'react-native'
import { Text } from '../../../../components/basic/Text'
import { DebounceButton } from '../../../../components/buttons/DebounceButton'
import { W } from '../../../../look/LayoutScale'
import { Palette } from '../../../../look/Palette'
import { Res } from '../../../../look/Res'
import { responsiveStyles } from '../../../../look/responsiveStyles'
import type { RoleFormField } from '../../../../services/roles/form/RoleForm'

interface FieldFrameProps {
  field: RoleFormField
  /** "12/20". */
  count?: string
  error?: string
  /** Tells why the field can't be answered yet. */
  hint?: string
  children: ReactNode
}

/** A field with its name above and what is wrong below. */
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

interface ChoiceRowProps {
  field: RoleFormField
  value?: string
  placeholder?: string
  isDisabled?: boolean
  onPress(): void
}

/** Shows what is chosen, and opens what there is to choose from. */
export const ChoiceRow = ({ field, value, placeholder = '', isDisabled, onPress }: ChoiceRowProps) => (
  <DebounceButton
    testID={`field-${field.key}`}
    accessibilityLabel={[field.label, value || placeholder].filter(Boolean).join(', ')}
    activeOpacity={0.7}
    disabled={isDisabled}
    style={[styles.box, styles.row, isDisabled && styles.disabled]}
    onPress={onPress}
  >
    <Text numberOfLines={1} style={[styles.value, !value && styles.aside]}>
      {value || placeholder}
    </Text>
    <Image source={Res.icon.next} style={styles.arrow} />
  </DebounceButton>
)

const NOTE = '#FFA94D'

export const styles = responsiveStyles(() =>
  StyleSheet.create({
    frame: { width: '100%', marginTop: W(32) },
    half: { width: '47.5%' },
    head: { marginBottom: W(12), flexDirection: 'row', flexWrap: 'wrap', columnGap: W(12) },
    label: { flexShrink: 1, fontSize: W(24), lineHeight: W(34), color: Palette.text },
    aside: { color: Palette.textQuiet },
    count: { marginLeft: 'auto', color: Palette.textQuiet },
    note: { marginVertical: W(8), fontSize: W(24), lineHeight: W(34), color: NOTE },
    error: { marginTop: W(8), fontSize: W(24), lineHeight: W(34), color: Palette.danger },
    box: {
      minHeight: W(80),
      paddingHorizontal: W(24),
      paddingVertical: W(18),
      borderRadius: W(20),
      backgroundColor: Palette.field,
    },
    row: { flexDirection: 'row', alignItems: 'center' },
    disabled: { opacity: 0.5 },
    value: { flex: 1, fontSize: W(28), lineHeight: W(40), color: Palette.text },
    arrow: { width: W(32), height: W(32), tintColor: Palette.textFaint },
    input: { fontSize: W(28), lineHeight: W(40), color: Palette.text },
    priced: { paddingHorizontal: W(60) },
    diamond: { position: 'absolute', right: W(24), top: W(24) },
    segments: { width: '100%', marginTop: 0 },
    chips: { width: '100%' },
    extra: { marginTop: W(16) },
    switchLabel: { flex: 1, marginRight: W(16) },
  }),
)
