import { type ComponentRef, useEffect, useRef, useState } from 'react'
import { Animated, Easing, Image, ScrollView, View } from 'react-native'
import add from '../../../assets/chat/icon_add_role.png'
import { Text } from '../../../components/basic/Text'
import { TouchableOpacity } from '../../../components/basic/TouchableOpacity'
import { sameId } from '../../../core/ids'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { overScene } from '../../../look/overScene'
import { alpha, Palette } from '../../../look/Palette'
import { LinearGradient } from '../../../native/views/LinearGradient'
import type { HomeRole } from '../frames'
import type { HomeScreen } from '../screen/HomeScreen'
import { RoleSlot, SLOT_WIDTH } from './RoleSlot'
import { useNearPlaces } from './useNearPlaces'
import { useProgress } from './useProgress'

export const getRolePanelHeight = () => W(142)
const NAME_LINE = 35
const HAZE = [
  alpha(Palette.night, 0),
  alpha(Palette.night, 0.65),
  alpha(Palette.night, 0.65),
  alpha(Palette.night, 0),
]

/** The user's roles: a tap switches to a role, a long press starts removing some. */
export const RoleAvatarPanel = observer(function RoleAvatarPanel({ home }: { home: HomeScreen }) {
  const { model, chat, covers, measures } = home
  const { roleList, currentRoleId } = model
  const { isRolePanelExpanded: isExpanded, isRolePanelEditing: isEditing } = chat.roles.list
  const [isLaidOut, setLaidOut] = useState(isExpanded)
  if (isExpanded && !isLaidOut) setLaidOut(true)
  const near = useNearPlaces(Math.ceil(measures.width / W(SLOT_WIDTH)), W(SLOT_WIDTH))
  const progress = useProgress(isExpanded, () => {
    setLaidOut(false)
    near.reset()
  })
  const wiggle = useWiggle(isEditing && isExpanded)
  const [labelHeight, setLabelHeight] = useState(0)
  const strip = useRef<ComponentRef<typeof ScrollView>>(null)
  if (!isLaidOut) return null

  const slide = (from: number) => progress.interpolate({ inputRange: [0, 1], outputRange: [from, 0] })
  const turnTo = (role: HomeRole) => {
    if (!covers.onRoleSelected(role)) return
    near.returns()
    strip.current?.scrollTo({ x: 0, animated: true })
  }
  // Sorted by id, not by place: a role that moves keeps its view, and slides to its new place. The current role is
  // always rendered.
  const slots = roleList
    .map((role, place) => ({ role, place, isCurrent: sameId(role.roleId, currentRoleId) }))
    .filter(({ place, isCurrent }) => isCurrent || near.isNear(place))
    .sort((one, other) => (String(one.role.roleId) < String(other.role.roleId) ? -1 : 1))
  return (
    <Animated.View
      testID="role-panel"
      style={[
        isExpanded ? styles.open : styles.closing,
        {
          height: getRolePanelHeight() + Math.max(0, Math.ceil(labelHeight) - W(NAME_LINE)),
          opacity: progress,
        },
      ]}
    >
      <LinearGradient colors={HAZE} locations={[0, 0.45, 0.75, 1]} style={styles.haze} />
      <Animated.View style={{ transform: [{ translateX: slide(W(24)) }, { translateY: slide(-W(12)) }] }}>
        <ScrollView
          ref={strip}
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={{ width: W(64) + W(100) + roleList.length * W(SLOT_WIDTH) }}
          {...near.strip}
        >
          {slots.map(({ role, place, isCurrent }) => (
            <RoleSlot
              key={String(role.roleId)}
              role={role}
              place={place}
              isCurrent={isCurrent}
              isMoving={isExpanded && !isEditing}
              isEditing={isEditing}
              wiggle={wiggle}
              onPress={() => turnTo(role)}
              onLongPress={chat.roles.list.canStartEditing ? chat.roles.onRoleLongPress : undefined}
              onRemove={() => chat.roles.onRemoveRolePress(role)}
            />
          ))}
          <TouchableOpacity
            testID="add-role"
            accessibilityRole="button"
            accessibilityLabel={t('common.empty.add_role')}
            activeOpacity={0.8}
            style={[styles.add, { marginLeft: W(32) + roleList.length * W(SLOT_WIDTH) }]}
            onPress={chat.roles.onPressAddRole}
          >
            <View style={styles.addBox}>
              <Image source={add} style={styles.addIcon} />
            </View>
            <Text
              style={styles.addText}
              onLayout={({ nativeEvent }) => setLabelHeight(nativeEvent.layout.height)}
            >
              {t('common.empty.add_role')}
            </Text>
          </TouchableOpacity>
        </ScrollView>
      </Animated.View>
    </Animated.View>
  )
})

/** Loops the wiggle of roles that can be removed. */
function useWiggle(isOn: boolean) {
  const [wiggle] = useState(() => new Animated.Value(0))
  useEffect(() => {
    if (!isOn) return
    const to = (toValue: number, duration: number) =>
      Animated.timing(wiggle, {
        toValue,
        duration,
        easing: Easing.inOut(Easing.sin),
        useNativeDriver: true,
        isInteraction: false,
      })
    const round = Animated.loop(Animated.sequence([to(1, 90), to(-1, 180), to(0, 90)]))
    round.start()
    return () => {
      round.stop()
      wiggle.setValue(0)
    }
  }, [isOn, wiggle])
  return wiggle
}

const styles = responsiveStyles(() => ({
  /** Extends beyond the panel, to cover the area beside the notch in landscape. */
  haze: {
    position: 'absolute',
    left: -W(120),
    right: -W(120),
    top: -W(60),
    bottom: -W(40),
    pointerEvents: 'none',
  },
  open: { pointerEvents: 'auto' },
  closing: { pointerEvents: 'none' },
  add: { marginTop: W(6), width: W(100), alignItems: 'center' },
  addBox: { width: W(100), height: W(100), alignItems: 'center', justifyContent: 'center' },
  addIcon: { width: W(80), height: W(80) },
  /** Wider than the button, so that long words break less often. */
  addText: {
    width: W(132),
    fontSize: W(24),
    lineHeight: W(NAME_LINE),
    color: alpha(Palette.text, 0.7),
    textAlign: 'center',
    ...overScene(),
  },
}))
