import { type ComponentProps, type ComponentRef, useEffect, useRef, useState } from 'react'
import { Image, type View } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { DebounceButton } from '../buttons/DebounceButton'
import { AnchoredDropdownList, type DropdownRow } from './AnchoredDropdownList'
import { FramedInput } from './FramedInput'

interface DropdownInputProps {
  data?: readonly DropdownRow[]
  /** A new value replaces what was typed. */
  defaultValue?: string
  placeholder?: string
  checkedIndex?: number
  /** False: typing is possible only while `data` is empty. */
  editable?: boolean
  arrowIcon?: boolean
  /** Makes the list as wide as the field instead of as wide as a form. */
  matchAnchorWidth?: boolean
  /** Position of the list relative to the window; defaults to the field's. */
  anchorPoint?: { x: number; y: number }
  style?: ComponentProps<typeof FramedInput>['style']
  /** Fires after every edit and every selection. */
  onTextChange?: (text: string) => void
  /** Fires for the keyboard's return key. */
  onSubmit?: (text: string) => void
  /** Doesn't fire for the row that is already selected. */
  onDropdownSelected?: (index: number) => void
}

const FORM_WIDTH = 664
/** Extends the arrow's touch target over a field in which nothing can be typed. No field is wider than `left`. */
const wholeField = () => ({ left: 2000, right: W(32), top: W(32), bottom: W(32) })

/** A text that can be typed, or selected from a list below the field. */
export function DropdownInput({
  data = [],
  defaultValue = '',
  placeholder,
  checkedIndex = 0,
  editable = true,
  arrowIcon = true,
  matchAnchorWidth = false,
  anchorPoint,
  style,
  onTextChange,
  onSubmit,
  onDropdownSelected,
}: DropdownInputProps) {
  const frame = useRef<ComponentRef<typeof View>>(null)
  const canType = editable || !data.length
  const [text, setText] = useState(defaultValue)
  const [anchor, setAnchor] = useState<{ x: number; y: number; width: number; height: number }>()
  useEffect(() => setText(defaultValue), [defaultValue])

  const change = (next: string) => {
    setText(next)
    onTextChange?.(next)
  }
  const open = () => {
    if (!data.length) return
    frame.current?.measureInWindow((x, y, width, height) =>
      setAnchor({ x, y, height, ...anchorPoint, width: matchAnchorWidth ? width : W(FORM_WIDTH) }),
    )
  }
  const choose = (index: number) => {
    setAnchor(undefined)
    const row = data[index]
    if (!row || index === checkedIndex) return
    setText(row.value)
    onDropdownSelected?.(index)
    onTextChange?.(row.value)
  }
  return (
    <>
      <FramedInput
        frame={frame}
        value={text}
        placeholder={placeholder}
        editable={canType}
        returnKeyType="next"
        // Names of networks are case-sensitive.
        autoCapitalize="none"
        autoCorrect={false}
        style={style}
        // Closes the list when the field moves, as after a rotation of the phone.
        onLayout={() => setAnchor(undefined)}
        onChangeText={change}
        onSubmitEditing={() => onSubmit?.(text)}
      >
        {arrowIcon && (
          <DebounceButton
            testID="dropdown-arrow"
            aria-expanded={anchor !== undefined}
            accessibilityLabel={placeholder}
            {...(!canType && { hitSlop: wholeField() })}
            onPress={open}
          >
            <Image source={Res.icon.dropdown2} style={styles.arrow} />
          </DebounceButton>
        )}
      </FramedInput>
      {anchor && (
        <AnchoredDropdownList
          data={data}
          checkedIndex={checkedIndex}
          anchor={anchor}
          onDropdownSelected={choose}
          onDropdownClose={() => setAnchor(undefined)}
        />
      )}
    </>
  )
}

const styles = responsiveStyles(() => ({
  arrow: { width: W(40), height: W(40), marginLeft: W(16), tintColor: Palette.inkFaint },
}))
