import { useEffect, useRef, useState } from 'react'
import { Image, type ImageSourcePropType, ScrollView, View } from 'react-native'
import background from '../../assets/sidePanel/bg_sider.png'
import agentIcon from '../../assets/sidePanel/icon_sider_agent.png'
import contactIcon from '../../assets/sidePanel/icon_sider_contact.png'
import creatorIcon from '../../assets/sidePanel/icon_sider_creator_center.png'
import discordIcon from '../../assets/sidePanel/icon_sider_discord.png'
import historyIcon from '../../assets/sidePanel/icon_sider_history_roles.png'
import invitationIcon from '../../assets/sidePanel/icon_sider_invitation.png'
import propsIcon from '../../assets/sidePanel/icon_sider_my_props.png'
import managerIcon from '../../assets/sidePanel/icon_sider_roles_manager.png'
import scanIcon from '../../assets/sidePanel/icon_sider_scan.png'
import settingsIcon from '../../assets/sidePanel/icon_sider_settings.png'
import { AppConfig } from '../../config/AppConfig'
import { MarketConfig } from '../../config/MarketConfig'
import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { bottomSapce, PIXEL, responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { alpha, Palette } from '../../look/Palette'
import { Res } from '../../look/Res'
import { safeArea } from '../../native/safeArea'
import type { BaseModalHandle } from '../../navigation/BaseModal'
import { Router } from '../../navigation/Router'
import type { ScreenName, Screens } from '../../navigation/Screens'
import { discordText, openDiscordInvite } from '../../services/campaigns/discordCampaign'
import { Wallet } from '../../services/diamonds/Wallet'
import { LoadingManager } from '../../services/LoadingManager'
import { CommonUtil } from '../../services/values/CommonUtil'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { FanGroupGuide } from '../FanGroupGuide'
import { NO_FIGURE } from '../lists/noFigure'
import { WWImage } from '../WWImage'
import { ContactServiceModal } from './ContactServiceModal'
import { Drawer } from './Drawer'
import { MonthlyCardCard } from './MonthlyCardCard'
import { SidePanelVM } from './SidePanelVM'
import { TolviBuyBanner } from './TolviBuyBanner'

interface UserSidePanelProps {
  side?: 'left' | 'right'
  /** The role that the user is talking to, for `chatTips`. */
  roleId?: string | number
  /** Fires after the drawer has closed. */
  onClose: () => void
  onPressInvitation: () => void
  /** Given only in markets that have devices to scan. */
  onPressScan?: () => void
  /** Without it the fan group's banner is hidden. */
  fanGroupTitle?: string
  onPressFanGroup?: () => void
}

/** Screens without required parameters. */
type PlainScreen = { [Name in ScreenName]: object extends Screens[Name] ? Name : never }[ScreenName]

/** The drawer of the home screen: the user's profile, balances, and links to other screens. */
export const UserSidePanel = observer(function UserSidePanel({
  side = 'left',
  roleId,
  onClose,
  onPressInvitation,
  onPressScan,
  fanGroupTitle = '',
  onPressFanGroup,
}: UserSidePanelProps) {
  const drawer = useRef<BaseModalHandle>(null)
  const [vm] = useState(() => new SidePanelVM())
  vm.roleId = roleId
  useEffect(() => vm.start(), [vm])

  const close = () => drawer.current?.hide(onClose)
  /** Opens the next screen while the drawer is still closing. */
  const leaveFor = (go: () => void) => () => {
    close()
    go()
  }
  const open = (screen: PlainScreen) => leaveFor(() => Router.gotoPage(screen))

  const { supportsHardwareDevice, isGlobal } = MarketConfig
  const discord = discordText(vm.discordCopy, 'sidebar', '加入 Discord 社区')
  const joinDiscord = leaveFor(() => void new LoadingManager().showWhile(() => openDiscordInvite()))
  const menuList = [
    {
      key: 'creator_center',
      title: FitStr('创作者中心'),
      icon: creatorIcon,
      onPress: open('CreatorCenterPage'),
    },
    {
      key: 'invitation',
      title: FitStr('邀请好友'),
      icon: invitationIcon,
      onPress: leaveFor(onPressInvitation),
    },
    { key: 'my_props', title: FitStr('我的道具'), icon: propsIcon, onPress: open('MyPropsPage') },
    { key: 'history_roles', title: FitStr('历史角色'), icon: historyIcon, onPress: open('RoleHistoryPage') },
    supportsHardwareDevice && {
      key: 'roles_manager',
      title: FitStr('Tolvi管理'),
      icon: managerIcon,
      onPress: open('TolviManagerPage'),
    },
    supportsHardwareDevice && {
      key: 'open_claw',
      title: t('openClaw.title.connect_to_openclaw'),
      icon: agentIcon,
      onPress: open('OpenClawListPage'),
    },
    isGlobal && { key: 'discord', title: discord, icon: discordIcon, onPress: joinDiscord },
    { key: 'contact', title: FitStr('联系客服'), icon: contactIcon, onPress: vm.openContact },
    { key: 'settings', title: FitStr('系统设置'), icon: settingsIcon, onPress: open('SystemSettingPage') },
  ].filter(row => row !== false)
  return (
    <>
      <Drawer ref={drawer} side={side} testID="UserSidePanel" onDismiss={close}>
        <Image source={background} resizeMode="cover" style={styles.background} />
        <ScrollView
          showsVerticalScrollIndicator={false}
          style={styles.scroller}
          contentContainerStyle={styles.content}
        >
          <View style={styles.header}>
            <Profile vm={vm} onPress={open('AccountInfoPage')} />
            {supportsHardwareDevice && onPressScan && (
              <DebounceButton
                testID="scan"
                accessibilityLabel={t('deviceSelectActionSheet.empty.scan_the_qr_code_to')}
                onPress={leaveFor(onPressScan)}
              >
                <Image source={scanIcon} style={styles.scan} />
              </DebounceButton>
            )}
          </View>
          <View style={styles.balances}>
            <Balance
              testID="my-diamonds"
              count={Wallet.balance}
              label={t('common.text.my_diamond')}
              onPress={open('MyDiamondPage')}
            />
            <View style={styles.split} />
            <Balance
              testID="my-earnings"
              count={vm.yuanbaoCnt}
              label={t('userSidePanel.text.my_earnings')}
              onPress={open('MyYuanbaoPage')}
            />
          </View>
          <TolviBuyBanner onPress={visit => leaveFor(visit)()} />
          <MonthlyCardCard
            monthlyCard={vm.monthlyCard}
            chatTips={vm.tipsFor(roleId)}
            hideTips={isGlobal}
            onPress={open('PropStorePage')}
          />
          <FanGroupGuide marquee text={fanGroupTitle} style={styles.fanGroup} onPress={onPressFanGroup} />
          <View style={styles.menu}>
            {menuList.map(({ key, ...row }, index) => (
              <MenuRow key={key} testID={key} {...row} isLast={index === menuList.length - 1} />
            ))}
          </View>
          {AppConfig.IS_DEBUG && (
            <DebounceButton style={styles.debug} onPress={() => Router.gotoPage('DebugPage')}>
              <Text style={styles.debugText}>Debug</Text>
            </DebounceButton>
          )}
        </ScrollView>
      </Drawer>
      <ContactServiceModal isVisible={vm.showContactModal} onClose={vm.closeContact} />
    </>
  )
})

const Profile = observer(function Profile({ vm, onPress }: { vm: SidePanelVM; onPress: () => void }) {
  const { avatar, name, mobile } = vm.userInfo
  const number = CommonUtil.secretMobile(mobile)
  const title = (typeof name === 'string' && name) || number
  return (
    <DebounceButton testID="profile" accessibilityLabel={title} style={styles.profile} onPress={onPress}>
      <WWImage
        source={typeof avatar === 'string' ? { uri: avatar } : undefined}
        imageType="default"
        isRound
        style={styles.avatar}
      />
      <View style={styles.who}>
        <Text numberOfLines={1} style={styles.name}>
          {title}
        </Text>
        {!!number && (
          <Text numberOfLines={1} style={styles.mobile}>
            {number}
          </Text>
        )}
      </View>
      <Image source={Res.icon.next} style={styles.arrow} />
    </DebounceButton>
  )
})

interface BalanceProps {
  testID: string
  /** Undefined while loading. */
  count?: number | string
  label: string
  onPress: () => void
}

const Balance = ({ testID, count = NO_FIGURE, label, onPress }: BalanceProps) => (
  <DebounceButton
    testID={testID}
    accessibilityLabel={`${label} ${count}`}
    style={styles.balance}
    onPress={onPress}
  >
    <Text numberOfLines={1} adjustsFontSizeToFit style={styles.count}>
      {count}
    </Text>
    <Text numberOfLines={1} style={styles.label}>
      {label}
    </Text>
  </DebounceButton>
)

interface MenuRowProps {
  testID: string
  icon: ImageSourcePropType
  title: string
  isLast: boolean
  onPress: () => void
}

const MenuRow = ({ icon, title, isLast, ...button }: MenuRowProps) => (
  <DebounceButton {...button} accessibilityLabel={title} activeOpacity={0.7} style={styles.item}>
    <Image source={icon} style={styles.itemIcon} />
    <View style={[styles.itemBody, !isLast && styles.line]}>
      <Text numberOfLines={1} style={styles.itemTitle}>
        {title}
      </Text>
      <Image source={Res.icon.next} style={styles.arrow} />
    </View>
  </DebounceButton>
)

const CARD = alpha(Palette.light, 0.07)
const LINE = alpha(Palette.light, 0.12)

const styles = responsiveStyles(() => ({
  background: { position: 'absolute', width: '100%', height: '100%' },
  // Keeps scrolled content out of the status bar.
  scroller: { marginTop: safeArea.getInsets().top },
  content: {
    paddingTop: Math.max(W(32), W(60) - safeArea.getInsets().top),
    paddingBottom: bottomSapce() + W(32),
  },
  header: { flexDirection: 'row', alignItems: 'center', marginHorizontal: W(28) },
  profile: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  avatar: {
    width: W(72),
    height: W(72),
    borderWidth: 1,
    borderColor: alpha(Palette.light, 0.5),
    backgroundColor: Palette.card,
  },
  who: { flexShrink: 1, marginLeft: W(20), marginRight: W(8) },
  name: { fontSize: W(32), lineHeight: W(44), fontWeight: '600', color: Palette.text },
  mobile: { fontSize: W(22), lineHeight: W(32), color: Palette.textQuiet },
  arrow: { width: W(24), height: W(24), tintColor: Palette.textFaint },
  scan: { width: W(36), height: W(36), marginLeft: W(24) },
  balances: {
    height: W(155),
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: W(36),
    marginHorizontal: W(28),
    borderRadius: W(24),
    backgroundColor: CARD,
  },
  balance: { flex: 1, height: '100%', justifyContent: 'center', alignItems: 'center' },
  split: { width: PIXEL, height: W(64), backgroundColor: LINE },
  count: { fontSize: W(40), lineHeight: W(56), fontWeight: 'bold', color: Palette.text },
  label: { marginTop: W(4), fontSize: W(24), color: Palette.textQuiet },
  fanGroup: { marginTop: W(32), marginHorizontal: W(28) },
  menu: { marginTop: W(32), marginHorizontal: W(28), borderRadius: W(24), backgroundColor: CARD },
  item: { height: W(88), flexDirection: 'row', alignItems: 'center', paddingLeft: W(28) },
  itemIcon: { width: W(32), height: W(32) },
  itemBody: {
    flex: 1,
    height: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    marginLeft: W(20),
    paddingRight: W(24),
  },
  line: { borderBottomWidth: PIXEL, borderColor: LINE },
  itemTitle: { flex: 1, fontSize: W(28), color: Palette.text },
  debug: { alignSelf: 'center', padding: W(24) },
  debugText: { fontSize: W(22), color: Palette.textFaint },
}))
