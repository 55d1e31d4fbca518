import { ScrollView, View } from 'react-native'
import { Text } from '../../../components/basic/Text'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { Palette } from '../../../look/Palette'
import { basePage } from '../../../navigation/basePage'
import type { Screens } from '../../../navigation/Screens'
import { DAY, DayPage } from '../day/DayPage'
import { BadgeSearch } from './BadgeSearch'
import { BadgesNearby } from './BadgesNearby'
import { BluetoothSearchWave } from './BluetoothSearchWave'
import { TypewriterText } from './TypewriterText'

/** Searches over Bluetooth for a bound badge that is offline. */
export class BluetoothSearchPage extends basePage<Screens['BluetoothSearchPage']> {
  static override pageName = 'BluetoothSearchPage'
  static override options = { ...DAY, eventTitle: '蓝牙搜索', variablePageName: 'bluetooth_search' }

  readonly #vm = this.retainStore(() => new BadgeSearch(this.props))

  _render() {
    return (
      <DayPage title="">
        {({ insets }) => (
          <ScrollView contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + W(40) }]}>
            <View style={styles.seeking}>
              <View style={styles.words}>
                <TypewriterText text={t('bluetoothSearch.text.searching_for')} style={styles.title} />
                <Text style={styles.note}>{t('bluetoothSearch.text.please_make_sure_tolvi_is')}</Text>
              </View>
              <BluetoothSearchWave />
            </View>
            <BadgesNearby
              around={this.#vm.around}
              empty={t('bluetoothSearch.text.no_nearby_devices_found_please')}
              again={t('bluetoothSearch.text.research')}
            />
          </ScrollView>
        )}
      </DayPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  content: { paddingHorizontal: W(42), paddingTop: W(16) },
  seeking: { marginBottom: W(32), flexDirection: 'row', alignItems: 'center', gap: W(20) },
  words: { flex: 1, gap: W(10) },
  title: { fontSize: W(44), lineHeight: W(60), fontWeight: '700', color: Palette.ink },
  note: { fontSize: W(24), lineHeight: W(34), color: Palette.inkQuiet },
}))
