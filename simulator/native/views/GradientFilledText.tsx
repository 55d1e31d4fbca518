import { cloneElement } from 'react'
import type { TextStyle } from 'react-native'
import type { GradientFilledTextProps } from '../../../src/native/views/GradientFilledText'
import { backgroundImage } from './LinearGradient'

export function GradientFilledText({ fill, children: text }: GradientFilledTextProps) {
  const filled = {
    backgroundImage: backgroundImage(fill),
    backgroundClip: 'text',
    color: 'transparent',
  } as TextStyle
  return cloneElement(text, { style: [text.props.style, filled] })
}
