import { useRef, useState } from 'react'
import { View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { isAndroid } from '../../native/platform'
import type { CascadeItem } from '../../services/pickers/pickerSources'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { ActionSheetRenderer } from './ActionSheetRenderer'
import { cascade } from './cascade'
import { Wheel } from './Wheel'

interface PickerProps {
  pickerData?: readonly CascadeItem[]
  /** Initially selected values, one per column. */
  pickerSelectedData?: readonly string[]
  /** 1 to 3. */
  columns?: number
  titleText?: string
  cancelText?: string
  /** Receives one value per column. */
  pickerConfirm?: (selection: string[]) => void
  pickerCancel?: () => void
}

/**
 * Picks one value in each of up to three columns, where each selection determines the choices of the next column. The
 * owner closes it after both callbacks.
 */
export const CascadePicker = ({ show = false, ...picker }: PickerProps & { show?: boolean }) =>
  ActionSheetRenderer.renderActionSheet(
    [],
    undefined,
    picker.pickerCancel,
    () => <Columns {...picker} />,
    show,
  )

/** Mounted anew each time the picker opens. */
function Columns({
  pickerData = [],
  pickerSelectedData = [],
  columns = 1,
  titleText,
  cancelText,
  pickerConfirm,
  pickerCancel,
}: PickerProps) {
  const [data] = useState(pickerData)
  const [{ selection, lists }, show] = useState(() => cascade(data, pickerSelectedData, columns))
  /** Values at the wheels' present position: "Confirm" takes these, even while a wheel is still turning. */
  const passing = useRef([...selection])
  const turn = (values: string[]) => {
    const next = cascade(data, values, columns)
    passing.current = [...next.selection]
    show(next)
    return next.selection
  }
  return (
    <View testID="CascadePicker" style={styles.picker}>
      <View style={styles.bar}>
        <DebounceButton activeOpacity={0.6} onPress={() => pickerCancel?.()}>
          <Text style={styles.action}>{cancelText || t('common.title.cancel')}</Text>
        </DebounceButton>
        {isAndroid && !!titleText && (
          <Text role="heading" numberOfLines={1} style={styles.title}>
            {titleText}
          </Text>
        )}
        <DebounceButton activeOpacity={0.6} onPress={() => pickerConfirm?.(turn(passing.current))}>
          <Text style={[styles.action, styles.confirm]}>{t('identitySelect.btn.confirm')}</Text>
        </DebounceButton>
      </View>
      <View style={styles.wheels}>
        {lists.map((choices, column) => (
          <Wheel
            key={column}
            choices={choices}
            value={selection[column]!}
            onPass={value => {
              passing.current[column] = value
            }}
            onChange={value => turn(selection.map((old, place) => (place === column ? value : old)))}
          />
        ))}
      </View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  picker: { width: '100%' },
  bar: {
    height: W(112),
    paddingHorizontal: W(40),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  action: { fontSize: W(32), color: Palette.inkQuiet },
  confirm: { fontWeight: '600', color: Palette.accentGround },
  title: { flex: 1, marginHorizontal: W(24), fontSize: W(32), textAlign: 'center', color: Palette.ink },
  wheels: { paddingHorizontal: W(24), flexDirection: 'row' },
}))
