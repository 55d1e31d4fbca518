import type { StyleProp, TextStyle } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { Text } from '../basic/Text'
import { openPolicy } from './openPolicy'

/** Two links, "《User Agreement》 and 《Privacy Policy》", for use inside a sentence. */
export const PolicyLinks = ({ style }: { style: StyleProp<TextStyle> }) => (
  <>
    <Text suppressHighlighting style={style} onPress={openPolicy.agreement}>
      {t('loginModal.privacy.user_agreement')}
    </Text>
    {t('common.text.and')}
    <Text suppressHighlighting style={style} onPress={openPolicy.privacy}>
      {t('loginModal.privacy.privacy_policy')}
    </Text>
  </>
)
