import { Children, createContext, type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react'
import { ActivityIndicator, Animated, Image, type ImageSourcePropType, StyleSheet, View } from 'react-native'
import fans from '../../../assets/chat/fan_benefits.png'
import badge from '../../../assets/chat/icon_badge.png'
import checkin from '../../../assets/chat/icon_checkin_diamond.png'
import device from '../../../assets/chat/icon_device.png'
import touch from '../../../assets/chat/icon_interaction.png'
import profile from '../../../assets/chat/icon_profile.png'
import selfie from '../../../assets/chat/icon_selfie.png'
import share from '../../../assets/chat/icon_share.png'
import video from '../../../assets/chat/icon_video.png'
import shadow from '../../../assets/chat/left_actions_shadow.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { MarketConfig } from '../../../config/MarketConfig'
import { background } from '../../../core/background'
import { clamp } from '../../../core/clamp'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { overScene } from '../../../look/overScene'
import { Palette } from '../../../look/Palette'
import { safeArea } from '../../../native/safeArea'
import { Router } from '../../../navigation/Router'
import { getRolePanelHeight } from '../rolePanel/RoleAvatarPanel'
import type { HomeScreen } from '../screen/HomeScreen'
import type { ScreenMeasures } from '../screen/ScreenMeasures'

/** Buttons beside the role, for what the user can do with it. */
export const LeftActions = observer(function LeftActions({ home }: { home: HomeScreen }) {
  const { model, chat, measures, withRole } = home
  const { supportsHardwareDevice, hasDevices } = chat.badges
  const openSettings = () => {
    const { currentRole: roleData } = model
    if (roleData)
      Router.gotoPage('RoleSettingNewPage', {
        roleId: roleData.roleId,
        characterNo: roleData.characterNo ?? '',
        roleData,
      })
  }
  return (
    <Places measures={measures} isPanelOpen={chat.roles.list.isRolePanelExpanded}>
      {!model.isLoggedIn && chat.fanGroupGuideVM.isAvailable && (
        <Action
          name="fan-group"
          icon={fans}
          label={t('chat.sidebar.btn.fan_group')}
          onPress={chat.fanGroupGuideVM.open}
        />
      )}
      {chat.checkinVM.showEntry && (
        <Action
          name="checkin"
          icon={checkin}
          label={t('chat.sidebar.btn.checkin')}
          onPress={() => withRole(() => background(chat.checkinVM.openFromEntry(), 'open the check-in'))}
        />
      )}
      <Action
        name="role-setting"
        icon={profile}
        label={t('chat.sidebar.btn.role_setting')}
        onPress={() => withRole(openSettings)}
      />
      <Action
        name="moments"
        icon={video}
        label={t('chat.sidebar.btn.moment')}
        count={chat.prompts.momentBadgeText}
        onPress={() => withRole(chat.prompts.onPressRoleMoment)}
      >
        {chat.prompts.momentBadgeText !== '' && (
          <View style={styles.badge}>
            <Image source={badge} style={styles.badgeGround} />
            <Text style={styles.badgeText}>{chat.prompts.momentBadgeText}</Text>
          </View>
        )}
      </Action>
      <Action
        name="selfie"
        icon={selfie}
        label={t('chat.sidebar.btn.selfie')}
        isBusy={chat.creations.studio.selfieGenerating || chat.creations.studio.shortDramaGenerating}
        onPress={() => withRole(chat.creations.openSelfieModal)}
      />
      {model.isLoggedIn && chat.gameplay.isOffered && (
        <Action
          name="interaction"
          icon={touch}
          label={FitStr('互动')}
          onPress={() => withRole(home.interaction.enter)}
        />
      )}
      {supportsHardwareDevice && model.isLoggedIn && hasDevices && (
        <Action
          name="device"
          icon={device}
          label={t('chat.put_tolvi.btn.confirm')}
          onPress={() => withRole(chat.badges.openDeviceSelector)}
        />
      )}
      {MarketConfig.isGlobal && (
        <Action
          name="share"
          icon={share}
          label={FitStr('分享')}
          onPress={() => withRole(chat.roleShareVM.open)}
        />
      )}
    </Places>
  )
})

/** Height of an action with a caption of one or two lines, in design units; least and greatest gap between two. */
const ACTION = 120
/** Greatest width of an action, and distance of the columns from the window's edges, in design units. */
const WIDTH = 152
const EDGE = 12
const GAPS = [10, 44]
/** Height of the top bar's buttons and the space below them, in design units. */
const BAR = 128
/** Height in design units of the entry bar, three lines of the role's words and an invitation. */
const WORDS = 412

interface PlacesProps {
  measures: ScreenMeasures
  isPanelOpen: boolean
  children: ReactNode
}

/**
 * A column between the top bar, or the open role panel, and the role's words. On a low screen further columns stand at
 * both edges, so that the role's face stays free. In half a screen they get narrower, and make way for the role panel.
 */
const Places = observer(function Places({ measures, isPanelOpen, children }: PlacesProps) {
  const insets = safeArea.getInsets()
  const top = insets.top + W(BAR) + (isPanelOpen ? getRolePanelHeight() : 0)
  const bottom = insets.bottom + W(WORDS)
  const actions = Children.toArray(children)
  const count = actions.length
  const [least, most] = GAPS.map(W) as [number, number]
  const room = measures.height - top - bottom
  const rows = Math.max(1, Math.floor((room + least) / (W(ACTION) + least)))
  const columns = Math.ceil(count / rows / 2)
  // Two single columns share the actions evenly: one alone at the right would look lost.
  const isShared = columns === 1 && count > rows
  const atLeft = isShared ? Math.ceil(count / 2) : rows * columns
  const inColumn = isShared ? atLeft : count
  const rowGap = clamp((room - inColumn * W(ACTION)) / (inColumn - 1), least, most)
  const columnsAtRight = Math.ceil((count - atLeft) / rows)
  // Captions are wider than icons; the edge aligns the icons with the menu button.
  const width = Math.min(W(WIDTH), Math.floor((measures.width / 2 - W(EDGE)) / columns))
  const placed = Children.map(actions, action => <View style={{ width }}>{action}</View>)
  const opacity = useFading(isPanelOpen)
  return (
    <View style={styles.screen}>
      {/* The view lets touches through: on Android an image alone would keep them from the scene. */}
      <View style={[styles.shadow, { marginLeft: (columns - 1) * width }]}>
        <Image source={shadow} style={styles.shadowPicture} />
      </View>
      {columnsAtRight > 0 && (
        <View style={[styles.shadow, styles.shadowAtRight, { marginRight: (columnsAtRight - 1) * width }]}>
          <Image source={shadow} style={styles.shadowPicture} />
        </View>
      )}
      {(!isPanelOpen || room >= W(ACTION)) && (
        <Animated.View style={[styles.places, { top, bottom, opacity }]}>
          <View style={[styles.edge, { rowGap }]}>{placed.slice(0, atLeft)}</View>
          <EdgeContext value="right">
            <View style={[styles.edge, styles.right, { rowGap }]}>{placed.slice(atLeft)}</View>
          </EdgeContext>
        </Animated.View>
      )}
    </View>
  )
})

/** Fades in again after each change, so that actions don't visibly jump to their new places. */
function useFading(change: boolean) {
  const [opacity] = useState(() => new Animated.Value(1))
  const before = useRef(change)
  useLayoutEffect(() => {
    if (before.current === change) return
    before.current = change
    opacity.setValue(0)
    Animated.timing(opacity, { toValue: 1, duration: 240, useNativeDriver: true }).start()
  }, [change, opacity])
  return opacity
}

/** The screen's edge at which an action stands. */
const EdgeContext = createContext<'left' | 'right'>('left')

/** Stands on the caption's side away from the screen's edge, which would cut it off. */
const Ring = () => {
  const edge = useContext(EdgeContext)
  return <ActivityIndicator size={W(20)} color={Palette.text} style={[styles.ring, { [edge]: '100%' }]} />
}

interface ActionProps {
  name: string
  icon: ImageSourcePropType
  label: string
  /** For screen readers; `children` show it. */
  count?: string
  isBusy?: boolean
  onPress(): void
  children?: ReactNode
}

const Action = ({ name, icon, label, count, isBusy, onPress, children }: ActionProps) => (
  <DebounceButton
    testID={name}
    accessibilityRole="button"
    accessibilityLabel={[label, count].filter(Boolean).join(', ')}
    activeOpacity={0.8}
    style={styles.action}
    onPress={onPress}
  >
    <Image source={icon} style={styles.icon} />
    {children}
    <View style={styles.caption}>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
      {isBusy && <Ring />}
    </View>
  </DebounceButton>
)

const styles = responsiveStyles(() => ({
  screen: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  places: {
    position: 'absolute',
    left: W(EDGE),
    right: W(EDGE),
    flexDirection: 'row',
    pointerEvents: 'box-none',
  },
  edge: { flex: 1, flexWrap: 'wrap', justifyContent: 'center', pointerEvents: 'box-none' },
  right: { alignContent: 'flex-end' },
  shadow: {
    position: 'absolute',
    left: W(88) - W(410),
    top: '50%',
    marginTop: -W(720),
    width: W(820),
    height: W(1440),
    pointerEvents: 'none',
  },
  shadowAtRight: { left: 'auto', right: W(88) - W(410), transform: [{ scaleX: -1 }] },
  shadowPicture: { width: '100%', height: '100%' },
  action: { alignItems: 'center' },
  icon: { width: W(76), height: W(76) },
  badge: {
    position: 'absolute',
    top: -W(8),
    left: '50%',
    marginLeft: W(12),
    width: W(52),
    height: W(29),
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeGround: { position: 'absolute', width: '100%', height: '100%' },
  badgeText: { fontSize: W(18), fontWeight: '600', color: Palette.text },
  caption: { marginTop: W(6), justifyContent: 'center' },
  ring: { position: 'absolute', marginHorizontal: W(8) },
  label: {
    fontSize: W(22),
    lineHeight: W(28),
    color: Palette.text,
    textAlign: 'center',
    ...overScene(),
  },
}))
