import { t } from '../../i18n/KeyedI18n'
import { Text } from '../basic/Text'
import { type OptionPickerProps, OptionSheet, optionStyles, PicturedOption } from './OptionSheet'

interface SceneOption {
  key: number | string
  icon: string
  name: string
  desc: string
}

/** Picks where the user uses the app. */
export const PickerSceneModal = (props: OptionPickerProps<SceneOption>) => (
  <OptionSheet {...props} title={t('pickerSceneModal.text.kestrune_usage_scenario')} first={value => value}>
    {({ icon, name, desc }) => (
      <PicturedOption icon={icon}>
        <Text style={optionStyles.name}>{name}</Text>
        <Text style={optionStyles.text}>{desc}</Text>
      </PicturedOption>
    )}
  </OptionSheet>
)
