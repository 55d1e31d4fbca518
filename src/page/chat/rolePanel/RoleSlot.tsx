import { useEffect, useEffectEvent, useState } from 'react'
import { Animated, Image, View } from 'react-native'
import circle from '../../../assets/chat/bg_circle.png'
import remove from '../../../assets/chat/icon_remove_role.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { overScene } from '../../../look/overScene'
import { alpha, Palette } from '../../../look/Palette'
import { type HomeRole, isExpired } from '../frames'
import { getRoleDisplayName } from '../roles/getRoleDisplayName'
import { CachedRoleAvatar } from './CachedRoleAvatar'

interface RoleSlotProps {
  role: HomeRole
  place: number
  isCurrent: boolean
  /** Animates a change of place; otherwise the role jumps there. */
  isMoving: boolean
  isEditing: boolean
  wiggle: Animated.Value
  onPress(): void
  /** Without it a press counts as a tap, however long it is. */
  onLongPress?(): void
  onRemove(): void
}

/** Milliseconds; hesitant fingers rest half a second on what they tap. */
const LONG_PRESS = 1000
const SPRING = {
  stiffness: 250,
  damping: 28,
  mass: 1,
  overshootClamping: true,
  restSpeedThreshold: 0.3,
  restDisplacementThreshold: 0.3,
  isInteraction: false,
  useNativeDriver: true,
}

/** Design units: five roles and the button to add one fit on the screen. */
export const SLOT_WIDTH = 117

/** One role of the panel. It keeps its view when the order changes, and slides to its new place. */
export function RoleSlot({ role, place, isCurrent, isMoving, isEditing, wiggle, ...on }: RoleSlotProps) {
  const x = place * W(SLOT_WIDTH)
  const [offset] = useState(() => new Animated.Value(x))
  const moveTo = useEffectEvent((place: number) => {
    if (isMoving) Animated.spring(offset, { toValue: place, ...SPRING }).start()
    else offset.setValue(place)
  })
  useEffect(() => {
    moveTo(x)
    return () => offset.stopAnimation()
  }, [x, offset])

  const tilt = place % 2 ? ['-2deg', '2deg'] : ['2deg', '-2deg']
  const rotate = wiggle.interpolate({ inputRange: [-1, 1], outputRange: tilt })
  const name = getRoleDisplayName(role)
  const canRemove = isEditing && !isCurrent
  const badge = isExpired(role) ? t('chat.text.expired') : ''
  return (
    <Animated.View
      style={[
        styles.slot,
        {
          zIndex: isCurrent ? 1 : 0,
          transform: [{ translateX: offset }, ...(isCurrent ? [] : [{ rotate }])],
        },
      ]}
    >
      <TouchableOpacity
        testID={`role-${role.roleId}`}
        accessibilityRole="radio"
        accessibilityLabel={`${name} ${badge}`.trim()}
        aria-checked={isCurrent}
        activeOpacity={isEditing ? 1 : 0.8}
        style={styles.face}
        onPress={isEditing ? undefined : on.onPress}
        onLongPress={on.onLongPress}
        delayLongPress={LONG_PRESS}
      >
        <View style={styles.avatarBox}>
          {isCurrent && <Image source={circle} style={styles.circle} />}
          <CachedRoleAvatar role={role} style={styles.avatar} />
          {badge !== '' && <Text style={styles.expired}>{badge}</Text>}
        </View>
        <Text numberOfLines={1} style={[styles.name, isCurrent && styles.current]}>
          {name}
        </Text>
      </TouchableOpacity>
      {canRemove && (
        <TouchableOpacity
          testID={`remove-${role.roleId}`}
          accessibilityRole="button"
          accessibilityLabel={`${t('chat.remove_role.title')} ${name}`}
          style={styles.remove}
          onPress={on.onRemove}
        >
          <Image source={remove} style={styles.removeIcon} />
        </TouchableOpacity>
      )}
    </Animated.View>
  )
}

const EXPIRED = '#D4364A'

const styles = responsiveStyles(() => ({
  slot: { position: 'absolute', left: W(32), top: W(6), width: W(100) },
  face: { alignItems: 'center' },
  avatarBox: { width: W(100), height: W(100), alignItems: 'center', justifyContent: 'center' },
  circle: { position: 'absolute', width: W(96), height: W(96) },
  avatar: { width: W(80), height: W(80), borderRadius: W(40) },
  expired: {
    position: 'absolute',
    bottom: W(2),
    paddingHorizontal: W(8),
    borderRadius: W(14),
    overflow: 'hidden',
    fontSize: W(18),
    lineHeight: W(28),
    color: Palette.text,
    backgroundColor: EXPIRED,
  },
  name: {
    maxWidth: W(100),
    fontSize: W(24),
    lineHeight: W(35),
    color: alpha(Palette.text, 0.7),
    ...overScene(),
  },
  current: { color: Palette.text },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: Math.min(44, W(100)),
    height: Math.min(44, W(100)),
    alignItems: 'flex-end',
    padding: W(10),
  },
  removeIcon: { width: W(28), height: W(28) },
}))
