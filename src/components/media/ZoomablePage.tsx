import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { movedByFingers } from '../camera/Fingers'
import { Zoom } from './Zoom'

interface ZoomablePageProps {
  width: number
  height: number
  /** True for the page in view; others return to their original size. */
  isActive: boolean
  /** Smallest scale while pinching; the page springs back afterwards. */
  smallest?: number
  /** A zoomed page moves with the finger, so its list must not scroll. */
  onZoom(isZoomed: boolean): void
  children: ReactNode
}

export function ZoomablePage({ width, height, isActive, smallest = 1, onZoom, children }: ZoomablePageProps) {
  const told = useRef(onZoom)
  told.current = onZoom
  const [{ zoom, touches }] = useState(() => {
    const zoom = new Zoom(smallest, isZoomed => told.current(isZoomed))
    return { zoom, touches: movedByFingers(zoom, 0) }
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: `isActive` makes it run when the page goes out of view
  useLayoutEffect(() => zoom.reset(width, height), [zoom, width, height, isActive])
  return (
    <View style={[styles.page, { width, height }]} {...touches}>
      <Animated.View style={[styles.content, { transform: zoom.transform }]}>{children}</Animated.View>
    </View>
  )
}

const styles = StyleSheet.create({ page: { overflow: 'hidden' }, content: { flex: 1 } })
