import { Image, View } from 'react-native'
import cross from '../../../assets/badge/icon_cross.png'
import tick from '../../../assets/badge/icon_tick.png'
import wifi from '../../../assets/badge/icon_wifi.png'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { PIXEL, responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'

const tips = () => [
  { name: 'WIFI_2.4G', isSupported: true, caption: t('networkInput.text.supports_connection_to_2_4g') },
  { name: 'WIFI_5G', isSupported: false, caption: t('networkInput.text.does_not_support_connecting_to') },
  {
    name: t('networkInput.text.office_network'),
    isSupported: false,
    caption: t('networkInput.text.office_network_requiring_certification'),
  },
  {
    name: t('networkInput.text.public_network'),
    isSupported: false,
    caption: t('networkInput.text.public_networks_hotels_etc_that'),
  },
]

/** Shows which kinds of Wi-Fi a badge can join. */
export function WifiTipsPanel() {
  return (
    <View style={styles.panel}>
      <View style={styles.line} />
      {tips().map(({ name, isSupported, caption }) => {
        const colour = isSupported ? BLUE : RED
        return (
          <View key={name} style={styles.tip}>
            <View style={[styles.chip, { borderColor: colour }]}>
              <Image source={wifi} style={[styles.icon, { tintColor: colour }]} />
              <Text numberOfLines={1} style={[styles.name, { color: colour }]}>
                {name}
              </Text>
            </View>
            <Image source={isSupported ? tick : cross} style={[styles.mark, { tintColor: colour }]} />
            <Text style={styles.caption}>{caption}</Text>
          </View>
        )
      })}
    </View>
  )
}

const BLUE = '#2F5FD0'
const RED = '#C4323D'

const styles = responsiveStyles(() => ({
  panel: { marginTop: W(32), flexDirection: 'row', flexWrap: 'wrap', rowGap: W(32) },
  line: {
    position: 'absolute',
    left: '50%',
    top: 0,
    bottom: 0,
    width: PIXEL,
    backgroundColor: Palette.paperLine,
  },
  tip: { width: '50%', paddingHorizontal: W(12), alignItems: 'center', gap: W(12) },
  chip: {
    height: W(56),
    paddingHorizontal: W(20),
    borderRadius: W(28),
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(8),
  },
  icon: { width: W(32), height: W(32) },
  name: { flexShrink: 1, fontSize: W(24), lineHeight: W(34) },
  mark: { width: W(32), height: W(32) },
  caption: { fontSize: W(24), lineHeight: W(34), textAlign: 'center', color: Palette.inkQuiet },
}))
