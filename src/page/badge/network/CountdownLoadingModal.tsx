import { useEffect, useState } from 'react'
import { ActivityIndicator, View } from 'react-native'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { PillButton } from '../../../components/buttons/PillButton'
import { Scope } from '../../../core/Scope'
import { SECOND } from '../../../core/time'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { alpha, Palette } from '../../../look/Palette'
import { BaseModal } from '../../../navigation/BaseModal'

/** Seconds. A badge that isn't online again by then has failed. */
const LONGEST = 60

interface CountdownLoadingModalProps {
  visible: boolean
  /** The user has closed the overlay, or the countdown is over. */
  onLeave(): void
}

/** Covers the page while a badge changes its network, with a countdown to the longest time that may take. */
export const CountdownLoadingModal = ({ visible, onLeave }: CountdownLoadingModalProps) => (
  <BaseModal
    visible={visible}
    animation="none"
    backdropColor={alpha(Palette.dark, 0.5)}
    onBackPress={onLeave}
  >
    <Countdown onLeave={onLeave} />
  </BaseModal>
)

/** Counts by the clock, since timers stand still while the app is in the background. */
function Countdown({ onLeave }: Pick<CountdownLoadingModalProps, 'onLeave'>) {
  const [left, setLeft] = useState(LONGEST)
  useEffect(() => {
    const scope = new Scope()
    const end = Date.now() + LONGEST * SECOND
    scope.every(SECOND, () => setLeft(Math.max(0, Math.round((end - Date.now()) / SECOND))))
    return scope.end
  }, [])
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the end of the time counts
  useEffect(() => {
    if (left === 0) onLeave()
  }, [left])
  return (
    <View style={styles.screen}>
      <View role="dialog" testID="changing-network" style={styles.card}>
        <ActivityIndicator accessibilityLabel={t('common.text.loading')} size="large" color={Palette.text} />
        <Text style={styles.seconds}>{`${left}s`}</Text>
        <Announcement announceOnMount text={FitStr('Tolvi正在切换网络…')} />
        <Text style={styles.words}>{FitStr('Tolvi正在切换网络…')}</Text>
        <PillButton
          testID="leave-wait"
          title={FitStr('不再等待')}
          buttonStyle={styles.leave}
          onPress={onLeave}
        />
      </View>
    </View>
  )
}

const styles = responsiveStyles(() => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: {
    width: W(560),
    padding: W(48),
    borderRadius: W(44),
    alignItems: 'center',
    gap: W(20),
    backgroundColor: Palette.card,
  },
  seconds: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.text },
  words: { fontSize: W(28), lineHeight: W(40), textAlign: 'center', color: Palette.text },
  leave: { marginTop: W(24), borderWidth: 0, backgroundColor: alpha(Palette.light, 0.2) },
}))
