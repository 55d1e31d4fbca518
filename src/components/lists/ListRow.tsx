import type { ReactNode } from 'react'
import { Image, type ImageSourcePropType, View } from 'react-native'
import { PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

export interface ListRowProps {
  title: string
  /** Shown in grey after the title, which turns bold. */
  detail?: string
  /** A second line, for an explanation or a date. */
  note?: string
  icon?: ImageSourcePropType
  /** Replaces `icon`. */
  iconNode?: ReactNode
  /** The current setting. Wraps before the title does, and is never cut: an e-mail address would lose its domain. */
  value?: string
  /** Replaces `value`: a switch, an amount, a mark. */
  children?: ReactNode
  /** Keeps the title from shrinking: the content beside it wraps first. */
  isTitleWhole?: boolean
  /** Also shows an arrow, unless `isArrowless`. */
  onPress?: () => void
  /** For copying the row's text. */
  onLongPress?: () => void
  isArrowless?: boolean
  /** Marks the current choice of a list. */
  isSelected?: boolean
  /** Replaces the arrow with an icon of what a press does. */
  mark?: ImageSourcePropType
  isDisabled?: boolean
  testID?: string
}

/** Allows a line break before the "@" of an e-mail address, instead of in the middle of a word. */
export const breakable = (text: string) => text.replace('@', '\u200B@')

/** A row of a `ListCard`. */
export function ListRow({
  title,
  detail,
  note,
  icon,
  iconNode = icon !== undefined && <Image source={icon} style={styles.icon} />,
  value,
  children,
  isTitleWhole = children === undefined && !!value,
  onPress,
  onLongPress,
  isArrowless = false,
  isSelected,
  mark = isSelected ? Res.icon.selected : undefined,
  isDisabled = false,
  testID,
}: ListRowProps) {
  const content = (
    <>
      {iconNode && <View style={styles.front}>{iconNode}</View>}
      <View style={[styles.body, isDisabled && styles.disabled]}>
        <View style={isTitleWhole ? styles.whole : styles.words}>
          <Text style={styles.title}>
            {detail ? <Text style={styles.strong}>{title}</Text> : title}
            {!!detail && <Text style={styles.detail}>{`  ${detail}`}</Text>}
          </Text>
          {!!note && <Text style={styles.note}>{breakable(note)}</Text>}
        </View>
        {children ?? (!!value && <Text style={styles.value}>{breakable(value)}</Text>)}
        {mark !== undefined && <Image source={mark} style={styles.mark} />}
        {onPress && !isArrowless && <Image source={Res.icon.next} style={styles.arrow} />}
      </View>
    </>
  )
  if (!onPress && !onLongPress)
    return (
      <View testID={testID} style={styles.row}>
        {content}
      </View>
    )
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={[title, detail, note, value].filter(Boolean).join(', ')}
      accessibilityRole={isSelected === undefined ? undefined : 'radio'}
      aria-checked={isSelected}
      activeOpacity={0.7}
      disabled={isDisabled}
      style={styles.row}
      onPress={onPress && (() => onPress())}
      onLongPress={onLongPress}
    >
      {content}
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: W(32) },
  front: { marginRight: W(20) },
  icon: { width: W(40), height: W(40) },
  body: {
    flex: 1,
    minHeight: W(112),
    paddingVertical: W(20),
    paddingRight: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(16),
    borderTopWidth: PIXEL,
    borderColor: Palette.line,
  },
  disabled: { opacity: 0.5 },
  words: { flex: 1 },
  whole: { flexShrink: 0, maxWidth: '76%' },
  title: { fontSize: W(32), lineHeight: W(46), color: Palette.text },
  strong: { fontWeight: '700' },
  detail: { fontSize: W(28), color: Palette.textQuiet },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  value: {
    flex: 1,
    fontSize: W(28),
    lineHeight: W(40),
    textAlign: 'right',
    color: Palette.textQuiet,
  },
  mark: { width: W(36), height: W(36), tintColor: Palette.text },
  arrow: { width: W(32), height: W(32), tintColor: Palette.textFaint },
}))
