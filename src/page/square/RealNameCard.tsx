import { Image, View } from 'react-native'
import realNameIcon from '../../assets/square/real_name.png'
import { Text } from '../../components/basic/Text'
import { PillButton } from '../../components/buttons/PillButton'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { Router } from '../../navigation/Router'

/** Asks for the real-name authentication: in China it is required to unlock roles. */
export const RealNameCard = () => (
  <View style={styles.card}>
    <Image source={realNameIcon} style={styles.icon} />
    <Text style={styles.words}>{t('square.identify.card_text')}</Text>
    <PillButton
      gradient
      debounce={0}
      title={t('square.identify.btn')}
      onPress={() => Router.gotoPage('IdentifyPage')}
    />
  </View>
)

const styles = responsiveStyles(() => ({
  card: {
    marginHorizontal: W(26),
    marginBottom: W(20),
    paddingVertical: W(16),
    paddingHorizontal: W(24),
    borderRadius: W(44),
    flexDirection: 'row',
    alignItems: 'center',
    gap: W(20),
    backgroundColor: Palette.glass,
  },
  icon: { width: W(44), height: W(44) },
  words: { flex: 1, fontSize: W(24), lineHeight: W(34), color: Palette.text },
}))
