import { useEffect } from 'react'
import { BackHandler, I18nManager, StatusBar, StyleSheet, View } from 'react-native'
import { observer } from '../../look/observer'
import { tellStatusBar } from '../../native/statusBar'
import { ScreenStack } from '../../native/views/ScreenStack'
import type { NavigationStack } from './NavigationStack'
import type { Orientation } from './PageOptions'
import { ScreenView } from './ScreenView'
import type { StackedScreen } from './StackedScreen'

function waysUp(allowed: Orientation[] = []) {
  if (!allowed.includes('landscape')) return 'portrait'
  if (!allowed.includes('portrait')) return 'landscape'
  return allowed.includes('upsideDown') ? 'all' : 'both'
}

function viewOf(screen: StackedScreen, stack: NavigationStack) {
  const isModal = !stack.branches[0]!.screens.includes(screen)
  return {
    id: screen.id,
    content: <ScreenView screen={screen} isInFront={screen === stack.front} />,
    kind: isModal ? (screen.isTransparent ? 'transparentModal' : 'modal') : 'screen',
    // A swipe would close an open dialog together with its screen.
    isSwipeable: screen.options.popGesture !== false && !screen.layers.size && !isModal,
    isGuarded: screen.isGuarded,
    orientation: waysUp(stack.orientationOf(screen)),
  } as const
}

/** Renders the whole app: the stack, and the status bar with the options of the top screen. */
export const NavigationView = observer(({ stack }: { stack: NavigationStack }) => {
  useEffect(() => {
    stack.events.emit('launched')
    const subscription = BackHandler.addEventListener('hardwareBackPress', stack.back)
    return () => subscription.remove()
  }, [stack])

  const { statusBar } = stack
  const isHidden = statusBar?.visible === false
  useEffect(() => tellStatusBar(!isHidden), [isHidden])
  return (
    <View style={styles.fill}>
      <StatusBar
        hidden={isHidden}
        barStyle={statusBar?.style === 'dark' ? 'dark-content' : 'light-content'}
      />
      <ScreenStack
        screens={stack.screens.map(screen => viewOf(screen, stack))}
        isAnimated={stack.isAnimated}
        onRest={stack.atRest}
        onSwipedAway={stack.swipedAway}
        onSwipeRefused={stack.swipeRefused}
      />
    </View>
  )
})

// Android mirrors the layout for languages that are read from right to left, but neither touches nor movements.
const styles = StyleSheet.create({ fill: { flex: 1, direction: 'ltr' } })
// Lists compute their places by this value.
Object.assign(I18nManager, { isRTL: false })
// Takes effect from the next start on, also for what only the system lays out.
I18nManager.allowRTL(false)
