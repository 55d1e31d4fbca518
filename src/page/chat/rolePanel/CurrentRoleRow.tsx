import { Animated, Image, StyleSheet, View } from 'react-native'
import circle from '../../../assets/chat/bg_circle.png'
import heart from '../../../assets/chat/bg_heart.png'
import arrow from '../../../assets/chat/icon_arrow_up_white.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import type { ChatVM } from '../ChatVM'
import { CachedRoleAvatar } from './CachedRoleAvatar'
import { useProgress } from './useProgress'

/** The current role and up to three others; a tap opens the panel with all of them. */
export const CurrentRoleRow = observer(function CurrentRoleRow({ chat }: { chat: ChatVM }) {
  const { isRolePanelExpanded: isExpanded } = chat.roles.list
  const { currentRole, collapseRoleList } = chat.model
  const progress = useProgress(isExpanded)
  const level = currentRole?.likingDegree?.currentLevel
  return (
    <DebounceButton
      testID="current-role"
      accessibilityRole="button"
      accessibilityLabel={isExpanded ? t('chat.avatar_row.btn.collapse') : currentRole?.characterName}
      accessibilityState={{ expanded: isExpanded }}
      activeOpacity={0.7}
      style={styles.row}
      onPress={chat.roles.list.onToggleRolePanelExpanded}
    >
      <Animated.View
        style={[styles.layer, { opacity: progress.interpolate({ inputRange: [0, 1], outputRange: [1, 0] }) }]}
      >
        {currentRole && (
          <View style={styles.current}>
            <Image source={circle} style={styles.circle} />
            <CachedRoleAvatar role={currentRole} style={styles.avatar} />
            {Number(level) > 0 && (
              <View style={styles.heart}>
                <Image source={heart} style={styles.heartShape} />
                <Text style={styles.level}>{level}</Text>
              </View>
            )}
          </View>
        )}
        {collapseRoleList.length > 0 && (
          <View style={[styles.others, { width: W(32) * collapseRoleList.length + W(28) }]}>
            {collapseRoleList.map((role, index) => (
              <View
                key={String(role.roleId)}
                style={[styles.other, { left: W(32) * index, zIndex: 3 - index }]}
              >
                <CachedRoleAvatar role={role} style={styles.small} />
              </View>
            ))}
          </View>
        )}
      </Animated.View>
      <Animated.View style={[styles.layer, { opacity: progress }]}>
        <Text style={styles.close}>{t('chat.avatar_row.btn.collapse')}</Text>
        <Image source={arrow} style={styles.arrow} />
      </Animated.View>
    </DebounceButton>
  )
})

const styles = responsiveStyles(() => ({
  row: { flex: 1, height: W(108) },
  layer: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(20),
    pointerEvents: 'none',
  },
  current: { width: W(108), height: W(108), alignItems: 'center', justifyContent: 'center' },
  circle: { ...StyleSheet.absoluteFill, width: W(108), height: W(108) },
  avatar: { width: W(92), height: W(92), borderRadius: W(46) },
  heart: {
    position: 'absolute',
    right: -W(8),
    bottom: 0,
    width: W(44),
    height: W(44),
    alignItems: 'center',
    justifyContent: 'center',
  },
  heartShape: { position: 'absolute', width: '100%', height: '100%' },
  level: { fontSize: W(18), fontWeight: 'bold', color: Palette.text },
  others: { height: W(60) },
  other: { position: 'absolute', borderRadius: W(30), padding: W(2), backgroundColor: Palette.light },
  small: { width: W(56), height: W(56), borderRadius: W(28), backgroundColor: Palette.card },
  close: { fontSize: W(28), color: Palette.text },
  arrow: { width: W(24), height: W(24) },
}))
