import { t } from '../../i18n/KeyedI18n'
import { FitStr } from '../../i18n/SourceTextI18n'
import { Text } from '../basic/Text'
import { OptionFact, type OptionPickerProps, OptionSheet, optionStyles, PicturedOption } from './OptionSheet'

/** The strings are source texts, translated when shown. */
interface ActiveOption {
  key: number | string
  icon: string
  name: string
  userGroup: string
  activeWay: string
  desc: string
}

/** Picks how the user likes to be addressed. */
export const PickerActiveModal = (props: OptionPickerProps<ActiveOption>) => (
  <OptionSheet
    {...props}
    title={t('pickerActiveModal.text.kestrune_interaction_method')}
    first={value => value}
  >
    {({ icon, name, userGroup, activeWay, desc }) => (
      <PicturedOption icon={icon}>
        <Text style={optionStyles.name}>{FitStr(name)}</Text>
        <OptionFact title={t('pickerActiveModal.title.applicable_people')} text={FitStr(userGroup)} />
        <OptionFact title={t('pickerActiveModal.title.interaction_method')} text={FitStr(activeWay)} />
        <OptionFact title={t('pickerActiveModal.title.features')} text={FitStr(desc)} />
      </PicturedOption>
    )}
  </OptionSheet>
)
