import {
  type ComponentRef,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import {
  codegenNativeCommands,
  type HostComponent,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextStyle,
} from 'react-native'
import { hostView } from '../host/hostView'
import { isAndroid, isIOS } from '../platform'
import { CaretMirror } from './CaretMirror'

export interface ChatTextField {
  focus(): void
  blur(): void
  /** Returns the position for inserted text. */
  getCaret(): number
  /** Changes text and caret in one step. The caller has to update `value`, too. */
  setText(text: string, caret: number): void
}

export interface ChatTextInputProps {
  ref?: Ref<ChatTextField>
  style?: StyleProp<TextStyle>
  value: string
  accessibilityLabel: string
  selectionColor: string
  autoFocus: boolean
  scrollEnabled: boolean
  /** The return key sends, and the keyboard stays open. Otherwise it inserts a line break. */
  returnSends: boolean
  /** Label of Android's return key; iOS has labels of its own. */
  sendLabel: string
  newLineLabel: string
  testID?: string
  /** Has to accept every text as it is: the field keeps showing what the user has typed. */
  onChangeText(text: string): void
  onContentHeight(height: number): void
  onSubmit(): void
  onFocus(): void
  onTouchStart(): void
}

type Handler<Event> = (event: { nativeEvent: Event; timeStamp: number }) => void

type NativeProps = ReturnType<typeof settingsOf> & {
  style: StyleProp<TextStyle>
  text: string
  mostRecentEventCount: number
  blurOnSubmit: boolean
  submitOnEnter: boolean
  keepFocusOnSubmit: boolean
  submitLabel?: string
  onChange: Handler<{ text?: string; eventCount?: number }>
  onSelectionChange: Handler<{ selection?: { start: number; end: number } }>
  onContentSizeChange: Handler<{ contentSize: { height: number } }>
  onSubmitEditing(): void
}
type NativeView = ComponentRef<HostComponent<NativeProps>>

interface Commands {
  focus(view: NativeView): void
  blur(view: NativeView): void
  setTextAndSelection(view: NativeView, eventCount: number, text: string, start: number, end: number): void
}

const commands = codegenNativeCommands<Commands>({
  supportedCommands: ['focus', 'blur', 'setTextAndSelection'],
})

/** Lets the native view place the caret. */
const ANYWHERE = -1

const settingsOf = ({ returnSends, sendLabel, newLineLabel, ...props }: ChatTextInputProps) =>
  ({
    autoFocus: props.autoFocus,
    scrollEnabled: props.scrollEnabled,
    selectionColor: props.selectionColor,
    testID: props.testID,
    accessibilityLabel: props.accessibilityLabel,
    multiline: true,
    keyboardAppearance: 'dark',
    underlineColorAndroid: 'transparent',
    enablesReturnKeyAutomatically: false,
    returnKeyType: returnSends ? 'send' : 'default',
    ...(isAndroid && { returnKeyLabel: returnSends ? sendLabel : newLineLabel }),
    onFocus: props.onFocus,
    onTouchStart: props.onTouchStart,
  }) as const

/** Handles a text that the app has changed, not the user. */
function useSetText(mirror: CaretMirror, value: string, show?: () => void) {
  const set = useEffectEvent(() => {
    if (value === mirror.text) return
    mirror.put(value)
    show?.()
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new text counts
  useEffect(() => set(), [value])
}

/**
 * The host's own field, whose return key can send without closing the keyboard. Its text doesn't follow the system's font
 * size.
 */
function HostField(props: ChatTextInputProps) {
  const { ref, value, returnSends, style } = props
  const view = useRef<NativeView>(null)
  const [mirror] = useState(() => new CaretMirror(value))
  const [eventCount, setEventCount] = useState(0)
  const counted = useRef(0)
  const show = (text: string, caret: number) => {
    if (view.current) commands.setTextAndSelection(view.current, counted.current, text, caret, caret)
  }
  const [field] = useState<ChatTextField>(() => ({
    focus: () => view.current && commands.focus(view.current),
    blur: () => view.current && commands.blur(view.current),
    getCaret: () => mirror.caret,
    setText(text, caret) {
      mirror.put(text, caret)
      show(text, caret)
    },
  }))
  useImperativeHandle(ref, () => field, [field])
  useSetText(mirror, value, () => show(value, ANYWHERE))

  return (
    <Native
      {...settingsOf(props)}
      ref={view}
      style={[isIOS && styles.ios, style]}
      text={value}
      mostRecentEventCount={eventCount}
      blurOnSubmit={false}
      submitOnEnter={returnSends}
      keepFocusOnSubmit={returnSends}
      submitLabel={isAndroid ? props.sendLabel : undefined}
      onChange={({ nativeEvent: { text = '', eventCount: count = 0 }, timeStamp }) => {
        counted.current = count
        setEventCount(count)
        const draft = mirror.typed(text, timeStamp)
        if (draft !== text) show(draft, mirror.caret)
        props.onChangeText(draft)
      }}
      onSelectionChange={({ nativeEvent: { selection }, timeStamp }) =>
        selection && mirror.moved(selection, timeStamp)
      }
      onContentSizeChange={({ nativeEvent }) => props.onContentHeight(nativeEvent.contentSize.height)}
      onSubmitEditing={props.onSubmit}
    />
  )
}

/** For older hosts, which have no field of their own. */
function PlainField(props: ChatTextInputProps) {
  const { ref, value, returnSends, style } = props
  const view = useRef<ComponentRef<typeof TextInput>>(null)
  const [mirror] = useState(() => new CaretMirror(value))
  const [caret, setCaret] = useState<number>()
  const [field] = useState<ChatTextField>(() => ({
    focus: () => view.current?.focus(),
    blur: () => view.current?.blur(),
    getCaret: () => mirror.caret,
    setText(text, position) {
      mirror.put(text, position)
      setCaret(position)
    },
  }))
  useImperativeHandle(ref, () => field, [field])
  useSetText(mirror, value)
  return (
    <TextInput
      {...settingsOf(props)}
      ref={view}
      allowFontScaling={false}
      style={[style, isIOS && returnSends && styles.grows]}
      value={value}
      selection={caret === undefined ? undefined : { start: Math.min(caret, value.length) }}
      submitBehavior={returnSends ? 'submit' : 'newline'}
      onChange={({ nativeEvent: { text }, timeStamp }) => props.onChangeText(mirror.typed(text, timeStamp))}
      onSelectionChange={({ nativeEvent: { selection }, timeStamp }) => {
        mirror.moved(selection, timeStamp)
        setCaret(undefined)
      }}
      onContentSizeChange={({ nativeEvent }) => props.onContentHeight(nativeEvent.contentSize.height)}
      onSubmitEditing={props.onSubmit}
    />
  )
}

const HostView = hostView<NativeProps>('NativeChatTextInput')
const Native = HostView!

/** Text field of the composer, with several lines and a return key that can send. */
export const NativeChatTextInput = HostView ? HostField : PlainField

const styles = StyleSheet.create({
  ios: { paddingTop: 5 },
  /**
   * As high as its text, up to the box around it: on iOS React Native's field reports the height of its text only when
   * its own height changes. In full height it fills the screen.
   */
  grows: { flex: 0, maxHeight: '100%' },
})
