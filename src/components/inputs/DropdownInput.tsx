import { type ComponentProps, type ComponentRef, useEffect, useRef, useState } from 'react'
import { Image, StyleSheet, type View } from 'react-native'
import { W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { responsiveStyles } from '../../look/responsiveStyles'
import { DebounceButton } from '../buttons/DebounceButton'
import { AnchoredDropdownList, type DropdownRow } from './AnchoredDropdownList'
import { FramedInput } from './FramedInput'

interface DropdownInputProps {
  data?: readonly DropdownRow[]
  /** A new one replaces what was typed. */
  defaultValue?: string
  placeholder?: string
  checkedIndex?: number
  /** False: only while there is nothing to choose from. */
  editable?: boolean
  arrowIcon?: boolean
  /** The list is as wide as the field; else as wide as a form usually is. */
  matchAnchorWidth?: boolean
  /** Where the list opens in the window, in place of the field's own corner. */
  anchorPoint?: { x: number; y: number }
  style?: ComponentProps<typeof FramedInput>['style']
  /** After every edit and after a choice. */
  onTextChange?: (text: string) => void
  /** The keyboard's return key. */
  onSubmit?: (text: string) => void
  /** Another row than the checked one. */
  onDropdownSelected?: (index: number) => void
}

const FORM_WIDTH = 664
/** Where nothing can be typed, the arrow is pressed wherever the field is touched. */
const wholeField = () => ({ left: W(590), right: W(32), top: W(32), bottom: W(32) })

/** A text that can be typed, or chosen from a list under the field. */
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
        style={style}
        // The phone was turned: the list would stand beside its field.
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

const styles = responsiveStyles(() =>
  StyleSheet.create({
    arrow: { width: W(40), height: W(40), marginLeft: W(16), tintColor: Palette.inkFaint },
  }),
)
