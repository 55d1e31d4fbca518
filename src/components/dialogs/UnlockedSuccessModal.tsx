import { useRef } from 'react'
import {
  Image,
  type ImageSourcePropType,
  Pressable,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native'
import closeIcon from '../../assets/common/icon_close.png'
import logo from '../../assets/share/logo.png'
import frame from '../../assets/share/poster_frame.png'
import rays from '../../assets/share/poster_rays.png'
import saveIcon from '../../assets/share/share_download.png'
import qqIcon from '../../assets/share/share_qq.png'
import wechatIcon from '../../assets/share/share_wechat.png'
import momentIcon from '../../assets/share/share_wechat_group.png'
import { MarketConfig } from '../../config/MarketConfig'
import { clamp } from '../../core/clamp'
import { t } from '../../i18n/KeyedI18n'
import { FitStr, mapGenderI18n } from '../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { safeArea } from '../../native/safeArea'
import { LinearGradient } from '../../native/views/LinearGradient'
import { BaseModal, type BaseModalHandle } from '../../navigation/BaseModal'
import { POSTER, type RoleSharePoster, type ShareChannel } from '../../services/sharing/RoleShareService'
import { Announcement } from '../Announcement'
import { RemoteImage } from '../basic/RemoteImage'
import { Text } from '../basic/Text'
import { TouchableOpacity } from '../basic/TouchableOpacity'
import { BlurTouchable } from '../buttons/BlurTouchable'
import { DebounceButton } from '../buttons/DebounceButton'
import { GradientButton } from '../buttons/GradientButton'
import { GradientText } from '../GradientText'
import { QrCode } from '../QrCode'
import { navigationKeysHeight } from '../safeArea/hasNavigationKeys'
import { WWImage } from '../WWImage'

interface UnlockedSuccessModalProps {
  data: RoleSharePoster
  channels?: readonly ShareChannel[]
  /** Shares or saves the card as an image, without its surroundings. */
  onShare(channel: ShareChannel): void
  onClose(): void
  /** Given right after the role was unlocked: the card shows a title, and a button that leads on instead of closing. */
  onNext?(): void
}

const CHANNELS: Record<ShareChannel, { icon: ImageSourcePropType; name: () => string }> = {
  wechat: { icon: wechatIcon, name: () => FitStr('微信好友') },
  moment: { icon: momentIcon, name: () => FitStr('朋友圈') },
  qq: { icon: qqIcon, name: () => FitStr('QQ好友') },
  save: { icon: saveIcon, name: () => FitStr(MarketConfig.isGlobal ? '保存海报' : '保存') },
}

/** Heights in design units: of the poster, and of everything that is shown right after unlocking. */
const POSTER_HEIGHT = 880
const WHOLE = 1320
/** The same without the poster and without wide gaps. */
const AROUND = 286

/** A role's poster with a QR code of its page. */
export function UnlockedSuccessModal({
  data,
  channels = ['save'],
  onShare,
  onClose,
  onNext,
}: UnlockedSuccessModalProps) {
  const { height } = useWindowDimensions()
  const keys = navigationKeysHeight()
  const { top, bottom } = safeArea.getInsets()
  // The content is centred, so what it leaves free is split between top and bottom.
  const isTight = onNext !== undefined && height - keys - 2 * top < W(WHOLE)
  // On low windows the poster is smaller: the buttons below it would be out of sight.
  const scale = clamp((height - top - (keys || 2 * bottom) - W(AROUND)) / W(POSTER_HEIGHT), 0.4, 1)
  const freed = W(POSTER_HEIGHT) * (1 - scale)
  const modal = useRef<BaseModalHandle>(null)
  const close = () => modal.current?.hide(onClose)
  return (
    <BaseModal ref={modal} backdropColor={alpha(Palette.dark, 0.8)} onBackPress={close}>
      <Announcement announceOnMount text={onNext && t('ids.title.unlock')} />
      <BlurTouchable bgLayer style={StyleSheet.absoluteFill}>
        {/* Android's `BlurTouchable` only darkens: the picture is blurred here. */}
        <RemoteImage
          source={{ uri: data.appImageUrl }}
          blurRadius={30}
          resizeMode="cover"
          style={{ width: '100%', height }}
        />
      </BlurTouchable>
      <View style={[StyleSheet.absoluteFill, styles.dim]} />
      <ScrollView
        role="dialog"
        testID="role-share"
        bounces={false}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[
          styles.column,
          { minHeight: height, paddingBottom: keys + W(isTight ? 12 : 32) },
          // The heading would lie behind the camera.
          isTight && { paddingTop: top },
        ]}
      >
        <Image source={rays} resizeMode="stretch" style={styles.rays} />
        {onNext ? (
          <GradientText
            active
            text={t('ids.title.unlock')}
            colors={GOLD}
            textStyle={isTight ? styles.unlockedTight : styles.unlocked}
            style={!isTight && styles.unlockedBox}
          />
        ) : (
          <>
            <Pressable
              testID="role-share-backdrop"
              accessible={false}
              style={StyleSheet.absoluteFill}
              onPress={close}
            />
            <View style={styles.closeRow}>
              <DebounceButton
                testID="role-share-close-btn"
                accessibilityLabel={t('homeStyleSetting.toggle.off')}
                style={styles.close}
                onPress={close}
              >
                <Image source={closeIcon} style={styles.cross} />
              </DebounceButton>
            </View>
          </>
        )}
        <View style={scale < 1 && { marginVertical: -freed / 2, transform: [{ scale }] }}>
          <Poster role={data} />
        </View>
        <View style={[styles.methods, isTight && styles.near]}>
          {channels.map(channel => (
            <TouchableOpacity
              key={channel}
              testID={`role-share-${channel}`}
              accessibilityRole="button"
              accessibilityLabel={CHANNELS[channel].name()}
              style={styles.method}
              onPress={() => onShare(channel)}
            >
              <Image source={CHANNELS[channel].icon} style={styles.methodIcon} />
              <Text style={styles.methodName}>{CHANNELS[channel].name()}</Text>
            </TouchableOpacity>
          ))}
        </View>
        {onNext && (
          <GradientButton
            testID="role-unlocked-next"
            colors={NEXT}
            style={[styles.next, isTight && styles.nextNear]}
            onPress={() => modal.current?.hide(onNext)}
          >
            <Text style={styles.nextTitle}>{t('unlockedSuccessModal.text.next_step_set_up_the')}</Text>
          </GradientButton>
        )}
      </ScrollView>
    </BaseModal>
  )
}

