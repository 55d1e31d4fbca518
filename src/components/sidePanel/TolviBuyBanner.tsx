import { View } from 'react-native'
import { t } from '../../i18n/KeyedI18n'
import { responsiveStyles, W } from '../../look/LayoutScale'
import { Palette } from '../../look/Palette'
import { LinearGradient } from '../../native/views/LinearGradient'
import { Text } from '../basic/Text'
import { DebounceButton } from '../buttons/DebounceButton'
import { LEFT, RIGHT } from '../buttons/GradientButton'
import { useBadgeShop } from '../devices/useBadgeShop'

/** A link to the badge shop; hidden where there is none. */
export function TolviBuyBanner({ onPress }: { onPress: (visit: () => void) => void }) {
  const { hasShop, visit } = useBadgeShop()
  if (!hasShop) return null
  return (
    <DebounceButton testID="buy-badge" activeOpacity={0.8} onPress={() => onPress(visit)}>
      <LinearGradient colors={GROUND} start={LEFT} end={RIGHT} style={styles.banner}>
        <Text numberOfLines={1} style={styles.title}>
          {t('userSidePanel.title.buy_tolvi')}
        </Text>
        <View style={styles.pill}>
          <Text style={styles.link}>{t('home.chat_tips.link')}</Text>
        </View>
      </LinearGradient>
    </DebounceButton>
  )
}

const GROUND = ['#4B3F92', '#352C69']
const LINK = '#352C69'

const styles = responsiveStyles(() => ({
  banner: {
    height: W(104),
    marginTop: W(32),
    marginBottom: W(16),
    marginHorizontal: W(28),
    paddingHorizontal: W(28),
    borderRadius: W(24),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: W(16),
  },
  title: { flexShrink: 1, fontSize: W(28), lineHeight: W(40), fontWeight: '600', color: Palette.text },
  pill: {
    height: W(52),
    paddingHorizontal: W(20),
    borderRadius: W(26),
    justifyContent: 'center',
    backgroundColor: Palette.gold,
  },
  link: { fontSize: W(24), lineHeight: W(34), color: LINK },
}))
