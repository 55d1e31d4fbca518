import { type ComponentRef, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react'
import { ScrollView, type ScrollViewProps, useWindowDimensions } from 'react-native'
import { Scope } from '../../core/Scope'
import { W } from '../../look/LayoutScale'
import { isAndroid } from '../../native/platform'
import { focusedInput } from '../basic/TextInput'
import { useKeyboardHeight } from './useKeyboardHeight'

/** Milliseconds until the keyboard is open and the padding below the last field is laid out. */
const SETTLED = 300
interface FormScrollProps extends Pick<ScrollViewProps, 'children' | 'contentContainerStyle' | 'testID'> {
  ref?: Ref<ComponentRef<typeof ScrollView>>
  /** Height in points that is covered at the lower end, by the screen's main button for instance. */
  room?: number
  /** Between the focused field and the keyboard on Android, in points. By default it shows the error below the field. */
  gap?: number
}

/**
 * Scrolls a screen's form and keeps the focused field visible above the keyboard. The screen's main button doesn't move
 * up with the keyboard, since it would cover the field.
 */
export function FormScroll({
  ref,
  room = 0,
  gap = W(60),
  contentContainerStyle,
  testID,
  children,
}: FormScrollProps) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null)
  useImperativeHandle(ref, () => scroller.current!)
  const offset = useRef(0)
  const { height } = useWindowDimensions()
  // iOS adjusts its scroll views by itself.
  const keyboardHeight = useKeyboardHeight(isAndroid, { needsHelp: true })
  const [focuses, setFocuses] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: `focuses` makes it run again when another field gets the focus
  useEffect(() => {
    if (!keyboardHeight) return
    const scope = new Scope()
    scope.after(SETTLED, () =>
      focusedInput()?.measureInWindow((_x, y, _width, fieldHeight) => {
        const hidden = y + fieldHeight + gap - (height - keyboardHeight)
        if (hidden > 0) scroller.current?.scrollTo({ y: offset.current + hidden, animated: true })
      }),
    )
    return scope.end
  }, [keyboardHeight, height, gap, focuses])

  return (
    <ScrollView
      ref={scroller}
      testID={testID}
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      contentContainerStyle={[contentContainerStyle, { paddingBottom: room + keyboardHeight }]}
      onFocus={() => setFocuses(count => count + 1)}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y
      }}
    >
      {children}
    </ScrollView>
  )
}
