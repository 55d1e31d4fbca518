import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import { ActivityIndicator, Image, type ImageSourcePropType, StyleSheet, View } from 'react-native'
import fans from '../../../assets/chat/fan_benefits.png'
import badge from '../../../assets/chat/icon_badge.png'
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
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { W } from '../../../look/LayoutScale'
import { overScene } from '../../../look/overScene'
import { responsiveStyles } from '../../../look/responsiveStyles'
import { safeArea } from '../../../native/safeArea'
import { Router } from '../../../navigation/Router'
import { getRolePanelHeight } from '../rolePanel/RoleAvatarPanel'
import type { HomeScreen } from '../screen/HomeScreen'

/** Beside the role: what the user can do with it. */
export const LeftActions = observer(function LeftActions({ home }: { home: HomeScreen }) {
  const { model, chat, measures, withRole } = home
  const { supportsHardwareDevice, hasDevices } = chat.devices
  const underRolePanel = safeArea.getInsets().top + W(20 + 108 + 16) + getRolePanelHeight()
  const bottom = measures.isLandscape ? 0 : W(200)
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
    <View style={[styles.column, { bottom }]}>
      {/* On Android a picture by itself would keep touches from the scene. */}
      <View style={styles.shadow}>
        <Image source={shadow} style={styles.shadowPicture} />
      </View>
      <View style={[styles.space, styles.balance, { minHeight: underRolePanel }]} />
      {!model.isLoggedIn && chat.fanGroupGuideVM.isAvailable && (
        <Action
          name="fan-group"
          icon={fans}
          label={t('chat.sidebar.btn.fan_group')}
          onPress={chat.fanGroupGuideVM.open}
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
        onPress={() => withRole(chat.prompts.onPressRoleMoment)}
      >
        {model.momentBadgeText !== '' && (
          <View style={styles.badge}>
            <Image source={badge} style={styles.badgeGround} />
            <Text style={styles.badgeText}>{model.momentBadgeText}</Text>
          </View>
        )}
      </Action>
      <Action
        name="selfie"
        icon={selfie}
        label={t('chat.sidebar.btn.selfie')}
        isBusy={model.creations.selfieGenerating || model.creations.shortDramaGenerating}
        onPress={() => withRole(chat.creations.openSelfieModal)}
      />
      {model.outfitGameplay && (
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
          onPress={() => withRole(chat.devices.openDeviceSelector)}
        />
      )}
      {MarketConfig.isGlobal && (
        <Action
          name="share"
          icon={share}
          label={FitStr('分享')}
          isBusy={chat.roleShareVM.isOpening}
          onPress={() => withRole(chat.roleShareVM.open)}
        />
      )}
      <View style={[styles.space, { minHeight: W(OVER_WORDS - GAP) - bottom }]} />
    </View>
  )
})

const GAP = 44
/** An invitation, the caption and the way to answer stand under it. */
const OVER_WORDS = 462

interface ActionProps {
  name: string
  icon: ImageSourcePropType
  label: string
  isBusy?: boolean
  onPress(): void
  children?: ReactNode
}

const Action = ({ name, icon, label, isBusy, onPress, children }: ActionProps) => (
  <>
    <DebounceButton
      testID={name}
      accessibilityRole="button"
      accessibilityLabel={label}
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
        {isBusy && <ActivityIndicator size={W(20)} color="white" style={styles.busy} />}
      </View>
    </DebounceButton>
    <View style={styles.gap} />
  </>
)

const styles = responsiveStyles(() =>
  StyleSheet.create({
    column: { position: 'absolute', top: 0, left: W(28), pointerEvents: 'box-none' },
    /** Above and below as much, unless the open role panel or the scene's caption would be covered. */
    space: { flexGrow: 1, flexBasis: 0, pointerEvents: 'none' },
    /** For the gap under the last action. */
    balance: { flexBasis: W(GAP) },
    /** Smaller where the screen is low. */
    gap: { flexBasis: W(GAP), flexShrink: 1, pointerEvents: 'none' },
    shadow: {
      position: 'absolute',
      left: W(60) - W(410),
      top: '50%',
      marginTop: -W(720),
      width: W(820),
      height: W(1440),
      pointerEvents: 'none',
    },
    shadowPicture: { width: '100%', height: '100%' },
    action: { width: W(120), alignItems: 'center' },
    icon: { width: W(76), height: W(76) },
    badge: {
      position: 'absolute',
      top: -W(8),
      left: W(72),
      width: W(52),
      height: W(29),
      alignItems: 'center',
      justifyContent: 'center',
    },
    badgeGround: { position: 'absolute', width: '100%', height: '100%' },
    badgeText: { fontSize: W(18), fontWeight: '600', color: 'white' },
    caption: { marginTop: W(6), justifyContent: 'center' },
    busy: { position: 'absolute', left: '100%', marginLeft: W(6) },
    label: {
      fontSize: W(22),
      lineHeight: W(28),
      color: 'white',
      textAlign: 'center',
      ...overScene(),
    },
  }),
)
