import { type ReactNode, useEffect, useState } from 'react'
import { Animated, Easing, Image, View } from 'react-native'
import cluster from '../../assets/chat/icon_diamond_cluster.png'
import single from '../../assets/chat/icon_diamond_single.png'
import chest from '../../assets/chat/icon_treasure_chest.png'
import check from '../../assets/common/icon_selected.png'
import { Text } from '../../components/basic/Text'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { alpha, Palette } from '../../look/Palette'
import { useReducedMotion } from '../../look/useReducedMotion'
import { LinearGradient } from '../../native/views/LinearGradient'
import { CurrentDayRing } from './CurrentDayRing'
import type { CheckinDay } from './checkinService'

interface DayProps {
  day: CheckinDay
  isToday: boolean
}

/** The days in two rows; the seventh is a wide card with a chest. */
export function CheckinDays({ days, today }: { days: readonly CheckinDay[]; today: number }) {
  return (
    <View style={styles.board}>
      {days
        .filter(({ day }) => day >= 1 && day <= 7)
        .map(day => {
          const Cell = day.day === 7 ? LastDay : Day
          return <Cell key={day.day} day={day} isToday={day.day === today} />
        })}
    </View>
  )
}

const nameOf = ({ day }: CheckinDay) => t('chat.checkin.day_label', { values: { day } })
const rewardOf = ({ reward: amount }: CheckinDay) => t('chat.checkin.reward_label', { values: { amount } })

function Day({ day, isToday }: DayProps) {
  const isClaimed = day.status === 'claimed'
  return (
    <View style={[styles.cell, day.status === 'expired' && styles.expired]}>
      {isToday && <CurrentDayRing />}
      <View style={[styles.face, isClaimed && styles.claimedFace]}>
        <Text numberOfLines={1} style={[styles.name, isToday && styles.today]}>
          {nameOf(day)}
        </Text>
        <Floating {...(isClaimed ? LIVELY : CALM)}>
          <Image
            source={day.day === 1 ? cluster : single}
            resizeMode="contain"
            style={[styles.picture, day.day === 1 && styles.heap, isClaimed && styles.taken]}
          />
        </Floating>
        <Text numberOfLines={1} adjustsFontSizeToFit style={styles.reward}>
          {rewardOf(day)}
        </Text>
        {isClaimed && <Claimed />}
      </View>
    </View>
  )
}

function LastDay({ day, isToday }: DayProps) {
  const isClaimed = day.status === 'claimed'
  return (
    <View style={[styles.cell, styles.last, day.status === 'expired' && styles.expired]}>
      {isToday && <CurrentDayRing color="gold" />}
      <LinearGradient colors={GOLD} start={CORNER} end={OTHER_CORNER} style={styles.frame}>
        <LinearGradient colors={CREAM} start={CORNER} end={OTHER_CORNER} style={styles.lastFace}>
          <View style={styles.lastWords}>
            <Text style={styles.name}>{nameOf(day)}</Text>
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.lastReward}>
              {rewardOf(day)}
            </Text>
            {isClaimed && <Claimed isInline />}
          </View>
          <Floating {...WIDE}>
            <Image source={chest} resizeMode="contain" style={[styles.chest, isClaimed && styles.taken]} />
          </Floating>
        </LinearGradient>
      </LinearGradient>
    </View>
  )
}

const Claimed = ({ isInline = false }: { isInline?: boolean }) => (
  <View style={[styles.claimed, isInline && styles.inline]}>
    <Image source={check} style={styles.check} />
    <Text numberOfLines={1} adjustsFontSizeToFit style={styles.claimedText}>
      {t('chat.checkin.claimed')}
    </Text>
  </View>
)

interface Swing {
  /** In points. */
  height: number
  /** Milliseconds in one direction. */
  duration: number
}

const CALM: Swing = { height: 2, duration: 2400 }
const LIVELY: Swing = { height: 3, duration: 2000 }
const WIDE: Swing = { height: 5, duration: 2600 }

/** Moves its content up and down endlessly. */
function Floating({ height, duration, children }: Swing & { children: ReactNode }) {
  const [offset] = useState(() => new Animated.Value(0))
  const isStill = useReducedMotion()
  useEffect(() => {
    if (isStill) return
    const move = (toValue: number) =>
      Animated.timing(offset, {
        toValue,
        duration,
        easing: Easing.inOut(Easing.sin),
        useNativeDriver: true,
      })
    const breath = Animated.loop(Animated.sequence([move(-height), move(0)]))
    breath.start()
    return () => breath.stop()
  }, [offset, height, duration, isStill])
  return <Animated.View style={{ transform: [{ translateY: offset }] }}>{children}</Animated.View>
}

const CORNER = { x: 0, y: 0 }
const OTHER_CORNER = { x: 1, y: 1 }
const GOLD = [Palette.gold, '#F0B050', '#FFE6A8']
const GOLD_GLOW = 'rgba(240, 176, 80, 0.42)'
const CREAM = ['#FFF6DF', '#F1EBFF']
const BOARD = '#F6F3FE'
const FACE_EDGE = '#E7E0FA'
const CLAIMED = '#ECE6FF'
const QUIET = '#6B6A85'
const LAST_REWARD = '#A35A0C'

const styles = responsiveStyles(() => ({
  board: {
    marginTop: W(28),
    padding: W(24),
    borderRadius: W(36),
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: W(20),
    backgroundColor: BOARD,
  },
  cell: { width: W(114), height: W(176) },
  expired: { opacity: 0.5 },
  face: {
    flex: 1,
    paddingTop: W(14),
    borderRadius: W(24),
    borderWidth: 1,
    borderColor: FACE_EDGE,
    alignItems: 'center',
    backgroundColor: Palette.light,
  },
  claimedFace: { paddingTop: W(6), backgroundColor: CLAIMED },
  name: { fontSize: W(22), lineHeight: W(30), color: QUIET },
  today: { color: Palette.inkAccent },
  picture: { width: W(52), height: W(52), marginTop: W(2) },
  heap: { width: W(66) },
  taken: { opacity: 0.86 },
  reward: { fontSize: W(26), lineHeight: W(36), fontWeight: '700', color: Palette.ink },
  claimed: {
    position: 'absolute',
    left: W(8),
    right: W(8),
    bottom: W(8),
    height: W(28),
    paddingHorizontal: W(6),
    borderRadius: W(14),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: W(4),
    backgroundColor: alpha(Palette.light, 0.92),
  },
  inline: { position: 'relative', left: 0, right: 0, bottom: 0, alignSelf: 'flex-start' },
  check: { width: W(16), height: W(16), tintColor: Palette.inkAccent },
  claimedText: { flexShrink: 1, fontSize: W(20), lineHeight: W(28), color: Palette.inkAccent },
  last: { width: W(248), borderRadius: W(24), boxShadow: `0 0 ${W(22)}px ${GOLD_GLOW}` },
  frame: { flex: 1, padding: W(3), borderRadius: W(24) },
  lastFace: {
    flex: 1,
    paddingLeft: W(18),
    paddingRight: W(14),
    borderRadius: W(21),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  lastWords: { flexShrink: 1 },
  lastReward: { fontSize: W(36), lineHeight: W(48), fontWeight: '700', color: LAST_REWARD },
  chest: { width: W(100), height: W(99) },
}))
