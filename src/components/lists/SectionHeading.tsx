import type { ReactNode } from 'react'
import { Image, type StyleProp, View, type ViewStyle } from 'react-native'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'

interface SectionHeadingProps {
  title: string
  /** Adds a star: something below has to be filled in. */
  isRequired?: boolean
  /** Makes the whole heading a button with an arrow. */
  onPress?: () => void
  style?: StyleProp<ViewStyle>
  /** Shown at the right end. */
  children?: ReactNode
  testID?: string
}

/** The heading above a card. */
export function SectionHeading({ title, isRequired, onPress, style, children, testID }: SectionHeadingProps) {
  const words = (
    <>
      <Text role="heading" style={styles.title}>
        {isRequired && <Text style={styles.star}>* </Text>}
        {title}
      </Text>
      {onPress && <Image source={Res.icon.next} style={styles.arrow} />}
      {children}
    </>
  )
  if (!onPress) return <View style={[styles.heading, style]}>{words}</View>
  return (
    <DebounceButton
      testID={testID}
      accessibilityLabel={title}
      style={[styles.heading, style]}
      onPress={() => onPress()}
    >
      {words}
    </DebounceButton>
  )
}

const styles = responsiveStyles(() => ({
  heading: { marginBottom: W(20), flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1, fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: Palette.text },
  star: { color: Palette.danger },
  arrow: { width: W(32), height: W(32), tintColor: Palette.textFaint },
}))
