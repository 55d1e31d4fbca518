import { useEffect, useState } from 'react'
import { Animated, Image, View } from 'react-native'
import heart from '../../../../assets/chat/touch/heart.png'
import { Announcement } from '../../../../components/Announcement'
import { Text } from '../../../../components/basic/Text'
import { LEFT, RIGHT } from '../../../../components/buttons/GradientButton'
import { FitStr } from '../../../../i18n/SourceTextI18n'
import { PIXEL, responsiveStyles, W } from '../../../../look/LayoutScale'
import { observer } from '../../../../look/observer'
import { overScene } from '../../../../look/overScene'
import { alpha, Palette } from '../../../../look/Palette'
import { useReducedMotion } from '../../../../look/useReducedMotion'
import { LinearGradient } from '../../../../native/views/LinearGradient'
import type { HomeRole } from '../../frames'
import { AffinityRise } from './AffinityRise'
import { type AffinityAward, type AffinitySnapshot, affinitySnapshot } from './affinity'

interface AffinityMeterProps {
  value: HomeRole['likingDegree']
  award: AffinityAward | null
  /** Levels that unlock parts of the outfit. */
  unlockLevels: readonly number[]
}

const levelText = (level?: number) => `Lv.${level ?? '—'}`
const pointsText = (snapshot?: AffinitySnapshot) => (snapshot ? `${snapshot.current}/${snapshot.max}` : '—')

export const AffinityMeter = observer(function AffinityMeter({
  value,
  award,
  unlockLevels,
}: AffinityMeterProps) {
  const [rise] = useState(() => new AffinityRise(affinitySnapshot(value), award))
  const isReduced = useReducedMotion()
  useEffect(() => rise.setReduced(isReduced), [rise, isReduced])
  useEffect(
    () => rise.update(affinitySnapshot(value), unlockLevels, award),
    [rise, value, unlockLevels, award],
  )
  useEffect(() => rise.end, [rise])
  const { shown, notice, fill, noticeProgress } = rise
  const news = notice && [
    notice.amount > 0 && `${FitStr('亲密度')} +${notice.amount}`,
    notice.level !== undefined && `${FitStr('升级')} ${levelText(notice.level)}`,
    notice.opens && FitStr('新互动已解锁'),
  ]
  const width = fill.interpolate({ inputRange: [0, 1], outputRange: ['0%', '100%'], extrapolate: 'clamp' })
  return (
    <View
      accessible
      role="img"
      testID="affinity-meter"
      accessibilityLabel={[FitStr('亲密度'), levelText(shown?.level), pointsText(shown)].join(' ')}
      style={styles.card}
    >
      <Image source={heart} style={styles.heart} />
      <Text numberOfLines={1} style={styles.level}>
        {levelText(shown?.level)}
      </Text>
      <View style={styles.track}>
        <Animated.View testID="affinity-fill" style={[styles.fill, { width }]}>
          <LinearGradient colors={AFFINITY} start={LEFT} end={RIGHT} style={styles.light} />
        </Animated.View>
      </View>
      <Announcement text={news?.filter(Boolean).join(', ')} />
      {notice && (
        <Animated.View
          style={[
            styles.words,
            {
              opacity: noticeProgress.interpolate({
                inputRange: [0, 0.08, 0.7, 1],
                outputRange: [0, 1, 1, 0],
              }),
              transform: [{ translateY: Animated.multiply(noticeProgress, -W(32)) }],
            },
          ]}
        >
          {notice.amount > 0 && <Text style={styles.won}>{`♥ +${notice.amount}`}</Text>}
          {notice.level !== undefined && (
            <Text style={styles.reached}>{`✦ ${FitStr('升级')} ${levelText(notice.level)} ✦`}</Text>
          )}
          {notice.opens && <Text style={styles.opened}>{FitStr('新互动已解锁')}</Text>}
        </Animated.View>
      )}
    </View>
  )
})

const AFFINITY = ['#FF8FB8', Palette.gold]
const REACHED = '#FFE6A8'

const styles = responsiveStyles(() => ({
  card: {
    height: W(64),
    paddingLeft: W(20),
    paddingRight: W(26),
    borderRadius: W(32),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(10),
    backgroundColor: alpha(Palette.page, 0.5),
    borderWidth: PIXEL,
    borderColor: alpha(Palette.light, 0.14),
    pointerEvents: 'none',
  },
  heart: { width: W(30), height: W(30) },
  level: { fontSize: W(26), fontWeight: '600', color: Palette.text },
  track: {
    width: W(150),
    height: W(10),
    marginLeft: W(8),
    borderRadius: W(5),
    overflow: 'hidden',
    backgroundColor: alpha(Palette.light, 0.2),
  },
  fill: { height: '100%', borderRadius: W(5), overflow: 'hidden' },
  light: { width: '100%', height: '100%' },
  /** Wider than the card, so that the text fits in every language. */
  words: {
    position: 'absolute',
    top: W(104),
    left: -W(100),
    right: -W(100),
    alignItems: 'center',
    pointerEvents: 'none',
  },
  won: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: AFFINITY[0], ...overScene() },
  reached: { fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: REACHED, ...overScene() },
  opened: { fontSize: W(24), lineHeight: W(34), color: Palette.text, ...overScene() },
}))
