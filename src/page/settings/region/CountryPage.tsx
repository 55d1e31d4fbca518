import { ScrollView } from 'react-native'
import { ListCard } from '../../../components/lists/ListCard'
import { ListRow } from '../../../components/lists/ListRow'
import { listContent } from '../../../components/lists/listContent'
import { TitledPage } from '../../../components/TitledPage'
import { type Service, Services } from '../../../config/Constants'
import { background } from '../../../core/background'
import { t } from '../../../i18n/KeyedI18n'
import { FitStr } from '../../../i18n/SourceTextI18n'
import { basePage } from '../../../navigation/basePage'
import { CountrySwitchModal } from './CountrySwitchModal'
import { CountryVM } from './CountryVM'

const titleOf = (region?: Service | '') =>
  region === Services.America ? t('serviceInit.title.united_states') : FitStr('中国大陆')

/** Choice of the region whose servers the app uses. Opened by links only. */
export class CountryPage extends basePage {
  static override pageName = 'CountryPage'

  readonly #vm = this.attachStore(new CountryVM())

  _render() {
    const vm = this.#vm
    return (
      <TitledPage
        title={t('personal.title.country_region')}
        over={
          vm.isAsking && (
            <CountrySwitchModal
              from={titleOf(vm.service)}
              to={titleOf(vm.targetService)}
              onConfirm={() => background(vm.confirm(), 'change the region')}
              onClose={vm.close}
              onTerms={() => vm.read('USER_SERVICE_AGREEMENT')}
              onPrivacy={() => vm.read('LINK_TERMS_OF_SERVICE')}
            />
          )
        }
      >
        {() => (
          <ScrollView contentContainerStyle={listContent()}>
            <ListCard>
              {vm.regions.map(region => (
                <ListRow
                  key={region}
                  testID={region}
                  title={titleOf(region)}
                  isArrowless
                  isSelected={region === vm.service}
                  onPress={() => vm.choose(region)}
                />
              ))}
            </ListCard>
          </ScrollView>
        )}
      </TitledPage>
    )
  }
}
