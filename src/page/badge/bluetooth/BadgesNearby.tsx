import type { ReactNode } from 'react'
import { Image, View } from 'react-native'
import bluetooth from '../../../assets/badge/icon_ble.png'
import { Announcement } from '../../../components/Announcement'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { observer } from '../../../look/observer'
import { Palette } from '../../../look/Palette'
import { DayButton, DayCard, DayRow } from '../day/DayPage'
import { requestFor } from './BadgeScan'
import type { BadgesAround } from './BadgesAround'

interface BadgesNearbyProps {
  around: BadgesAround
  /** Text when the search has found nothing. */
  empty: string
  /** Title of the button that searches again. */
  again: string
  /** Shown while the search has found nothing yet. */
  waiting?: ReactNode
}

/** The badges found, each with a button to connect; else what is missing for a search, and a button for it. */
export const BadgesNearby = observer(function BadgesNearby({
  around,
  empty,
  again,
  waiting,
}: BadgesNearbyProps) {
  const { devices, missing, scanning, isOver, connectingId, rescan, join } = around
  if (missing)
    return <NotNow text={requestFor(missing)} action={t('device.title.open')} onPress={around.switchOn} />
  if (!devices.length) return scanning ? waiting : <NotNow text={empty} action={again} onPress={rescan} />
  return (
    <>
      <Announcement text={connectingId && t('bluetoothProvision.text.connecting')} />
      <DayCard>
        {devices.map(device => (
          <DayRow key={device.id}>
            <Image source={bluetooth} style={styles.icon} />
            <Text numberOfLines={1} style={styles.name}>
              {device.name || device.id}
            </Text>
            {device.id === connectingId ? (
              <Text style={styles.state}>{t('bluetoothProvision.text.connecting')}</Text>
            ) : (
              <DayButton
                testID={`join-${device.name}`}
                title={t('common.text.join')}
                debounce={0}
                onPress={() => join(device)}
              />
            )}
          </DayRow>
        ))}
      </DayCard>
      {isOver && (
        <View style={styles.more}>
          <DayButton testID="search-again" title={again} debounce={0} onPress={rescan} />
        </View>
      )}
    </>
  )
})

interface NotNowProps {
  text: string
  action: string
  onPress(): void
}

/** A reason in place of the page's content, and a button that helps. */
export const NotNow = ({ text, action, onPress }: NotNowProps) => (
  <View style={styles.empty}>
    <Text style={styles.words}>{text}</Text>
    <DayButton testID="search-again" title={action} debounce={0} onPress={onPress} />
  </View>
)

const styles = responsiveStyles(() => ({
  icon: { width: W(48), height: W(48), tintColor: Palette.inkAccent },
  name: { flex: 1, fontSize: W(32), lineHeight: W(46), color: Palette.ink },
  state: { fontSize: W(26), lineHeight: W(38), color: Palette.inkQuiet },
  more: { marginTop: W(40), alignItems: 'center' },
  empty: { marginTop: W(160), alignItems: 'center', gap: W(40) },
  words: { fontSize: W(28), lineHeight: W(44), textAlign: 'center', color: Palette.inkQuiet },
}))
