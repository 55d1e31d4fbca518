import { FlatList, View } from 'react-native'
import { SearchField } from '../../../components/inputs/SearchField'
import { KeyboardAvoidingSpacer } from '../../../components/keyboard/KeyboardAvoidingSpacer'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { TitledPage } from '../../../components/TitledPage'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../../look/LayoutScale'
import { basePage } from '../../../navigation/basePage'
import { TimezoneSettingVM } from './TimezoneSettingVM'

export class TimezoneSettingPage extends basePage {
  static override pageName = 'TimezoneSettingPage'
  static override options = { eventTitle: '时区设置' }

  readonly #vm = new TimezoneSettingVM()

  #choose = async (zone: string) => {
    await this.#vm.selectTimezone(zone)
    this.handlerBack()
  }

  _render() {
    const { query, setQuery, timezoneList, selectedZone } = this.#vm
    return (
      <TitledPage title={t('personal.title.time_zone')}>
        {({ insets }) => (
          <>
            <View style={styles.search}>
              <SearchField
                value={query}
                placeholder={t('personal.placeholder.search_city_or_time_zone')}
                onChangeText={setQuery}
              />
            </View>
            <FlatList
              data={timezoneList}
              extraData={selectedZone}
              keyExtractor={({ zone }) => zone}
              keyboardShouldPersistTaps="handled"
              showsVerticalScrollIndicator={false}
              contentContainerStyle={[styles.list, { paddingBottom: insets.bottom + W(40) }]}
              renderItem={({ item: { zone, city, offsetLabel }, index }) => (
                <ListCard isFirst={index === 0} isLast={index === timezoneList.length - 1}>
                  <ListRow
                    testID={zone}
                    title={city}
                    detail={offsetLabel}
                    isArrowless
                    isSelected={zone === selectedZone}
                    onPress={() => background(this.#choose(zone), 'choose the time zone')}
                  />
                </ListCard>
              )}
            />
            <KeyboardAvoidingSpacer />
          </>
        )}
      </TitledPage>
    )
  }
}

const styles = responsiveStyles(() => ({
  search: { paddingVertical: W(24), paddingHorizontal: W(42) },
  list: { paddingHorizontal: W(42) },
}))
