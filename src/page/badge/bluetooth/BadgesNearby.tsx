import { Image, StyleSheet, View } from 'react-native'
import bluetooth from '../../../assets/badge/icon_ble.png'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { responsiveStyles } from '../../../look/responsiveStyles'
import type { BluetoothDevice } from '../../../native/bluetooth'
import { DayButton, DayCard, DayRow } from '../day/DayPage'

interface BadgesNearbyProps {
  devices: readonly BluetoothDevice[]
  /** The one that is being connected. */
  connectingId: string
  onJoin(device: BluetoothDevice): void
}

/** The badges that were found, each with a way in. */
export const BadgesNearby = ({ devices, connectingId, onJoin }: BadgesNearbyProps) => (
  <DayCard>
    {devices.map(device => (
      <DayRow key={device.id}>
        <Image source={bluetooth} style={styles.icon} />
        <Text numberOfLines={1} style={styles.name}>
          {device.name || device.id}
        </Text>
        {device.id === connectingId ? (
          <Text aria-live="polite" style={styles.state}>
            {t('bluetoothProvision.text.connecting')}
          </Text>
        ) : (
          <DayButton
            testID={`join-${device.name}`}
            title={t('common.text.join')}
            debounce={0}
            onPress={() => onJoin(device)}
          />
        )}
      </DayRow>
    ))}
  </DayCard>
)

interface NotNowProps {
  text: string
  action: string
  onPress(): void
}

/** Nothing was found, or nothing can be looked for: why, and what to do. */
export const NotNow = ({ text, action, onPress }: NotNowProps) => (
  <View style={styles.empty}>
    <Text style={styles.words}>{text}</Text>
    <DayButton testID="search-again" title={action} debounce={0} onPress={onPress} />
  </View>
)

const styles = responsiveStyles(() =>
  StyleSheet.create({
    icon: { width: W(48), height: W(48), tintColor: Palette.inkAccent },
    name: { flex: 1, fontSize: W(32), lineHeight: W(46), color: Palette.ink },
    state: { fontSize: W(26), lineHeight: W(38), color: Palette.inkQuiet },
    empty: { marginTop: W(160), alignItems: 'center', gap: W(40) },
    words: { fontSize: W(28), lineHeight: W(44), textAlign: 'center', color: Palette.inkQuiet },
  }),
)