const GOLD = ['#FFF6DC', Palette.gold]
const NEXT = [Palette.accentLight, Palette.accent, '#9F84FF']

function Poster({ role }: { role: RoleSharePoster }) {
  const facts = [mapGenderI18n(role.gender), role.exactAge, role.occupation?.trimEnd()]
  return (
    <View nativeID={POSTER} testID={POSTER} collapsable={false} style={styles.card}>
      <View style={styles.picture}>
        <WWImage fromHeader source={{ uri: role.appImageUrl }} style={styles.role} />
        <LinearGradient colors={['transparent', Palette.dark]} style={styles.shade} />
        {/* Right after unlocking, the poster is shown before the role's data has loaded. */}
        {!!role.name && (
          <View style={styles.names}>
            <LinearGradient colors={PLATE} style={styles.plate}>
              <Text numberOfLines={1} style={styles.name}>
                {role.name}
              </Text>
            </LinearGradient>
            <Text numberOfLines={1} style={styles.facts}>
              {/* Roles of the quick mode have neither age nor occupation. */}
              {facts.join('｜').replace(/｜+$/, '')}
            </Text>
          </View>
        )}
      </View>
      <Image source={frame} style={styles.frame} />
      <View style={styles.foot}>
        <View style={styles.words}>
          <Image source={logo} style={styles.logo} />
          <Text numberOfLines={2} style={styles.caption}>
            {role.inviteSubtitle || t('unlockedSuccessModal.text.long_press_to_browse_characters')}
          </Text>
        </View>
        {!!role.shareUrl && <QrCode text={role.shareUrl} size={W(82)} />}
      </View>
    </View>
  )
}

const PLATE = ['#FFF0C4', '#F5BE62']
const NAME = '#723A0D'

const styles = responsiveStyles(() => ({
  dim: { backgroundColor: alpha(Palette.dark, 0.44) },
  column: { alignItems: 'center', justifyContent: 'center' },
  rays: { position: 'absolute', top: 0, width: '100%', height: W(911) },
  closeRow: { width: W(686), alignItems: 'flex-end', paddingRight: W(39), pointerEvents: 'box-none' },
  close: { width: W(80), height: W(80), alignItems: 'center', justifyContent: 'center' },
  cross: { width: W(48), height: W(48) },
  card: { width: W(686), height: W(POSTER_HEIGHT) },
  picture: {
    position: 'absolute',
    left: W(80),
    top: W(62),
    width: W(528),
    height: W(646),
    overflow: 'hidden',
  },
  role: { width: W(528), height: W(646) },
  shade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: W(205) },
  names: { position: 'absolute', left: W(18), bottom: W(32), width: W(495), alignItems: 'center' },
  plate: {
    minWidth: W(240),
    maxWidth: W(440),
    height: W(68),
    paddingHorizontal: W(32),
    borderRadius: W(34),
    alignItems: 'center',
    justifyContent: 'center',
  },
  name: { fontSize: W(32), lineHeight: W(46), fontWeight: '700', color: NAME },
  facts: { marginTop: W(16), fontSize: W(20), color: Palette.text },
  frame: { position: 'absolute', width: W(686), height: W(POSTER_HEIGHT) },
  foot: {
    position: 'absolute',
    left: W(100),
    bottom: W(70),
    width: W(490),
    height: W(82),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  words: { flexShrink: 1, paddingRight: W(24) },
  logo: { width: W(109), height: W(32) },
  caption: { marginTop: W(8), fontSize: W(18), lineHeight: W(24), color: Palette.text },
  unlockedBox: { marginBottom: W(36) },
  unlocked: { fontSize: W(72), lineHeight: W(96), fontWeight: '700', textAlign: 'center' },
  unlockedTight: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', textAlign: 'center' },
  methods: {
    width: W(524),
    // Right after unlocking, the buttons come once the role's data has loaded: nothing else moves then.
    minHeight: W(110),
    marginTop: W(30),
    flexDirection: 'row',
    justifyContent: 'space-evenly',
    pointerEvents: 'box-none',
  },
  method: { minWidth: W(88), alignItems: 'center' },
  next: { width: W(560), height: W(88), marginTop: W(44), borderRadius: W(44) },
  near: { marginTop: W(8) },
  nextNear: { marginTop: W(20) },
  nextTitle: { fontSize: W(26), lineHeight: W(36), fontWeight: '700', color: Palette.text },
  methodIcon: { width: W(66), height: W(66) },
  methodName: { marginTop: W(16), fontSize: W(24), color: Palette.text },
}))
