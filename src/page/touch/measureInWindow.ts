import type { ComponentRef } from 'react'
import type { View } from 'react-native'
import type { Rect } from './gestures/picture'

/** A view that stands on the screen. */
export type SeenView = ComponentRef<typeof View>

/** Where a view is seen. Never resolves for one that is gone. */
export const measureInWindow = (view: SeenView): Promise<Rect> =>
  new Promise(resolve => view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })))
