import { cloneElement, type ReactElement } from 'react'
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewProps } from 'react-native'
import { hostView } from '../host/hostView'
import { type GradientFill, LinearGradient } from './LinearGradient'

export interface GradientFilledTextProps {
  fill: GradientFill
  /** A single text; its own colour isn't visible. */
  children: ReactElement<{ style?: StyleProp<TextStyle> }>
}

const MaskedView = hostView<ViewProps>('RNCMaskedView')

/** Text filled with a gradient. A host without masked views shows it in white. */
export function GradientFilledText({ fill, children: text }: GradientFilledTextProps) {
  const drawn = (style: TextStyle) => cloneElement(text, { style: [text.props.style, style] })
  if (!MaskedView) return drawn({ color: 'white' })
  return (
    <MaskedView>
      <View pointerEvents="none" style={StyleSheet.absoluteFill}>
        {drawn({ color: 'black' })}
      </View>
      <LinearGradient {...fill}>{drawn({ opacity: 0 })}</LinearGradient>
    </MaskedView>
  )
}
