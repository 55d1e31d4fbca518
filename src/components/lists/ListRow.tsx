import type { ReactNode } from 'react'
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native'
import { PIXEL, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { responsiveStyles } from '../../look/responsiveStyles'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

export interface ListRowProps {
  title: string
  /** Follows the title, in grey; the title is bold then. */
  detail?: string
  /** A second line that explains, or says when. */
  note?: string
  icon?: ImageSourcePropType
  /** In place of `icon`. */
  iconNode?: ReactNode
  /** What is set at present; it wraps and is cut before the title is. */
  value?: string
  /** In place of `value`: a switch, an amount, a mark. */
  children?: ReactNode
  /** What stands beside the title wraps before the title does. */
  isTitleWhole?: boolean
  /** Leads on, with an arrow unless `isArrowless`. */
  onPress?: () => void
  /** For what can be copied. */
  onLongPress?: () => void
  isArrowless?: boolean
  /** The one of a list that is in force. */
  isSelected?: boolean
  /** In the arrow's place: what a press does. */
  mark?: ImageSourcePropType
  isDisabled?: boolean
  testID?: string
}

/** A long e-mail address goes on in the next line with its "@", not in the middle of a word. */
const breakable = (text: string) => text.replace('@', '\u200B@')

/** A line of a `ListCard`. */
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
  useLayoutScaleWidth()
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
        {children ??
          (!!value && (
            <Text numberOfLines={2} style={styles.value}>
              {breakable(value)}
            </Text>
          ))}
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

const styles = responsiveStyles(() =>
  StyleSheet.create({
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
  }),
)
