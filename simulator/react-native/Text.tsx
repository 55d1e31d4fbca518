import { type ComponentProps, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { type Text as PhoneText, StyleSheet, type TextLayoutEvent, type TextStyle } from 'react-native'
import original from 'react-native-web/dist/exports/Text'

const Original = original as typeof PhoneText
type Props = ComponentProps<typeof PhoneText>
type Line = TextLayoutEvent['nativeEvent']['lines'][number]

/** As on phones, a text beside others doesn't shrink by itself; one that may becomes narrower than its longest word. */
const FIRM: TextStyle = { flexShrink: 0, minWidth: 0 }

/** Limits a text without a width of its own to its parent's; react-native-web would limit all that may be cut. */
const INSIDE: TextStyle = { maxWidth: '100%' }
const AS_WIDE_AS_IT_SAYS = { maxWidth: 'none' } as unknown as TextStyle

/** Fills each line with as many words as fit. */
const GREEDY = { textWrap: 'wrap' } as TextStyle

const EMPTY: Line = {
  text: '',
  ascender: 0,
  descender: 0,
  capHeight: 0,
  xHeight: 0,
  x: 0,
  y: 0,
  width: 0,
  height: 0,
}

/** Returns position and size of each line. Pieces in other fonts may start a little higher within the same line. */
function linesOf(node: HTMLElement): Line[] {
  const range = document.createRange()
  range.selectNodeContents(node)
  const box = node.getBoundingClientRect()
  const lines: Line[] = []
  for (const { left, top, width, height } of range.getClientRects()) {
    const piece: Line = { ...EMPTY, x: left - box.left, y: top - box.top, width, height }
    const line = lines.at(-1)
    const goesOn = line && piece.y + height / 2 < line.y + line.height
    if (goesOn) lines[lines.length - 1] = { ...line, width: piece.x + width - line.x }
    else lines.push(piece)
  }
  return lines
}

/** In points. Phones ignore `minimumFontScale`. */
const SMALLEST_FONT = 4

/** Shrinks a text until it fits into its lines. */
function shrink(node: HTMLElement, size: number, lines: number) {
  const words = document.createRange()
  words.selectNodeContents(node)
  const isCut = () =>
    lines === 1
      ? words.getBoundingClientRect().width > node.getBoundingClientRect().width
      : node.scrollHeight > node.clientHeight
  for (let font = size; font > SMALLEST_FONT; font *= 0.97) {
    node.style.fontSize = `${font}px`
    if (!isCut()) return
  }
}

/** Adds `onTextLayout` and `adjustsFontSizeToFit`, which react-native-web lacks. */
export default function Text({ onTextLayout, ...props }: Props) {
  const { children, adjustsFontSizeToFit = false, numberOfLines = 1, textBreakStrategy } = props
  const view = useRef<HTMLElement>(null)
  const told = useRef('')
  const { fontSize = 14, width } = StyleSheet.flatten(props.style) ?? {}

  const look = useEffectEvent(() => {
    const node = view.current!
    if (adjustsFontSizeToFit) shrink(node, Number(fontSize), numberOfLines)
    if (!onTextLayout) return
    const lines = linesOf(node)
    const seen = JSON.stringify(lines)
    if (seen === told.current) return
    told.current = seen
    onTextLayout({ nativeEvent: { lines } } as TextLayoutEvent)
  })

  const isLookedAt = adjustsFontSizeToFit || onTextLayout !== undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: text and font size change the layout
  useLayoutEffect(() => {
    if (!isLookedAt) return
    look()
    const watch = new ResizeObserver(() => look())
    watch.observe(view.current!)
    return () => watch.disconnect()
  }, [isLookedAt, children, fontSize])

  const style = [
    FIRM,
    width === undefined ? INSIDE : AS_WIDE_AS_IT_SAYS,
    props.style,
    textBreakStrategy === 'simple' && GREEDY,
  ]
  return <Original {...props} style={style} {...(isLookedAt && { ref: view as never })} />
}
