import { t } from '../../i18n/KeyedI18n'
import { Text } from '../basic/Text'
import { OptionFact, type OptionPickerProps, OptionSheet, optionStyles, valueOrFirst } from './OptionSheet'

interface WayOption {
  key: number | string
  value: { title: string; userGroup: string; feature: string }
}

/** Picks how a role thinks. */
export const PickerWayModal = (props: OptionPickerProps<WayOption>) => (
  <OptionSheet {...props} title={t('pickerWayModal.text.thinking_method')} first={valueOrFirst}>
    {({ value }) => (
      <>
        <Text style={optionStyles.name}>{value.title}</Text>
        <OptionFact title={t('pickerWayModal.title.applicable_people')} text={value.userGroup} />
        <OptionFact title={t('pickerWayModal.title.features')} text={value.feature} />
      </>
    )}
  </OptionSheet>
)
