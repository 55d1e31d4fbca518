import type { ReactNode } from 'react'
import { Image, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import { FitStr, SafeFitStr } from '../../i18n/SourceTextI18n'
import { borderWidth, responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { breakable } from './ListRow'

interface HeaderProps {
  title?: string
  containerStyle?: StyleProp<ViewStyle>
  children?: ReactNode
}

const Header = ({ title, containerStyle, children }: HeaderProps) => (
  <View style={[styles.header, containerStyle]}>
    <Text style={styles.headerTitle}>{SafeFitStr(title)}</Text>
    {children}
  </View>
)

interface ItemProps {
  /** Position in the group: decides about rounded corners and the divider. */
  styleMode?: 'first' | 'mid' | 'last' | 'single' | 'border' | 'none'
  /** False limits label and description to one line each. */
  wrap?: boolean
  /** Strings here and below are source texts, translated when shown. */
  label?: ReactNode
  labelWidth?: number
  labelStyle?: StyleProp<TextStyle>
  desc?: string
  extra?: ReactNode
  arrow?: boolean
  /** Shown in a box below the row. */
  tip?: string
  customRender?: () => ReactNode
  onPress?: () => void
  testID?: string
}

const isText = (value: ReactNode): value is string => typeof value === 'string'

function Item({
  styleMode = 'mid',
  wrap = true,
  label,
  labelWidth,
  labelStyle,
  desc,
  extra,
  arrow = false,
  tip,
  customRender,
  onPress,
  testID,
}: ItemProps) {
  const lines = wrap ? undefined : 1
  const content = customRender?.() ?? (
    <View style={styles.line}>
      <View style={[styles.words, labelWidth ? { width: labelWidth } : null]}>
        {isText(label) ? (
          <Text numberOfLines={lines} style={[styles.label, labelStyle]}>
            {FitStr(label)}
          </Text>
        ) : (
          label
        )}
        {!!desc && (
          <Text numberOfLines={lines} style={styles.desc}>
            {FitStr(desc)}
          </Text>
        )}
      </View>
      <View style={styles.end}>
        {isText(extra) ? (
          <Text numberOfLines={2} adjustsFontSizeToFit style={styles.extra}>
            {breakable(FitStr(extra))}
          </Text>
        ) : (
          extra
        )}
        {arrow && <Image source={Res.icon.next} style={styles.arrow} />}
      </View>
    </View>
  )
  const look = styleMode !== 'none' && [styles.item, styles[styleMode]]
  const whole = (
    <>
      {content}
      {!!tip && (
        <View style={styles.tip}>
          <Image source={Res.icon.info} style={styles.arrow} />
          <Text style={styles.tipText}>{FitStr(tip)}</Text>
        </View>
      )}
      {['first', 'mid', 'border'].includes(styleMode) && <View style={styles.divider} />}
    </>
  )
  if (!onPress)
    return (
      <View testID={testID} style={look}>
        {whole}
      </View>
    )
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={
        isText(label)
          ? [label, extra]
              .filter(isText)
              .map(text => FitStr(text))
              .join(', ')
          : undefined
      }
      style={look}
      onPress={() => onPress()}
    >
      {whole}
    </DebounceButton>
  )
}

interface GroupedListProps {
  title?: string
  headerExtra?: ReactNode
  headerContainerStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** A white group of settings, with an optional heading. */
export function GroupedList({ title, headerExtra, headerContainerStyle, style, children }: GroupedListProps) {
  return (
    <View style={style}>
      {(title || headerExtra) && (
        <Header title={title} containerStyle={headerContainerStyle}>
          {headerExtra}
        </Header>
      )}
      {children}
    </View>
  )
}

GroupedList.Header = Header
GroupedList.Item = Item

const EDGE = '#E5E6EB'
const DIVIDER = '#ECEAF4'
const DESCRIPTION = '#70748A'

const styles = responsiveStyles(() => ({
  header: {
    marginBottom: W(16),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  headerTitle: { fontSize: W(28), lineHeight: W(40), color: Palette.inkQuiet },
  item: {
    minHeight: W(120),
    paddingHorizontal: W(30),
    justifyContent: 'center',
    backgroundColor: Palette.paper,
  },
  first: { borderTopLeftRadius: W(24), borderTopRightRadius: W(24) },
  mid: {},
  last: { borderBottomLeftRadius: W(24), borderBottomRightRadius: W(24) },
  single: { borderRadius: W(24) },
  border: { marginBottom: W(24), borderRadius: W(24), borderWidth, borderColor: EDGE },
  divider: {
    position: 'absolute',
    left: W(30),
    right: 0,
    bottom: 0,
    height: borderWidth,
    backgroundColor: DIVIDER,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: W(20) },
  words: { maxWidth: '75%' },
  end: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end' },
  label: { fontSize: W(32), lineHeight: W(46), fontWeight: 'bold', color: Palette.ink },
  desc: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: DESCRIPTION },
  extra: {
    flexShrink: 1,
    marginRight: W(10),
    fontSize: W(32),
    textAlign: 'right',
    color: Palette.inkQuiet,
  },
  arrow: { width: W(24), height: W(24), tintColor: Palette.inkQuiet },
  tip: {
    marginTop: W(32),
    marginBottom: W(24),
    padding: W(20),
    borderRadius: W(16),
    flexDirection: 'row',
    gap: W(12),
    backgroundColor: Palette.daylight,
  },
  tipText: { flex: 1, fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
}))
