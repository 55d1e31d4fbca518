import type { ComponentRef } from 'react'
import type { View } from 'react-native'
import type { Rect } from './gestures/picture'

export type SeenView = ComponentRef<typeof View>

/** Returns a view's place in the window. Never resolves for an unmounted view. */
export const measureInWindow = (view: SeenView): Promise<Rect> =>
  new Promise(resolve => view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })))
