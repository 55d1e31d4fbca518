import { type ComponentRef, type ReactNode, useEffect, useRef, useState } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { isAndroid } from '../../native/platform'

interface LoginPagerProps {
  width: number
  /** Shows the second page. */
  isSecond: boolean
  /** Fires when the user swiped back to the first page. */
  onSwipeBack: () => void
  first: ReactNode
  second: ReactNode
}

/** Two pages of different heights. On iOS they slide, and the user can swipe back. */
export function LoginPager({ width, isSecond, onSwipeBack, first, second }: LoginPagerProps) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null)
  const [heights, setHeights] = useState([0, 0])
  const at = isSecond ? 1 : 0
  // Every scroller begins at its first page.
  const previous = useRef({ at: 0, width })

  useEffect(() => {
    const isSame = previous.current.width === width
    if (isSame && previous.current.at === at) return
    previous.current = { at, width }
    // Without animation if only the sheet's width has changed.
    scroller.current?.scrollTo({ x: at * width, animated: isSame })
  }, [at, width])

  if (isAndroid) return isSecond ? second : first

  const page = (index: number, content: ReactNode) => (
    <View
      aria-hidden={index !== at}
      pointerEvents={index === at ? 'auto' : 'none'}
      style={{ width }}
      onLayout={({ nativeEvent: { layout } }) =>
        setHeights(known => known.map((height, other) => (other === index ? layout.height : height)))
      }
    >
      {content}
    </View>
  )
  const settle = (x: number) => {
    if (isSecond && x < width / 2) onSwipeBack()
  }
  return (
    <ScrollView
      ref={scroller}
      horizontal
      pagingEnabled
      bounces={false}
      scrollEnabled={isSecond}
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={{ height: heights[at] || heights[1 - at] || undefined }}
      contentContainerStyle={styles.pages}
      onMomentumScrollEnd={event => settle(event.nativeEvent.contentOffset.x)}
    >
      {page(0, first)}
      {page(1, second)}
    </ScrollView>
  )
}

const styles = StyleSheet.create({ pages: { alignItems: 'flex-start' } })
