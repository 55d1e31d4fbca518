import { type ReactNode, type Ref, useRef, useState } from 'react'
import { Animated, PanResponder, StyleSheet, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { useLessMotion } from '../../look/useLessMotion'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Presence } from '../../navigation/Presence'
import { DebounceButton } from '../DebounceButton'

interface DrawerProps {
  /** Lets it leave; its owner takes it away afterwards. */
  ref?: Ref<BaseModalHandle>
  side: 'left' | 'right'
  /** People want it gone: a tap beside it, a push towards its side, the back key. */
  onDismiss: () => void
  testID?: string
  children: ReactNode
}

/** Design units; the screen beside it stays in sight. */
const WIDTH = 620
/** A press that moves less is a tap. */
const SLACK = 6
/** Points a millisecond: as fast as a flick. */
const FLICK = 0.5

/** Slides in from a side of the screen, and follows the finger that pushes it back. */
export function Drawer({ ref, side, onDismiss, testID, children }: DrawerProps) {
  useLayoutScaleWidth()
  const [presence] = useState(() => new Presence())
  const isStill = useLessMotion()
  const outwards = side === 'left' ? -1 : 1
  const width = W(WIDTH)
  const current = useRef({ onDismiss, outwards, width })
  current.current = { onDismiss, outwards, width }
  const [pushing] = useState(() => {
    const pushed = (dx: number) => dx * current.current.outwards
    return PanResponder.create({
      onMoveShouldSetPanResponder: (_event, { dx, dy }) =>
        !presence.isClosing && pushed(dx) > SLACK && pushed(dx) > Math.abs(dy),
      onPanResponderMove: (_event, { dx }) => presence.hold(1 - pushed(dx) / current.current.width),
      onPanResponderTerminationRequest: () => false,
      onPanResponderTerminate: () => presence.open(),
      onPanResponderRelease(_event, { dx, vx }) {
        const { onDismiss, width } = current.current
        presence.letGo((-pushed(vx) * 1000) / width)
        if (pushed(vx) > FLICK || (pushed(dx) > width / 2 && pushed(vx) > -FLICK)) onDismiss()
        if (!presence.isClosing) presence.open()
      },
    })
  })
  const translateX = presence.value.interpolate({ inputRange: [0, 1], outputRange: [width * outwards, 0] })
  return (
    <BaseModal ref={ref} presence={presence} backdropColor="rgba(0, 0, 0, 0.5)" onBackPress={onDismiss}>
      <View style={styles.fill} {...pushing.panHandlers}>
        <DebounceButton
          testID="drawer-backdrop"
          accessibilityLabel={t('common.title.cancel')}
          style={StyleSheet.absoluteFill}
          onPress={onDismiss}
        />
        <Animated.View
          role="dialog"
          aria-modal
          testID={testID}
          style={[
            styles.drawer,
            { width, [side]: 0 },
            isStill ? { opacity: presence.value } : { transform: [{ translateX }] },
          ]}
        >
          {children}
        </Animated.View>
      </View>
    </BaseModal>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  drawer: { position: 'absolute', top: 0, bottom: 0, overflow: 'hidden' },
})
