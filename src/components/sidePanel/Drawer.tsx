import { type ReactNode, type Ref, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Presence } from '../../navigation/Presence'
import { Backdrop } from '../buttons/Backdrop'
import { useSwipeToDismiss } from '../sheets/useSwipeToDismiss'

interface DrawerProps {
  /** `hide` closes the drawer; the owner removes it afterwards. */
  ref?: Ref<BaseModalHandle>
  side: 'left' | 'right'
  /** Fires for a tap beside the drawer, a swipe towards its side and the back key; the owner has to hide it. */
  onDismiss: () => void
  testID?: string
  children: ReactNode
}

/** In design units; leaves part of the screen visible. */
const WIDTH = 620

/** A panel that slides in from a side of the screen and can be swiped back. */
export function Drawer({ ref, side, onDismiss, testID, children }: DrawerProps) {
  const [presence] = useState(() => new Presence())
  const isStill = useReducedMotion()
  const width = W(WIDTH)
  const swipeHandlers = useSwipeToDismiss({ presence, towards: side, distance: width, onDismiss })
  const away = side === 'left' ? -width : width
  const translateX = presence.value.interpolate({ inputRange: [0, 1], outputRange: [away, 0] })
  return (
    <BaseModal ref={ref} presence={presence} backdropColor={alpha(Palette.dark, 0.5)} onBackPress={onDismiss}>
      <View style={styles.fill} {...swipeHandlers}>
        <Backdrop
          testID="drawer-backdrop"
          accessibilityLabel={t('common.title.cancel')}
          onPress={onDismiss}
        />
        <Animated.View
          role="dialog"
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
  drawer: { position: 'absolute', top: 0, bottom: 0, overflow: 'hidden', backgroundColor: Palette.page },
})
