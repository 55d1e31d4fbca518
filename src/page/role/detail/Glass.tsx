import type { ReactNode } from 'react'
import { Image, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native'
import stars from '../../../assets/common/title_stars.png'
import { GradientText } from '../../../components/GradientText'
import { LabelTag } from '../../../components/LabelTag'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'

/** Translucent card on the role's colour. */
export function Glass({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  return <View style={[styles.glass, style]}>{children}</View>
}

interface PartTitleProps {
  title: string
  /** A short remark beside the title. */
  tag?: string
  textStyle?: StyleProp<TextStyle>
}

export function PartTitle({ title, tag, textStyle }: PartTitleProps) {
  return (
    <View accessible role="heading" style={styles.title}>
      <Image source={stars} style={styles.stars} />
      <GradientText active text={title} colors={LIT} textStyle={textStyle} />
      {!!tag && <LabelTag numberOfLines={2} text={tag} containerStyle={styles.tag} />}
    </View>
  )
}

// Nearly white at the end of the gradient: a darker violet would disappear on the role's colour.
const LIT = [Palette.text, Palette.accentText]

const styles = responsiveStyles(() => ({
  glass: { padding: W(24), borderRadius: W(24), backgroundColor: alpha(Palette.light, 0.1) },
  title: { marginTop: W(36), marginBottom: W(20), flexDirection: 'row', alignItems: 'center', gap: W(16) },
  stars: { width: W(52), height: W(44), marginRight: -W(6) },
  tag: { flexShrink: 1, maxWidth: W(460), alignSelf: 'center' },
}))
