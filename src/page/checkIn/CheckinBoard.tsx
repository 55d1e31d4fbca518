import { useState } from 'react'
import { Animated, Image, ScrollView, View } from 'react-native'
import single from '../../assets/chat/icon_diamond_single.png'
import sparkle from '../../assets/chat/icon_sparkle.png'
import { Announcement } from '../../components/Announcement'
import { Text } from '../../components/basic/Text'
import { Backdrop } from '../../components/buttons/Backdrop'
import { CloseButton } from '../../components/buttons/CloseButton'
import { GradientButton } from '../../components/buttons/GradientButton'
import { SafeArea } from '../../components/safeArea/SafeArea'
import { background } from '../../core/background'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { observer } from '../../look/observer'
import { Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'
import { LinearGradient } from '../../native/views/LinearGradient'
import { BaseModal } from '../../navigation/BaseModal'
import { Presence } from '../../navigation/Presence'
import { CheckinDays } from './CheckinDays'
import type { CheckinVM } from './CheckinVM'

/** Diamonds for all seven days, and for the day after the given one. */
const TOTAL = '400'
const tomorrowOf = (day: number) => (day === 6 ? 200 : 20)

/** The dialog with the seven days of the check-in and the button for today's reward. */
export const CheckinBoard = observer(function CheckinBoard({ vm }: { vm: CheckinVM }) {
  const { status, ended, canClaimToday, todayReward, claiming, close } = vm
  const [presence] = useState(() => new Presence(ENTRY))
  const isStill = useReducedMotion()
  const scale = isStill ? 1 : presence.value.interpolate({ inputRange: [0, 1], outputRange: [0.95, 1] })
  const today = ended ? 0 : Number(status?.currentDay) || 0
  const hasTomorrow = !canClaimToday && today > 0 && today < 7
  const [before, after] = t('chat.checkin.slogan').split(TOTAL)
  const label = ended
    ? t('chat.checkin.btn.ended')
    : canClaimToday
      ? t('chat.checkin.btn.claim', { values: { amount: todayReward } })
      : t('chat.checkin.btn.claimed_today')
  return (
    <BaseModal visible={vm.visible} presence={presence} backdropColor={Palette.backdrop} onBackPress={close}>
      <Announcement announceOnMount text={t('chat.checkin.title')} />
      <SafeArea style={styles.screen}>
        <ScrollView bounces={false} contentContainerStyle={styles.centre}>
          <Backdrop testID="checkin-backdrop" onPress={close} />
          <Animated.View
            role="dialog"
            accessibilityLabel={t('chat.checkin.title')}
            testID="CheckinBoard"
            style={[styles.card, { opacity: presence.value, transform: [{ scale }] }]}
          >
            <LinearGradient colors={GLOW} style={styles.glow} />
            <View style={styles.head}>
              <View style={styles.ornament}>
                <Image source={sparkle} style={[styles.sparkle, styles.leftSparkle]} />
                <Image source={single} resizeMode="contain" style={[styles.gem, styles.leftGem]} />
              </View>
              <Text role="heading" numberOfLines={1} adjustsFontSizeToFit style={styles.title}>
                {t('chat.checkin.title')}
              </Text>
              <View style={styles.ornament}>
                <Image source={single} resizeMode="contain" style={[styles.gem, styles.rightGem]} />
                <Image source={sparkle} style={[styles.sparkle, styles.rightSparkle]} />
              </View>
            </View>
            <Text numberOfLines={3} style={styles.slogan}>
              {before}
              {after !== undefined && <Text style={styles.total}>{TOTAL}</Text>}
              {after}
            </Text>
            <CheckinDays days={status?.days ?? []} today={today} />
            <GradientButton
              testID="checkin-claim"
              accessibilityLabel={label}
              aria-busy={claiming}
              disabled={!canClaimToday || claiming}
              colors={canClaimToday ? LIGHT : OFF}
              style={styles.button}
              onPress={() => background(vm.claimToday(), 'claim the reward')}
            >
              <Text
                numberOfLines={1}
                adjustsFontSizeToFit
                style={[styles.buttonText, !canClaimToday && styles.offText]}
              >
                {label}
              </Text>
            </GradientButton>
            {hasTomorrow && (
              <Text numberOfLines={2} style={styles.tomorrow}>
                {t('chat.checkin.tomorrow_tip', { values: { amount: tomorrowOf(today) } })}
              </Text>
            )}
            <CloseButton
              testID="checkin-close"
              style={styles.close}
              crossStyle={styles.cross}
              onPress={close}
            />
          </Animated.View>
        </ScrollView>
      </SafeArea>
    </BaseModal>
  )
})

/** Milliseconds in which the card appears. */
const ENTRY = 300
const GLOW = ['#D9CEFF', '#D9CEFF00']
const LIGHT = [Palette.chosen, '#6E50F5']
const OFF = ['#ECE8F8', '#ECE8F8']
const SLOGAN = '#4E5969'
const TOTAL_DAYS = '#B8500C'
const QUIET = '#6B6A85'
const CLOSE = '#F1EEFB'

const styles = responsiveStyles(() => ({
  screen: { flex: 1 },
  centre: { flexGrow: 1, paddingVertical: W(24), alignItems: 'center', justifyContent: 'center' },
  card: {
    width: W(628),
    paddingTop: W(48),
    paddingHorizontal: W(32),
    paddingBottom: W(36),
    borderRadius: W(48),
    overflow: 'hidden',
    backgroundColor: Palette.paper,
  },
  glow: { position: 'absolute', left: 0, right: 0, top: 0, height: W(200) },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(18),
    paddingHorizontal: W(50),
  },
  ornament: { width: W(48), height: W(48) },
  gem: { position: 'absolute', bottom: W(4), height: W(25) },
  leftGem: { right: 0, width: W(28), transform: [{ rotate: '-18deg' }] },
  rightGem: { left: 0, width: W(26), transform: [{ rotate: '16deg' }] },
  sparkle: { position: 'absolute', top: 0 },
  leftSparkle: { left: 0, width: W(16), height: W(16) },
  rightSparkle: { right: 0, width: W(14), height: W(14) },
  title: { flexShrink: 1, fontSize: W(48), lineHeight: W(64), fontWeight: '800', color: Palette.ink },
  slogan: { marginTop: W(8), fontSize: W(28), lineHeight: W(40), textAlign: 'center', color: SLOGAN },
  // Dark enough to be readable on white.
  total: { fontWeight: '800', color: TOTAL_DAYS },
  button: { height: W(96), marginTop: W(28), paddingHorizontal: W(32), borderRadius: W(48) },
  buttonText: { fontSize: W(32), lineHeight: W(46), fontWeight: '600', color: Palette.text },
  offText: { color: QUIET },
  tomorrow: {
    marginTop: W(16),
    fontSize: W(24),
    lineHeight: W(34),
    textAlign: 'center',
    color: Palette.inkAccent,
  },
  close: {
    position: 'absolute',
    right: W(22),
    top: W(22),
    width: W(52),
    height: W(52),
    borderRadius: W(26),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: CLOSE,
  },
  cross: { width: W(26), height: W(26), tintColor: QUIET },
}))
