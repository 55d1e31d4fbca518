import { type ReactNode, type Ref, useState } from 'react'
import { Animated, StyleSheet, View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { useLayoutScaleWidth } from '../../look/useLayoutScaleWidth'
import { useLessMotion } from '../../look/useLessMotion'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { Presence } from '../../navigation/Presence'
import { DebounceButton } from '../buttons/DebounceButton'
import { usePullAway } from '../sheets/usePullAway'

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

/** Slides in from a side of the screen, and follows the finger that pushes it back. */
export function Drawer({ ref, side, onDismiss, testID, children }: DrawerProps) {
  useLayoutScaleWidth()
  const [presence] = useState(() => new Presence())
  const isStill = useLessMotion()
  const width = W(WIDTH)
  const pulling = usePullAway({ presence, towards: side, distance: width, onDismiss })
  const away = side === 'left' ? -width : width
  const translateX = presence.value.interpolate({ inputRange: [0, 1], outputRange: [away, 0] })
  return (
    <BaseModal ref={ref} presence={presence} backdropColor={alpha(Palette.dark, 0.5)} onBackPress={onDismiss}>
      <View style={styles.fill} {...pulling}>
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
  drawer: { position: 'absolute', top: 0, bottom: 0, overflow: 'hidden', backgroundColor: Palette.page },
})
