import { LinearGradient as Gradient } from 'expo-linear-gradient'
import type { ComponentType } from 'react'
import type { ViewProps } from 'react-native'

/** A point in the view: x and y from 0 to 1. */
export interface GradientPoint {
  x: number
  y: number
}

export interface GradientFill {
  colors: readonly string[]
  /** Position of each colour between start and end, from 0 to 1; evenly spread if absent. */
  locations?: readonly number[]
  /** From top to bottom if absent. */
  start?: GradientPoint
  end?: GradientPoint
}

export type LinearGradientProps = ViewProps & GradientFill

export const LinearGradient = Gradient as unknown as ComponentType<LinearGradientProps>
