import type { ReactNode } from 'react'
import { Image, View } from 'react-native'
import badge from '../../../assets/badge/badge_row.png'
import computer from '../../../assets/badge/computer_row.png'
import { Text } from '../../../components/basic/Text'
import { DebounceButton } from '../../../components/buttons/DebounceButton'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { Res } from '../../../look/Res'
import { nameOfDevice, type UserToyDevice } from '../../../services/devices/DeviceListService'

interface DeviceRowProps {
  device: UserToyDevice
  /** Shown below the name. */
  note?: ReactNode
  /** Shown at the right end. */
  children?: ReactNode
  /** Makes the row a button with an arrow. */
  onPress?: () => void
}

/** A badge or a computer as a row of a card. */
export function DeviceRow({ device, note, children, onPress }: DeviceRowProps) {
  const content = (
    <>
      <Image source={device.flag === 'virtual_pc' ? computer : badge} style={styles.picture} />
      <View style={styles.body}>
        <View style={styles.words}>
          <Text numberOfLines={1} style={[styles.name, device.isLost && styles.lost]}>
            {nameOfDevice(device.name)}
          </Text>
          {note}
        </View>
        {children}
        {onPress && <Image source={Res.icon.next} style={styles.arrow} />}
      </View>
    </>
  )
  const testID = `device-${device.toySn}`
  if (!onPress)
    return (
      <View testID={testID} style={styles.row}>
        {content}
      </View>
    )
  return (
    <DebounceButton testID={testID} activeOpacity={0.7} style={styles.row} onPress={onPress}>
      {content}
    </DebounceButton>
  )
}

export const DeviceNote = ({ children }: { children: ReactNode }) => (
  <Text style={styles.note}>{children}</Text>
)

const styles = responsiveStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: W(28) },
  picture: { width: W(88), height: W(88), marginRight: W(20) },
  body: {
    flex: 1,
    minHeight: W(144),
    paddingVertical: W(20),
    paddingRight: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(16),
    borderTopWidth: PIXEL,
    borderColor: Palette.line,
  },
  words: { flex: 1, alignItems: 'flex-start' },
  name: { fontSize: W(32), lineHeight: W(46), color: Palette.text },
  lost: { color: Palette.textQuiet },
  note: { marginTop: W(4), fontSize: W(24), lineHeight: W(34), color: Palette.textQuiet },
  arrow: { width: W(32), height: W(32), tintColor: Palette.textFaint },
}))
