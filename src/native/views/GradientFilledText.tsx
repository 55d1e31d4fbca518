import { cloneElement, type ReactElement } from 'react'
import {
  requireNativeComponent,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  UIManager,
  View,
  type ViewProps,
} from 'react-native'
import { type GradientFill, LinearGradient } from './LinearGradient'

export interface GradientFilledTextProps {
  fill: GradientFill
  /** One text; its own colour doesn't show. */
  children: ReactElement<{ style?: StyleProp<TextStyle> }>
}

const MaskedView = UIManager.hasViewManagerConfig('RNCMaskedView')
  ? requireNativeComponent<ViewProps>('RNCMaskedView')
  : undefined

/** Letters that show a gradient behind them; a host without masked views shows them white. */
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
